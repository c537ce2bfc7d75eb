/*
 * Tests key presses against the shortcuts for canvases, boxes, files and editing. Modifiers are
 * compared apart from the character, and the character either exactly, with hasKey, or without
 * regard to capitals, with hasLetter; this difference keeps apart commands that share a letter and
 * differ by Shift. The display strings are plain text that no test reads, so whoever changes a key
 * has to change its string too.
 */
#pragma once

#include "Views/InputEvents.h"

/// The usual shortcuts of editors for canvases and boxes. Each is a test for a key press, and the text that shows it in
/// menus and tooltips. Modifiers that a test does not mention may be held as well.
namespace BrovikKit::Keyboard::Shortcuts {

using Platform::KeyPress;
using Platform::Modifiers;

/// Whether at least these are held.
inline bool holds(const KeyPress& press, const Modifiers& wanted)
{
    // With bools, >= means that a wanted modifier must be held while the others may be: wanting
    // only Shift accepts Shift with Option, but not Option alone.
    const Modifiers& held = press.modifiers;
    return held.command >= wanted.command && held.option >= wanted.option && held.control >= wanted.control
        && held.shift >= wanted.shift;
}

/// The character of the press, which Shift makes a capital.
inline bool hasKey(const KeyPress& press, const char* key)
{
    return press.character == QLatin1String(key);
}
inline bool hasLetter(const KeyPress& press, const char* key)
{
    // Accepts s and S alike. The key to compare with must be in lower case, or no letter matches.
    return press.character.toLower() == QLatin1String(key);
}

namespace CanvasZoom {
inline constexpr Modifiers modifier{.option = true};
inline constexpr const char* zoomInKeys[]{"=", "+"};
inline constexpr const char* zoomOutKey = "-";
inline constexpr Modifiers fitModifier{.shift = true};
inline constexpr const char* fitKey = "z";
inline constexpr const char* zoomInDisplay = "⌥+";
inline constexpr const char* zoomOutDisplay = "⌥-";
inline constexpr const char* zoomToFitDisplay = "⇧Z";

inline bool isZoomModifierHeld(const KeyPress& press)
{
    return holds(press, modifier);
}
inline bool isZoomIn(const KeyPress& press)
{
    // Both characters count, as on many keyboards one key gives the equals sign, and plus with
    // Shift.
    return isZoomModifierHeld(press) && (hasKey(press, zoomInKeys[0]) || hasKey(press, zoomInKeys[1]));
}
inline bool isZoomOut(const KeyPress& press)
{
    return isZoomModifierHeld(press) && hasKey(press, zoomOutKey);
}
/// Together with command it is another one: redo.
inline bool isZoomToFit(const KeyPress& press)
{
    return holds(press, fitModifier) && !press.modifiers.command && hasLetter(press, fitKey);
}
}

namespace NodeOperations {
inline constexpr Modifiers deleteModifiers{};
inline constexpr Platform::KeyPosition deleteKeyCode = Platform::KeyPosition::backspace;
inline constexpr Modifiers selectAllModifier{.command = true};
inline constexpr const char* selectAllKey = "a";
inline constexpr Modifiers duplicateModifier{.command = true};
inline constexpr const char* duplicateKey = "d";
inline constexpr const char* deleteDisplay = "⌫";
inline constexpr const char* selectAllDisplay = "⌘A";
inline constexpr const char* duplicateDisplay = "⌘D";

/// Backspace or Delete, whatever else is held.
inline bool isDelete(const KeyPress& press)
{
    // The position finds the key whatever character it gives; the character finds a backspace that
    // comes from another position.
    return press.position == deleteKeyCode || press.position == Platform::KeyPosition::forwardDelete
        || press.character == Platform::KeyCharacter::backspace;
}
inline bool isSelectAll(const KeyPress& press)
{
    // Command and a match with Option held as well; with Shift the character is A, which does not.
    return holds(press, selectAllModifier) && hasKey(press, selectAllKey);
}
inline bool isDuplicate(const KeyPress& press)
{
    return holds(press, duplicateModifier) && hasKey(press, duplicateKey);
}
}

namespace FileOperations {
inline constexpr const char* newDisplay = "⌘N";
inline constexpr const char* openDisplay = "⌘O";
inline constexpr const char* saveDisplay = "⌘S";
inline constexpr const char* saveAsDisplay = "⌘⇧S";

inline bool isNew(const KeyPress& press)
{
    return press.modifiers.command && hasKey(press, "n");
}
inline bool isOpen(const KeyPress& press)
{
    return press.modifiers.command && hasKey(press, "o");
}
inline bool isSave(const KeyPress& press)
{
    // With Shift the character is S, which hasKey turns away, so a press meant for isSaveAs is not
    // taken for a plain save.
    return press.modifiers.command && hasKey(press, "s");
}
inline bool isSaveAs(const KeyPress& press)
{
    return press.modifiers.command && press.modifiers.shift && hasLetter(press, "s");
}
}

namespace EditOperations {
inline constexpr const char* undoDisplay = "⌘Z";
inline constexpr const char* redoDisplay = "⌘⇧Z";
inline constexpr const char* copyDisplay = "⌘C";
inline constexpr const char* cutDisplay = "⌘X";
inline constexpr const char* pasteDisplay = "⌘V";

inline bool isUndo(const KeyPress& press)
{
    // Split like save and save as: z is an undo, while the Z that Shift gives is left to isRedo.
    return press.modifiers.command && hasKey(press, "z");
}
inline bool isRedo(const KeyPress& press)
{
    return press.modifiers.command && press.modifiers.shift && hasLetter(press, "z");
}
inline bool isCopy(const KeyPress& press)
{
    return press.modifiers.command && hasKey(press, "c");
}
inline bool isCut(const KeyPress& press)
{
    return press.modifiers.command && hasKey(press, "x");
}
inline bool isPaste(const KeyPress& press)
{
    return press.modifiers.command && hasKey(press, "v");
}
}

}
