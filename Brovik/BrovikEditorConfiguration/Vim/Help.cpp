/*
 * Lists commands of the engine with the chords that type them, and turns chords back into typed
 * keys. `Entry::typing` makes chords from characters and `typedKeys` goes the other way, so the
 * result can be handed to `run`.
 */
#include "BrovikEditorConfiguration/Vim/Help.h"

#include "BrovikEditorConfiguration/Vim/Engine.h"

namespace BrovikKit::EditorKeys::Vim {

Entry Entry::typing(const QString& name, const QString& keys)
{
    Entry entry{name, {}};
    for (const QString& key : Platform::composedCharacters(keys)) {
        const QString lower = key.toLower();
        // "G" differs from its small form and becomes shift and "g". A sign such as "$" has no
        // other case and stays a chord without shift, even where a keyboard needs shift for it.
        const bool isUpper = key != lower && key == key.toUpper();
        entry.keys.push_back(isUpper ? Chord(lower, {Modifier::shift}) : Chord(key));
    }
    return entry;
}

QString Entry::typedKeys() const
{
    QString typed;
    for (const Chord& chord : keys) {
        // Named keys must be caught first, or the letters of the word "escape" would be typed.
        // Control with "r" becomes the one character that the engine knows as redo; another chord
        // with control would give its plain key.
        if (chord.key() == "escape")
            typed += escapeKey;
        else if (chord.has(Modifier::control) && chord.key() == "r")
            typed += redoKey;
        else
            typed += chord.has(Modifier::shift) ? chord.key().toUpper() : chord.key();
    }
    return typed;
}

std::vector<Entry> entries()
{
    // A name with two keys, such as "gg", becomes two chords. Redo and escape are built from
    // chords directly, since `typing` would take their control characters as keys of their own and
    // not as "r" with control or "escape".
    return {
        Entry::typing("Left", "h"),
        Entry::typing("Down", "j"),
        Entry::typing("Up", "k"),
        Entry::typing("Right", "l"),
        Entry::typing("Next word", "w"),
        Entry::typing("Word back", "b"),
        Entry::typing("End of word", "e"),
        Entry::typing("Start of line", "0"),
        Entry::typing("End of line", "$"),
        Entry::typing("First line", "gg"),
        Entry::typing("Last line", "G"),
        Entry::typing("Delete character", "x"),
        Entry::typing("Delete character before", "X"),
        Entry::typing("Delete word", "dw"),
        Entry::typing("Delete line", "dd"),
        Entry::typing("Delete to end of line", "D"),
        Entry::typing("Change word", "cw"),
        Entry::typing("Change line", "cc"),
        Entry::typing("Change to end of line", "C"),
        Entry::typing("Replace character by typing", "s"),
        Entry::typing("Replace line by typing", "S"),
        Entry::typing("Copy word", "yw"),
        Entry::typing("Copy line", "yy"),
        Entry::typing("Copy whole line", "Y"),
        Entry::typing("Paste after", "p"),
        Entry::typing("Paste before", "P"),
        Entry::typing("Undo", "u"),
        {"Redo", {Chord("r", {Modifier::control})}},
        Entry::typing("Insert", "i"),
        Entry::typing("Insert at start of line", "I"),
        Entry::typing("Insert after", "a"),
        Entry::typing("Insert at end of line", "A"),
        Entry::typing("New line below", "o"),
        Entry::typing("New line above", "O"),
        {"Back to normal mode", {Chord("escape")}},
        Entry::typing("Search forward", "/"),
        Entry::typing("Search backward", "?"),
        Entry::typing("Next match", "n"),
        Entry::typing("Previous match", "N"),
        Entry::typing("Search word forward", "*"),
        Entry::typing("Search word backward", "#"),
    };
}

}
