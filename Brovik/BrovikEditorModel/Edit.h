#pragma once

#include "Core/Characters.h"

#include <functional>

/// What a code editor knows about its text. Locations and lengths count UTF-16 units.
namespace BrovikKit::Text {

using Platform::TextRange;

/// Hands out a piece of a text that is too long to be copied whole.
using TextReader = std::function<QString(TextRange)>;

/// One replacement of characters.
struct Edit {
    qsizetype location = 0; ///< the same in the old and the new text
    qsizetype oldLength = 0;
    qsizetype newLength = 0;

    /// From what a text storage tells: where the new characters are, and by how much the text has grown.
    static Edit of(TextRange edited, qsizetype change) { return {edited.start, edited.length - change, edited.length}; }

    bool operator==(const Edit&) const = default;
    qsizetype oldEnd() const { return location + oldLength; }
    qsizetype change() const { return newLength - oldLength; }
    TextRange editedRange() const { return {location, newLength}; }

    /// Where a place is afterwards. One that was replaced goes to the edit's start; an insertion pushes it.
    qsizetype adjustedLocation(qsizetype place) const;
    /// What is left of a range. It grows by what is put strictly inside it, never at its ends.
    TextRange adjusted(TextRange range) const;
    /// Whether the edit replaces a character of the range, or puts something strictly inside it.
    bool breaks(TextRange range) const { return location < range.end() && range.start < oldEnd(); }
};

}
