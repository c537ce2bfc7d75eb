/*
 * Keeps hidden ranges sorted, disjoint and apart, and answers from them what shows and where a
 * selection may lie. The constructor establishes that order, and the binary searches rely on it.
 * `FoldSelection` builds on these lookups to keep, replace or reveal a proposed selection.
 */
#include "BrovikEditorModel/FoldedRanges.h"

namespace BrovikKit::Text {

FoldedRanges::FoldedRanges(std::vector<TextRange> ranges, qsizetype textLength)
{
    std::ranges::sort(ranges, {}, &TextRange::start);
    for (const TextRange& range : ranges) {
        const qsizetype start = std::max<qsizetype>(range.start, 0);
        const qsizetype end = std::min(range.end(), textLength);
        if (start >= end)
            continue;
        // Touching ranges join as well: {2, 3} and {5, 4} become {2, 7}. A range inside the last
        // one must not shorten it, hence the maximum below.
        if (m_ranges.empty() || m_ranges.back().end() < start)
            m_ranges.push_back({start, end - start});
        else
            m_ranges.back().length = std::max(m_ranges.back().length, end - m_ranges.back().start);
    }
}

const FoldedRanges& FoldedRanges::none()
{
    static const FoldedRanges none;
    return none;
}

std::vector<TextRange>::const_iterator FoldedRanges::firstEndingAfter(qsizetype location) const
{
    // Searching by end works because disjoint ranges in order of start are in order of end too.
    return std::ranges::upper_bound(m_ranges, location, {}, &TextRange::end);
}

std::optional<qsizetype> FoldedRanges::lastIndexAtOrBefore(qsizetype location) const
{
    const qsizetype count = std::ranges::upper_bound(m_ranges, location, {}, &TextRange::start) - m_ranges.begin();
    return count > 0 ? std::optional(count - 1) : std::nullopt;
}

std::optional<TextRange> FoldedRanges::rangeContaining(qsizetype location) const
{
    const auto range = firstEndingAfter(location);
    return range != m_ranges.end() && range->start <= location ? std::optional(*range) : std::nullopt;
}

std::optional<TextRange> FoldedRanges::rangeHiding(qsizetype location, qsizetype textLength) const
{
    // A range does not contain its own end, so a caret behind a fold that closes the text needs
    // this case.
    if (location == textLength && !isEmpty() && m_ranges.back().end() == textLength)
        return m_ranges.back();
    return rangeContaining(location);
}

std::span<const TextRange> FoldedRanges::overlapping(TextRange range) const
{
    if (range.length <= 0)
        return {};
    const auto first = firstEndingAfter(range.start);
    return {first, std::ranges::lower_bound(first, m_ranges.end(), range.end(), {}, &TextRange::start)};
}

std::vector<TextRange> FoldedRanges::visibleSpans(TextRange range) const
{
    std::vector<TextRange> spans;
    qsizetype start = range.start;
    for (const TextRange& hidden : overlapping(range)) {
        if (start < hidden.start)
            spans.push_back({start, hidden.start - start});
        // A fold that began before `range` adds no span and only moves the start. {0, 20} with {5,
        // 3} hidden gives {0, 5} and {8, 12}.
        start = hidden.end();
    }
    if (start < range.end())
        spans.push_back({start, range.end() - start});
    return spans;
}

std::optional<qsizetype> FoldedRanges::firstVisibleLocation(TextRange range) const
{
    const auto hidden = rangeContaining(range.start);
    // One jump is enough, as no other fold begins right where this one ends.
    const qsizetype first = hidden ? hidden->end() : range.start;
    return first < range.end() ? std::optional(first) : std::nullopt;
}

FoldSelection::Answer FoldSelection::resolve(TextRange proposed, std::optional<TextRange> previous,
    qsizetype textLength, const std::function<qsizetype(TextRange)>& caretBefore, const FoldedRanges& folded)
{
    if (proposed.length <= 0) {
        const auto hidden = folded.rangeHiding(proposed.start, textLength);
        if (!hidden)
            return Keep{};
        // With {10, 5} hidden in a text of 30, a caret going from 10 to 11 lands at 15. A fold
        // that ends the text leaves nothing to jump to.
        const bool jumpsOver = previous && previous->end() <= hidden->start && hidden->end() < textLength;
        return Select{{jumpsOver ? hidden->end() : caretBefore(*hidden), 0}};
    }
    const auto front = folded.rangeContaining(proposed.start);
    if (front && front->end() >= proposed.end())
        return Reveal{proposed};
    const qsizetype start = front.value_or(proposed).start;
    // The last selected character decides, not the end: {8, 4} grows to {8, 7} over that fold, but
    // {8, 2} stops before it and is kept.
    const TextRange widened{start, folded.rangeContaining(proposed.end() - 1).value_or(proposed).end() - start};
    return widened == proposed ? Answer(Keep{}) : Select{widened};
}

}
