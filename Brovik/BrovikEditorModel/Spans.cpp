/*
 * Keeps ranges sorted and free of overlaps, which lets a lookup bisect by start and by end alike.
 */
#include "BrovikEditorModel/Spans.h"

namespace BrovikKit::Text {

Spans::Spans(std::vector<TextRange> ranges)
{
    // Stable, so that of non-empty ranges with the same start the one given first stays.
    if (!std::ranges::is_sorted(ranges, {}, &TextRange::start))
        std::ranges::stable_sort(ranges, {}, &TextRange::start);
    for (const TextRange& range : ranges) {
        if (range.length > 0 && range.start >= (m_ranges.empty() ? 0 : m_ranges.back().end()))
            m_ranges.push_back(range);
    }
}

Spans::Indices Spans::indices(TextRange range) const
{
    if (range.length <= 0)
        return {};
    // With spans from 0 to 3 and 3 to 6, a range from 3 to 4 skips the first and yields {1, 2}.
    const auto first = std::ranges::upper_bound(m_ranges, range.start, {}, &TextRange::end);
    const auto end = std::ranges::lower_bound(first, m_ranges.end(), range.end(), {}, &TextRange::start);
    return {first - m_ranges.begin(), end - m_ranges.begin()};
}

Spans Spans::adjusted(const Edit& edit) const
{
    if (edit.oldLength <= 0 && edit.newLength <= 0)
        return *this;
    Spans kept;
    kept.m_ranges.reserve(m_ranges.size());
    for (const TextRange& span : m_ranges) {
        if (!edit.breaks(span))
            kept.m_ranges.push_back({edit.adjustedLocation(span.start), span.length});
    }
    return kept;
}

}
