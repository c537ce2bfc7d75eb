#pragma once

#include "BrovikEditorConfiguration/Keys/Bindings.h"

namespace BrovikKit::EditorKeys {

/// Which sequences of chords call which command. Whoever takes the keys asks anew with each chord:
///
///     typed.push_back(chord);
///     const auto found = keymap.lookup(typed);
///     if (const auto* command = std::get_if<Command>(&found))
///         perform(*command);
///     if (!std::holds_alternative<Keymap::Pending>(found))
///         typed.clear();
struct Keymap {
    CommandTable<Sequence> table;

    static Keymap fromBindings(const Bindings& bindings);
    /// The same keymap with other sequences for one command, or without any.
    Keymap rebinding(const Command& command, std::vector<Sequence> sequences) const;

    /// Nothing begins with these chords.
    struct None {
        bool operator==(const None&) const = default;
    };
    /// More chords may complete them.
    struct Pending {
        bool operator==(const Pending&) const = default;
    };
    using Lookup = std::variant<None, Pending, Command>;
    /// A whole sequence counts before the start of a longer one; of several commands, the first by name.
    Lookup lookup(const std::vector<Chord>& typed) const;

    struct Conflict {
        enum class Kind {
            sameSequence, ///< several commands have it
            prefix, ///< it begins another one, which can never be typed
        };

        Kind kind;
        Sequence sequence;
        std::vector<Command> commands; ///< by name

        /// By sequence, kind and first command.
        bool precedes(const Conflict& other) const;
        bool operator==(const Conflict&) const = default;
    };
    std::vector<Conflict> conflicts() const;

    static constexpr auto fields() { return std::tuple{Platform::Field{"table", &Keymap::table, true}}; }
    bool operator==(const Keymap&) const = default;
};

constexpr auto caseNames(Keymap::Conflict::Kind)
{
    return std::array{"sameSequence", "prefix"};
}

/// Keymaps on top of each other. The first one that knows the first chord answers for all that follow.
struct Layers {
    std::vector<Keymap> keymaps; ///< the top one first

    Keymap::Lookup lookup(const std::vector<Chord>& typed) const;
    /// The keymaps that have conflicts within themselves, by their place in the list.
    std::vector<std::pair<int, std::vector<Keymap::Conflict>>> conflicts() const;

    bool operator==(const Layers&) const = default;
};

size_t qHash(const Keymap& keymap, size_t seed = 0);
size_t qHash(const Keymap::Lookup& lookup, size_t seed = 0);
size_t qHash(const Keymap::Conflict& conflict, size_t seed = 0);
size_t qHash(const Layers& layers, size_t seed = 0);

}
