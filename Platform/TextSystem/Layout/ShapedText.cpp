/*
 * Holds the set lines of one stretch and translates between offsets, points and boxes, all counted
 * from the stretch's own start and top. Offsets count the stretch's text, while indexes count the
 * shaped text, which is made up of m_parts alone; indexOf() and offsetOf() convert between them.
 * The constructor fixes each line's fragment and left start, and the other methods find a line
 * first, then a cluster in it. Lines with right-to-left clusters take slower paths, as their
 * clusters do not stand in the order of the text.
 */
#include "TextSystem/Layout/ShapedText.h"

#include "Graphics/Typesetting/TextGlyphs.h"
#include "TextSystem/TextStorage.h"

namespace Platform {

namespace {

qsizetype endOf(const TextCluster& cluster)
{
    return cluster.start + cluster.length;
}

double rightOf(const TextCluster& cluster)
{
    return cluster.x + cluster.width;
}

}

// Each line must have at least one cluster, as its first and last are read.
ShapedText::ShapedText(TextLayout text, std::vector<TextRange> parts, const Frame& frame, const Adjust& adjust)
    : m_text(std::move(text))
    , m_parts(std::move(parts))
    , m_isLeftToRight(std::ranges::none_of(m_text.glyphs().clusters, &TextCluster::level))
{
    const auto& lines = m_text.lines();
    double y = 0;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const auto clusters = m_text.glyphs().clustersOf(i);
        const bool isLast = i + 1 == lines.size();
        // Blanks at the end of a right-to-left line hang out to the left, where nobody can scroll.
        const double start = frame.left + (frame.wraps ? lines[i].x : -clusters.front().x);
        const double width = rightOf(clusters.back()) - clusters.front().x;
        LineFragment fragment{
            .range = TextRange::between(
                i > 0 ? offsetOf(lines[i].start) : 0, isLast ? frame.length : offsetOf(lines[i + 1].start)),
            .rect = {0, y, 0, frame.lineHeight},
            .usedRect = {start + clusters.front().x, y, width, frame.lineHeight},
            .baseline = frame.baseline,
            .textHeight = frame.lineHeight,
            .isLast = isLast && frame.endsParagraph,
            .isRightToLeft = frame.isRightToLeft,
        };
        const auto [shift, roomBelow] = adjust(fragment);
        fragment.usedRect.origin.x += shift;
        fragment.rect.size.height += roomBelow;
        y = fragment.rect.maxY();
        m_fragments.push_back(fragment);
        m_lineStarts.push_back(start + shift);
        m_widestLine = std::max(m_widestLine, width);
    }
}

// Offsets between two parts fall on the start of the later one. With parts 0 to 5 and 10 to 14,
// offset 12 gives 5 + 2 = 7, and offset 7 gives 5.
qsizetype ShapedText::indexOf(qsizetype offset) const
{
    qsizetype index = 0;
    for (const TextRange part : m_parts)
        index += std::clamp<qsizetype>(offset - part.start, 0, part.length);
    return index;
}

// With the same parts, index 5 gives offset 10 and not 5, since the end of a part counts as the
// start of the next. Behind them all it is the end of the last part.
qsizetype ShapedText::offsetOf(qsizetype index) const
{
    for (const TextRange part : m_parts) {
        if (index < part.length)
            return part.start + index;
        index -= part.length;
    }
    return m_parts.back().end();
}

std::size_t ShapedText::lineOf(qsizetype index) const
{
    const auto& lines = m_text.lines();
    return std::ranges::upper_bound(lines, index, {}, &TextLayout::Line::start) - lines.begin() - 1;
}

std::size_t ShapedText::lineAt(double y) const
{
    const auto isAbove = [y](const LineFragment& fragment) { return fragment.rect.maxY() <= y; };
    // The last line is left out of the search, so a height below the text still gives that line
    // and one above gives the first. Room below a line counts as part of it.
    return std::partition_point(m_fragments.begin(), m_fragments.end() - 1, isAbove) - m_fragments.begin();
}

/// The one that holds a character of the line.
const TextCluster& ShapedText::clusterOf(std::size_t line, qsizetype index) const
{
    const auto clusters = m_text.glyphs().clustersOf(line);
    // Only in plain left-to-right text do the starts rise along the line, as the binary search
    // needs. Otherwise the clusters are tried one by one.
    if (m_isLeftToRight)
        return *std::prev(std::ranges::upper_bound(clusters, index, {}, &TextCluster::start));
    return *std::ranges::find_if(
        clusters, [index](auto& cluster) { return cluster.start <= index && index < endOf(cluster); });
}

/// The nearest one.
const TextCluster& ShapedText::clusterAt(std::size_t line, double x) const
{
    const auto clusters = m_text.glyphs().clustersOf(line);
    const auto isLeft = [&](const TextCluster& cluster) { return m_lineStarts[line] + rightOf(cluster) <= x; };
    return *std::partition_point(clusters.begin(), clusters.end() - 1, isLeft);
}

CGRect ShapedText::boxIn(std::size_t line, double from, double to) const
{
    return {m_lineStarts[line] + from, m_fragments[line].rect.minY(), to - from, m_fragments[line].textHeight};
}

CGRect ShapedText::caretRect(qsizetype offset) const
{
    const qsizetype index = indexOf(offset);
    const std::size_t line = lineOf(index);
    // At the end of the text no cluster starts, so the caret stands at the back of the last one.
    const double x = index < m_text.end() ? clusterOf(line, index).front() : clusterOf(line, index - 1).back();
    return boxIn(line, x, x);
}

std::vector<CGRect> ShapedText::boxes(TextRange range) const
{
    std::vector<CGRect> boxes;
    const qsizetype from = indexOf(range.start), to = indexOf(range.end());
    const auto& lines = m_text.lines();
    for (std::size_t line = lineOf(from); from < to && line < lines.size() && lines[line].start < to; ++line) {
        if (m_isLeftToRight) {
            // One box per line is enough here. For 5 to 15 over lines that start at 0 and 10, the
            // boxes cover 5 to 9 and 10 to 14. A cluster that is only partly in the range is
            // covered whole.
            const qsizetype last = std::min(to, lines[line].start + lines[line].length) - 1;
            boxes.push_back(
                boxIn(line, clusterOf(line, std::max(from, lines[line].start)).x, rightOf(clusterOf(line, last))));
            continue;
        }
        bool continues = false;
        // In mixed directions a range can fall apart on the line. Clusters that stand side by side
        // share a box, and a gap between them starts a new one.
        for (const TextCluster& cluster : m_text.glyphs().clustersOf(line)) {
            const bool isWithin = cluster.start < to && endOf(cluster) > from;
            if (isWithin && continues)
                boxes.back().size.width += cluster.width;
            else if (isWithin)
                boxes.push_back(boxIn(line, cluster.x, rightOf(cluster)));
            continues = isWithin;
        }
    }
    return boxes;
}

qsizetype ShapedText::offsetAt(CGPoint point) const
{
    const std::size_t line = lineAt(point.y);
    const TextCluster& cluster = clusterAt(line, point.x);
    const bool isInLeftHalf = point.x < m_lineStarts[line] + cluster.x + cluster.width / 2;
    // The place behind a line's last character lies in the next line, unless the text ends there.
    const bool endsLine = endOf(cluster) == m_text.lines()[line].start + m_text.lines()[line].length;
    const bool hasPlaceBehind
        = !endsLine || (m_fragments[line].isLast && !isParagraphBreak(m_text.glyphs().text.text()[cluster.start]));
    // The half that counts as behind is the right one in left-to-right text and the left one in
    // right-to-left text. For a left-to-right cluster at 10 with a width of 8, x = 13 gives its
    // start and x = 15 its end.
    return offsetOf(isInLeftHalf == cluster.isRightToLeft() && hasPlaceBehind ? endOf(cluster) : cluster.start);
}

std::optional<qsizetype> ShapedText::characterAt(CGPoint point) const
{
    const std::size_t line = lineAt(point.y);
    // Beside the line's clusters or in the room below there is no character, although clusterAt()
    // would still name the nearest.
    if (!m_fragments[line].usedRect.contains(point))
        return {};
    return offsetOf(clusterAt(line, point.x).start);
}

void ShapedText::draw(CGContext& context, double top, const CGRect& rect) const
{
    // Where the corner of the whole text must go for this one line to land in its place.
    const auto cornerFor = [&](std::size_t line) {
        const LineFragment& fragment = m_fragments[line];
        const TextLayout::Line& set = m_text.lines()[line];
        return CGPoint{m_lineStarts[line] - set.x, top + fragment.rect.minY() + fragment.baseline - set.baseline};
    };
    // If the corners agree for all lines, a single call draws the text. An indent or room added to
    // one line makes them differ, and the lines are then drawn one at a time.
    bool standsAsSet = true;
    for (std::size_t line = 1; line < m_fragments.size(); ++line)
        standsAsSet = standsAsSet && cornerFor(line).distance(cornerFor(0)) < 0.01;
    if (standsAsSet)
        return context.draw(m_text, {cornerFor(0), m_text.size()});

    for (std::size_t line = lineAt(rect.minY() - top); line <= lineAt(rect.maxY() - top); ++line) {
        context.save();
        // Each round draws the whole text, moved to suit this line, and the clip lets only this
        // line through. Restoring the context keeps the clip from cutting off the next one.
        context.clip({rect.minX(), top + m_fragments[line].rect.minY(), rect.width(), m_fragments[line].textHeight});
        context.draw(m_text, {cornerFor(line), m_text.size()});
        context.restore();
    }
}

}
