/*
 * Answers questions about the simple table of commands and chords, in both directions, and finds
 * chords with several commands. The table is sorted by command, so going from a chord to its
 * command means a search through all lists.
 */
#include "BrovikEditorConfiguration/Keys/Bindings.h"

#include "BrovikEditorConfiguration/Keys/Preset.h"

namespace BrovikKit::EditorKeys {

const Bindings& Bindings::standard()
{
    // The qualifier is needed: a bare `bindings` would mean the variable being defined.
    static const Bindings bindings = EditorKeys::bindings(Preset::xcode);
    return bindings;
}

std::vector<Chord> Bindings::chordsForCommand(const Command& command) const
{
    const auto found = table.find(command);
    return found == table.end() ? std::vector<Chord>{} : found->second;
}

std::optional<Command> Bindings::commandForChord(const Chord& chord) const
{
    for (const auto& [command, chords] : table) {
        if (std::ranges::find(chords, chord) != chords.end())
            return command;
    }
    return {};
}

Bindings Bindings::rebinding(const Command& command, std::vector<Chord> chords) const
{
    return {rebound(table, command, std::move(chords))};
}

std::vector<Bindings::Conflict> Bindings::conflicts() const
{
    std::vector<Conflict> all;
    for (const auto& [chord, commands] : commandsByKeys(table)) {
        if (commands.size() > 1)
            all.push_back({chord, commands});
    }
    // The list arrives by key and then modifiers. With shift+k for b and c, and cmd+k for a and d,
    // this puts cmd+k first, as a comes before b.
    std::ranges::stable_sort(all, [](const Conflict& a, const Conflict& b) {
        if (Platform::canonicallyEqual(a.chord.key(), b.chord.key()))
            return a.commands.front() < b.commands.front();
        return Platform::CanonicalLess{}(a.chord.key(), b.chord.key());
    });
    return all;
}

}
