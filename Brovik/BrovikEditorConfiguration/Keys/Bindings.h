#pragma once

#include "BrovikEditorConfiguration/Keys/Chord.h"
#include "BrovikEditorConfiguration/Keys/Command.h"

namespace BrovikKit::EditorKeys {

/// The simple form of key bindings: for each command the single chords that call it. A `Keymap` also has sequences.
struct Bindings {
    CommandTable<Chord> table;

    /// Those of an editor that nobody has changed.
    static const Bindings& standard();

    std::vector<Chord> chordsForCommand(const Command& command) const;
    /// Of several commands with the same chord, the first by name.
    std::optional<Command> commandForChord(const Chord& chord) const;
    /// The same bindings with other chords for one command, or without any.
    Bindings rebinding(const Command& command, std::vector<Chord> chords) const;

    struct Conflict {
        Chord chord;
        std::vector<Command> commands; ///< by name
        bool operator==(const Conflict&) const = default;
    };
    /// Chords that call more than one command, by key and then by their first command.
    std::vector<Conflict> conflicts() const;

    static constexpr auto fields() { return std::tuple{Platform::Field{"table", &Bindings::table, true}}; }
    bool operator==(const Bindings&) const = default;
};

size_t qHash(const Bindings& bindings, size_t seed = 0);
size_t qHash(const Bindings::Conflict& conflict, size_t seed = 0);

}
