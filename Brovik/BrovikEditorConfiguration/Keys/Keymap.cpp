/*
 * Finds the command for the chords typed so far and reports sequences that get in each other's
 * way, for one keymap or for several in layers. A lookup has three outcomes: a command, a wait for
 * more chords, or nothing. The search for conflicts turns the table round into a map sorted by
 * sequence, then compares neighbours.
 */
#include "BrovikEditorConfiguration/Keys/Keymap.h"

#include <set>

namespace BrovikKit::EditorKeys {

Keymap Keymap::fromBindings(const Bindings& bindings)
{
    Keymap keymap;
    for (const auto& [command, chords] : bindings.table) {
        // Makes the entry even when the command has no chords, so it stays in the table with an
        // empty list.
        auto& sequences = keymap.table[command];
        for (const Chord& chord : chords)
            sequences.emplace_back(chord);
    }
    return keymap;
}

Keymap Keymap::rebinding(const Command& command, std::vector<Sequence> sequences) const
{
    return {rebound(table, command, std::move(sequences))};
}

Keymap::Lookup Keymap::lookup(const std::vector<Chord>& typed) const
{
    // An empty list would count as the start of every sequence and give `Pending`.
    if (typed.empty())
        return None{};
    Lookup result = None{};
    for (const auto& [command, sequences] : table) {
        for (const Sequence& sequence : sequences) {
            if (sequence.chords() == typed)
                return command;
            // Only noted, since a later command may still have the whole sequence. If a has "cmd+k
            // cmd+0" and b has "cmd+k", typing cmd+k gives b.
            if (Sequence::isStart(typed, sequence))
                result = Pending{};
        }
    }
    return result;
}

bool Keymap::Conflict::precedes(const Conflict& other) const
{
    const auto compare = [](const QString& a, const QString& b) {
        const Platform::CanonicalLess less;
        return less(a, b) ? -1 : less(b, a) ? 1 : 0;
    };
    if (const int order = compare(sequence.fullText(), other.sequence.fullText()))
        return order < 0;
    // Prefix conflicts go first, although `prefix` comes second in the enum.
    if (kind != other.kind)
        return kind == Kind::prefix;
    const auto firstName = [](const Conflict& conflict) {
        return conflict.commands.empty() ? QString() : conflict.commands.front().rawValue;
    };
    return compare(firstName(*this), firstName(other)) < 0;
}

std::vector<Keymap::Conflict> Keymap::conflicts() const
{
    std::vector<Conflict> all;
    const auto holders = commandsByKeys(table);
    for (auto held = holders.begin(); held != holders.end(); ++held) {
        const auto& [sequence, commands] = *held;
        if (commands.size() > 1)
            all.push_back({Conflict::Kind::sameSequence, sequence, commands});
        // Those that begin with it follow it at once.
        for (auto longer = std::next(held); longer != holders.end() && sequence.isPrefix(longer->first); ++longer) {
            // The set sorts the names and drops repeats. One command that has both the short and
            // the long sequence is therefore listed alone.
            std::set<Command> both(commands.begin(), commands.end());
            both.insert(longer->second.begin(), longer->second.end());
            all.push_back({Conflict::Kind::prefix, sequence, {both.begin(), both.end()}});
        }
    }
    std::ranges::stable_sort(all, &Conflict::precedes);
    return all;
}

Keymap::Lookup Layers::lookup(const std::vector<Chord>& typed) const
{
    if (typed.empty())
        return Keymap::None{};
    for (const Keymap& keymap : keymaps) {
        // A default `Lookup` is `None`, its first alternative. If the top keymap has "cmd+k cmd+0"
        // and the next "cmd+k cmd+1", typing the latter finds nothing, because the top one has
        // claimed cmd+k.
        if (keymap.lookup({typed.front()}) != Keymap::Lookup{})
            return keymap.lookup(typed);
    }
    return Keymap::None{};
}

std::vector<std::pair<int, std::vector<Keymap::Conflict>>> Layers::conflicts() const
{
    std::vector<std::pair<int, std::vector<Keymap::Conflict>>> all;
    for (int i = 0; i < std::ssize(keymaps); ++i) {
        if (auto conflicts = keymaps[i].conflicts(); !conflicts.empty())
            all.emplace_back(i, std::move(conflicts));
    }
    return all;
}

}
