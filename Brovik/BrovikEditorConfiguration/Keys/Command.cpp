/*
 * Defines the built-in commands and how a command is read from and written to JSON. A command is
 * nothing but its name, so the string given here is what comparing, sorting, hashing and keymap
 * tables go by. Changing one means that tables stored under the old name no longer reach the
 * constant. A new constant needs both its declaration in the struct and its definition here.
 */
#include "BrovikEditorConfiguration/Keys/Command.h"

namespace BrovikKit::EditorKeys {

// Initializers of statics in other files may run before these and should not count on them;
// `Bindings::standard` avoids that by building its table on the first call.
const Command Command::find{QStringLiteral("find")};
const Command Command::findNext{QStringLiteral("findNext")};
const Command Command::findPrevious{QStringLiteral("findPrevious")};
const Command Command::replace{QStringLiteral("replace")};
const Command Command::replaceCurrent{QStringLiteral("replaceCurrent")};
const Command Command::replaceAll{QStringLiteral("replaceAll")};
const Command Command::goToLine{QStringLiteral("goToLine")};
const Command Command::indent{QStringLiteral("indent")};
const Command Command::outdent{QStringLiteral("outdent")};
const Command Command::toggleComment{QStringLiteral("toggleComment")};
// The order of these lines has no effect. When this and `deleteLine` share a chord, `deleteLine`
// is found, as its name sorts first.
const Command Command::duplicateLine{QStringLiteral("duplicateLine")};
const Command Command::deleteLine{QStringLiteral("deleteLine")};
const Command Command::moveLineUp{QStringLiteral("moveLineUp")};
const Command Command::moveLineDown{QStringLiteral("moveLineDown")};
const Command Command::foldCurrent{QStringLiteral("foldCurrent")};
const Command Command::unfoldCurrent{QStringLiteral("unfoldCurrent")};
const Command Command::foldAll{QStringLiteral("foldAll")};
const Command Command::unfoldAll{QStringLiteral("unfoldAll")};
const Command Command::nextDiagnostic{QStringLiteral("nextDiagnostic")};
const Command Command::previousDiagnostic{QStringLiteral("previousDiagnostic")};
const Command Command::actOnDiagnostic{QStringLiteral("actOnDiagnostic")};
const Command Command::readProblemSummary{QStringLiteral("readProblemSummary")};
const Command Command::jumpToBracket{QStringLiteral("jumpToBracket")};
const Command Command::selectToBracket{QStringLiteral("selectToBracket")};
const Command Command::showMinimap{QStringLiteral("showMinimap")};
const Command Command::hideMinimap{QStringLiteral("hideMinimap")};
const Command Command::toggleMinimap{QStringLiteral("toggleMinimap")};
const Command Command::whereAmI{QStringLiteral("whereAmI")};
const Command Command::nextFold{QStringLiteral("nextFold")};
const Command Command::previousFold{QStringLiteral("previousFold")};
// The level is part of the name because a command carries no argument, so each level is bound to
// keys separately.
const Command Command::foldLevel0{QStringLiteral("foldLevel0")};
const Command Command::foldLevel1{QStringLiteral("foldLevel1")};
const Command Command::foldLevel2{QStringLiteral("foldLevel2")};
const Command Command::foldLevel3{QStringLiteral("foldLevel3")};
const Command Command::zoomIn{QStringLiteral("zoomIn")};
const Command Command::zoomOut{QStringLiteral("zoomOut")};
const Command Command::zoomReset{QStringLiteral("zoomReset")};
const Command Command::lockForReading{QStringLiteral("lockForReading")};
const Command Command::unlockForEditing{QStringLiteral("unlockForEditing")};
const Command Command::toggleReadOnly{QStringLiteral("toggleReadOnly")};

void decode(const Platform::JsonDecoder& json, Command& command)
{
    // Takes any string without comparing it with the constants above, so names that only a host
    // knows survive reading and writing.
    command.rawValue = json.as<QString>();
}

Platform::JsonValue encode(const Command& command)
{
    // A plain string and not an object, to match `decode`.
    return command.rawValue;
}

}
