/*
 * Gives the font names constants, so that a misspelling in code fails to compile instead of
 * quietly choosing another face at run time. Each string has to equal, letter for letter, a name
 * in the table of Fonts.cpp, where `faceNamed` searches for it.
 */
#pragma once

/// The faces that `fontNamed` knows. A name written out by hand gives the system face when it is misspelt.
namespace Platform::Face {

inline constexpr const char* regular = "HelveticaNeue";
inline constexpr const char* thin = "HelveticaNeue-Thin";
inline constexpr const char* medium = "HelveticaNeue-Medium";
inline constexpr const char* bold = "HelveticaNeue-Bold";
inline constexpr const char* italic = "HelveticaNeue-Italic";

inline constexpr const char* helvetica = "Helvetica";
inline constexpr const char* helveticaBold = "Helvetica-Bold";

inline constexpr const char* code = "Menlo-Regular";
inline constexpr const char* codeBold = "Menlo-Bold";

inline constexpr const char* condensed = "AvenirNextCondensed-DemiBold";
inline constexpr const char* condensedHeavy = "AvenirNextCondensed-Heavy";
inline constexpr const char* didot = "Didot";
inline constexpr const char* didotBold = "Didot-Bold";
inline constexpr const char* baskerville = "Baskerville";
inline constexpr const char* baskervilleBold = "Baskerville-Bold";
inline constexpr const char* baskervilleItalic = "Baskerville-Italic";

// `system` names the first entry of that table, the one that unknown names fall back to, so
// renaming it here alone would go unnoticed.
inline constexpr const char* system = "System";
inline constexpr const char* systemMedium = "System-Medium";
inline constexpr const char* systemSemibold = "System-Semibold";
inline constexpr const char* systemBold = "System-Bold";
inline constexpr const char* systemMono = "SystemMono";

}
