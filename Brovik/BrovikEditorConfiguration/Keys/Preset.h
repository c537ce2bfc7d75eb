#pragma once

#include "BrovikEditorConfiguration/Keys/Bindings.h"
#include "BrovikEditorConfiguration/Keys/Keymap.h"

namespace BrovikKit::EditorKeys {

/// Sets of keys that people know from other editors.
enum class Preset {
    xcode, ///< the standard
    vscode,
    sublime,
    macOS,
    legacyStandard
};
constexpr auto caseNames(Preset)
{
    return std::array{"xcode", "vscode", "sublime", "macOS", "legacyStandard"};
}

QString title(Preset preset);
/// Where the keys come from, and how sure that is.
QString note(Preset preset);

/// What the preset itself binds, without what all presets share.
CommandTable<Chord> ownTable(Preset preset);
/// Keys to zoom, the same in all presets but the earlier standard.
CommandTable<Chord> commonAdditions();

/// All single chords of a preset.
Bindings bindings(Preset preset);
/// The same, and its sequences.
Keymap keymap(Preset preset);

/// A chord that the desktop may keep for itself.
struct Reserved {
    Chord chord;
    QString reason; ///< what it does with it

    static const std::vector<Reserved>& all();
    /// The reason, if the chord is reserved.
    static std::optional<QString> lookup(const Chord& chord);

    bool operator==(const Reserved&) const = default;
};

size_t qHash(const Reserved& reserved, size_t seed = 0);

}
