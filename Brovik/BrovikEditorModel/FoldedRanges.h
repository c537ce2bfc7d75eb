#pragma once

#include "BrovikEditorModel/Edit.h"

#include <span>
#include <variant>

namespace BrovikKit::Text {

/// All that is hidden in a text. Every question is a search by halves.
class FoldedRanges {
public:
    FoldedRanges() = default;
    /// Cuts the ranges to the text, and joins those that overlap or touch.
    FoldedRanges(std::vector<TextRange> ranges, qsizetype textLength);
    static const FoldedRanges& none();

    bool operator==(const FoldedRanges&) const = default;
    /// In order, none empty, with something visible between any two.
    const std::vector<TextRange>& ranges() const { return m_ranges; }
    bool isEmpty() const { return m_ranges.empty(); }

    /// The index of the last range that starts at or before `location`.
    std::optional<qsizetype> lastIndexAtOrBefore(qsizetype location) const;
    std::optional<TextRange> rangeContaining(qsizetype location) const;
    bool contains(qsizetype location) const { return rangeContaining(location).has_value(); }
    /// The same, but the end of a text that ends in a fold is hidden too.
    std::optional<TextRange> rangeHiding(qsizetype location, qsizetype textLength) const;
    /// Those that share a character with `range`.
    std::span<const TextRange> overlapping(TextRange range) const;
    bool intersects(TextRange range) const { return !overlapping(range).empty(); }

    /// The parts of `range` that show.
    std::vector<TextRange> visibleSpans(TextRange range) const;
    std::optional<qsizetype> firstVisibleLocation(TextRange range) const;

private:
    std::vector<TextRange>::const_iterator firstEndingAfter(qsizetype location) const;

    std::vector<TextRange> m_ranges;
};

/// What becomes of a selection that would lie in hidden text.
struct FoldSelection {
    struct Keep {
        bool operator==(const Keep&) const = default;
    };
    /// This takes the place of what was proposed.
    struct Select {
        TextRange range;
        bool operator==(const Select&) const = default;
    };
    /// The folds that hide this are opened, and the proposal stands.
    struct Reveal {
        TextRange range;
        bool operator==(const Reveal&) const = default;
    };
    using Answer = std::variant<Keep, Select, Reveal>;

    /// A selection takes in all of a fold that it reaches into, and opens one that it lies in. A caret that comes from
    /// the front jumps over the fold; any other goes to where `caretBefore` says.
    static Answer resolve(TextRange proposed, std::optional<TextRange> previous, qsizetype textLength,
        const std::function<qsizetype(TextRange folded)>& caretBefore, const FoldedRanges& folded);
};

}
