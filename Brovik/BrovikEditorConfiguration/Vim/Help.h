#pragma once

#include "BrovikEditorConfiguration/Keys/Chord.h"

namespace BrovikKit::EditorKeys::Vim {

/// A command of the engine, for a table that shows its keys.
struct Entry {
    QString name;
    std::vector<Chord> keys;

    /// From the keys as they are typed: "G" is shift and G.
    static Entry typing(const QString& name, const QString& keys);
    /// The keys as `run` takes them.
    QString typedKeys() const;

    bool operator==(const Entry&) const = default;
};

/// Motions, editing, insert mode, searching.
std::vector<Entry> entries();

size_t qHash(const Entry& entry, size_t seed = 0);

}
