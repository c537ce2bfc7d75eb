#pragma once

#include <QString>

/// The light that marks, for a moment, the row of a tree that holds the file being edited. Times are in seconds.
namespace BrovikKit::Folder::Shine {

constexpr double riseDuration = 0.3;
constexpr double duration = 1.8; ///< until it rests
constexpr double fadeOutDuration = 0.3;
constexpr double quickFadeOutDuration = 0.15;
constexpr double restLevel = 0.35;

/// From 0 to 1, so long after the start.
double strength(double seconds, bool reducesMotion);
/// How far it is on its way to rest.
double progress(double seconds, bool reducesMotion);

/// What to say about the folder. It may hold the file itself, or a closed folder with it.
QString sentence(const QString& folder, bool holdsFile);
QString hint(bool holdsFile);

}
