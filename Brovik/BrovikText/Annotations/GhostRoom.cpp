/*
 * Makes room in the layout for ghost lines and hides folded text. Ghost lines are known here by
 * their anchors, the text offsets they hang on; those not hidden by a fold are counted for each
 * paragraph, and the count becomes empty space below its last line. Paragraphs whose line breaks
 * are folded away are laid out as one, so they are joined before their geometry is worked out.
 */
#include "BrovikText/Annotations/GhostRoom.h"

using namespace Platform;

namespace {

CGRect textShare(const LineFragment& fragment)
{
    return {fragment.rect.origin, {fragment.rect.width(), fragment.textHeight}};
}

}

bool BrovikTextGhostRoom::hides(qsizetype index) const
{
    return folded.rangeHiding(std::clamp<qsizetype>(index, 0, m_text.length()), m_text.length()).has_value();
}

// The binary search needs the anchors in ascending order. Each equal anchor counts, as it stands
// for a line of its own: with 5, 5 and 9, the range from 5 up to 9 gives 2. Without an end,
// anchors beyond the text count too.
qsizetype BrovikTextGhostRoom::visibleAnchors(qsizetype start, std::optional<qsizetype> end) const
{
    const auto first = std::ranges::lower_bound(anchors, start);
    const auto last = end ? std::lower_bound(first, anchors.end(), *end) : anchors.end();
    return std::count_if(first, last, [this](qsizetype anchor) { return !hides(anchor); });
}

qsizetype BrovikTextGhostRoom::anchorCount(TextRange paragraphs) const
{
    // A last paragraph without a line break also takes the anchors at the very end of the text.
    // After a final break those belong to the empty last line, which anchorsAtEnd counts.
    const bool isOpenEnded = paragraphs.end() == m_text.length() && !endsWithLineBreak();
    return visibleAnchors(paragraphs.start, isOpenEnded ? std::nullopt : std::optional(paragraphs.end()));
}

qsizetype BrovikTextGhostRoom::anchorsAtEnd() const
{
    return m_text.endsWithEmptyParagraph() ? visibleAnchors(m_text.length(), std::nullopt) : 0;
}

// Grows the paragraph in both directions for as long as the break at its edge is folded. In "a,
// LF, b, LF, c" with units 1 and 2 folded, index 0 starts from 0 to 2 and grows to 4; index 2
// starts from 2 to 4 and reaches back to 0, so both give the same range.
TextRange BrovikTextGhostRoom::joinedParagraphs(qsizetype index) const
{
    const TextRange own = m_text.paragraphRange(index);
    if (own.isEmpty())
        return own;
    qsizetype start = own.start;
    qsizetype end = own.end();
    while (const auto hidden = folded.rangeContaining(start - 1))
        start = m_text.paragraphRange(hidden->start).start;
    for (std::optional<TextRange> hidden; end < m_text.length() && (hidden = folded.rangeContaining(end - 1));)
        end = m_text.paragraphRange(hidden->end()).end();
    return TextRange::between(start, end);
}

auto BrovikTextGhostRoom::paragraphGeometry(qsizetype index, TextView& view) -> std::optional<ParagraphGeometry>
{
    LayoutManager& layout = view.layoutManager();
    const auto* room = dynamic_cast<const BrovikTextGhostRoom*>(layout.delegate());
    const TextRange paragraphs = room ? room->joinedParagraphs(index) : view.storage().paragraphRange(index);
    const std::vector<TextRange> visible = layout.visibleRanges(paragraphs);
    // Paragraphs that are wholly folded have no geometry. An empty one is not folded but the last
    // line of the text, which the extra fragment stands for.
    if (visible.empty() && !paragraphs.isEmpty())
        return {};
    const auto first = visible.empty() ? layout.extraFragment() : layout.fragmentAt(visible.front().start);
    const auto last = visible.empty() ? first : layout.fragmentAt(visible.back().end() - 1);
    if (!first || !last)
        return {};
    // What the last fragment has beyond its text height is the room below it.
    return ParagraphGeometry{textShare(*first), textShare(*last), last->usedRect.maxX(), last->baseline,
        last->rect.height() - last->textHeight, paragraphs};
}

std::vector<TextRange> BrovikTextGhostRoom::hiddenRanges(TextRange range) const
{
    const auto hidden = folded.overlapping(range);
    return {hidden.begin(), hidden.end()};
}

bool BrovikTextGhostRoom::isSetRightToLeft(qsizetype index) const
{
    return m_text.directions().at(index).value_or(ParagraphDirection{}).direction == TextDirection::rightToLeft;
}

LayoutDelegate::Adjustment BrovikTextGhostRoom::adjustment(const LineFragment& fragment) const
{
    Adjustment adjustment;
    const bool isExtra = fragment.range.isEmpty();
    // Only paragraphs set to run right to left are moved, and only to the right, until their text
    // ends at the edge less the padding.
    if (rightEdge && !isExtra && fragment.isRightToLeft && isSetRightToLeft(fragment.range.start))
        adjustment.shift = std::max(0.0, *rightEdge - LayoutManager::padding - fragment.usedRect.maxX());
    if (!anchors.empty() && fragment.isLast)
        adjustment.roomBelow
            = fragment.textHeight * double(isExtra ? anchorsAtEnd() : anchorCount(fragment.paragraphs));
    return adjustment;
}
