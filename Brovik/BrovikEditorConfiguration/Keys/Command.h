#pragma once

#include "Core/JsonRecord.h"
#include "Core/TextOrder.h"

#include <map>

namespace BrovikKit::EditorKeys {

/// What a key can ask an editor to do. Any name will do: those that the editor does not know are left to its host.
struct Command {
    QString rawValue;

    static const Command // sorted by purpose
        find,
        findNext, findPrevious, replace, replaceCurrent, replaceAll, goToLine, indent, outdent, toggleComment,
        duplicateLine, deleteLine, moveLineUp, moveLineDown, foldCurrent, unfoldCurrent, foldAll, unfoldAll,
        nextDiagnostic, previousDiagnostic, actOnDiagnostic, readProblemSummary, jumpToBracket, selectToBracket,
        showMinimap, hideMinimap, toggleMinimap, whereAmI, nextFold, previousFold, foldLevel0, foldLevel1, foldLevel2,
        foldLevel3, zoomIn, zoomOut, zoomReset, lockForReading, unlockForEditing, toggleReadOnly;

    bool operator==(const Command& other) const { return Platform::canonicallyEqual(rawValue, other.rawValue); }
    bool operator<(const Command& other) const { return Platform::CanonicalLess{}(rawValue, other.rawValue); }
};

void decode(const Platform::JsonDecoder& json, Command& command);
Platform::JsonValue encode(const Command& command);

/// Lists of keys by command, in the order of the names.
template <typename Keys> using CommandTable = std::map<Command, std::vector<Keys>>;

template <typename Keys> void decode(const Platform::JsonDecoder& json, CommandTable<Keys>& table)
{
    for (const auto& [name, list] : json.members())
        table[Command{name}] = list.template as<std::vector<Keys>>();
}

template <typename Keys> Platform::JsonValue encode(const CommandTable<Keys>& table)
{
    Platform::JsonValue::Object members;
    for (const auto& [command, list] : table)
        members.emplace_back(command.rawValue, Platform::encode(list));
    return members;
}

/// The table with other keys for one command. Without any, the command goes.
template <typename Keys>
CommandTable<Keys> rebound(CommandTable<Keys> table, const Command& command, std::vector<Keys> keys)
{
    if (keys.empty())
        table.erase(command);
    else
        table[command] = std::move(keys);
    return table;
}

/// The table the other way round: which commands, sorted, have the same keys.
template <typename Keys> std::map<Keys, std::vector<Command>> commandsByKeys(const CommandTable<Keys>& table)
{
    std::map<Keys, std::vector<Command>> all;
    for (const auto& [command, list] : table) {
        for (const Keys& keys : list) {
            auto& commands = all[keys];
            if (commands.empty() || !(commands.back() == command)) // not twice when its keys repeat
                commands.push_back(command);
        }
    }
    return all;
}

size_t qHash(const Command& command, size_t seed = 0);

}
