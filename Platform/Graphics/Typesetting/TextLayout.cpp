/*
 * Turns styled text into placed lines and answers questions about them. `TextSetter` shapes a
 * paragraph at a time into clusters, divides these into lines while there is room, and then aligns
 * and orders each line. The result is a `Glyphs` that the layout holds as constant, so the later
 * queries for runs, bars, carets and offsets just read it. Clusters are in text order until their
 * line is placed, and from left to right afterwards; `isInTextOrder` tells the queries whether
 * both orders agree and a binary search by offset will do. Measuring and truncating lay text out
 * in boxes without limits.
 */
#include "Graphics/Typesetting/TextShaping.h"

#include <hb-ot.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>

namespace Platform {

namespace {

/// Sums of widths differ a little with their order; what lacks less than this fits.
constexpr double slack = 1e-6;

/// From `x` to where the text behind a tab goes on.
double tabWidth(double x, const ParagraphStyle& style)
{
    // A tab leads to the next multiple of the interval, and from a multiple to the one after: with
    // an interval of 28, a tab at 28 is 28 wide. The slack keeps a place a hair before 28 from
    // getting a tab of almost no width.
    const double interval = style.tabInterval;
    return interval > 0 ? (std::floor((x + slack) / interval) + 1) * interval - x : 0;
}

bool isLineBreak(QChar c)
{
    return c == u'\n' || c == u'\r' || c == QChar::LineSeparator || c == QChar::ParagraphSeparator;
}

/// Blanks at the end of a line hang over its edge.
bool isBlank(QChar c)
{
    constexpr char16_t noBreakSpaces[]{0xA0, 0x2007, 0x202F};
    return c.isSpace() && std::ranges::find(noBreakSpaces, c.unicode()) == std::end(noBreakSpaces);
}

/// The offset behind the next line break, or the end of the text.
qsizetype endOfParagraph(QStringView text, qsizetype offset)
{
    // A line separator ends the stretch as well, though `setParagraph` does not treat what follows
    // it as a new paragraph. The pair "\r\n" counts as one break.
    const auto found = std::find_if(text.begin() + offset, text.end(), isLineBreak);
    if (found == text.end())
        return text.size();
    const qsizetype at = found - text.begin();
    return at + (text.sliced(at).startsWith(u"\r\n") ? 2 : 1);
}

/// Where a paragraph may be divided, found only when a line is too long.
class LineBreaks {
public:
    explicit LineBreaks(QStringView paragraph)
        : m_paragraph(paragraph)
    {
    }

    /// The last place for a break up to `offset`, or 0.
    qsizetype upTo(qsizetype offset)
    {
        if (m_places.empty())
            findAll();
        // The places begin with 0, so there is one before the upper bound for any offset from 0
        // on.
        return *std::prev(std::ranges::upper_bound(m_places, offset));
    }

private:
    void findAll()
    {
        using Iterator = std::unique_ptr<UBreakIterator, decltype(&ubrk_close)>;
        UErrorCode error = U_ZERO_ERROR;
        // Setting a text changes the iterator, so threads must not share one. It is kept between
        // paragraphs to spare opening it again.
        static thread_local const Iterator iterator{ubrk_open(UBRK_LINE, "en", nullptr, 0, &error), ubrk_close};
        ubrk_setText(iterator.get(), m_paragraph.utf16(), int(m_paragraph.size()), &error);
        for (int place = ubrk_first(iterator.get()); place != UBRK_DONE; place = ubrk_next(iterator.get()))
            m_places.push_back(place);
    }

    QStringView m_paragraph;
    std::vector<qsizetype> m_places;
};

}

/// Sets the lines of one box from top to bottom.
class TextSetter {
public:
    TextSetter(const StyledText& text, CGSize size, bool firstLineAlways)
        : m_text(text.text())
        , m_size(size)
        , m_firstLineAlways(firstLineAlways)
        , m_out(std::make_shared<TextLayout::Glyphs>())
    {
        m_out->text = text;
    }

    TextLayout setFrom(qsizetype offset)
    {
        // If no line finds room, the end stays at the offset where setting was to begin.
        m_out->end = offset = std::clamp<qsizetype>(offset, 0, m_text.size());
        // Shaping begins at the start of the paragraph even when the offset lies inside it, so
        // that direction and line breaks come out as for the whole. `setParagraph` then drops what
        // lies before the offset.
        qsizetype start = offset;
        while (start > 0 && !isLineBreak(m_text[start - 1]))
            --start;
        for (qsizetype end; start < m_text.size(); start = end) {
            end = endOfParagraph(m_text, start);
            if (!setParagraph(start, end, offset))
                break;
        }
        TextLayout layout;
        layout.m_glyphs = std::move(m_out);
        return layout;
    }

private:
    struct Heights {
        double ascent = 0;
        double descent = 0;
        double gap = 0;
    };

    /// Whether all its lines from offset `from` on found room.
    bool setParagraph(qsizetype start, qsizetype end, qsizetype from)
    {
        const auto& paragraphs = m_out->text.paragraphs();
        // The index just moves forward, as paragraphs are set in the order of the text. The style
        // at a paragraph's start holds for all of it.
        while (m_paragraph + 1 < paragraphs.size() && paragraphs[m_paragraph + 1].start <= start)
            ++m_paragraph;
        const ParagraphStyle& style = paragraphs[m_paragraph].style;

        auto& clusters = m_out->clusters;
        std::size_t first = clusters.size();
        m_base = shapeText(m_out->text, start, end, style.direction, clusters, m_out->glyphs);
        const auto isBefore = [&](const TextCluster& cluster) { return cluster.start + cluster.length <= from; };
        // Drops clusters that end at or before `from`; one that reaches across it stays whole.
        // Their glyphs remain in the list, because the clusters behind refer to glyphs by index.
        clusters.erase(clusters.begin() + first, std::find_if_not(clusters.begin() + first, clusters.end(), isBefore));

        LineBreaks breaks(m_text.sliced(start, end - start));
        while (first < clusters.size()) {
            // False when setting starts inside a paragraph or behind a line separator: such lines
            // get the ordinary indent and no spacing before.
            const bool begins
                = clusters[first].start == start && (start == 0 || m_text[start - 1] != QChar::LineSeparator);
            const double indent = begins ? style.firstIndent : style.indent;
            const std::size_t next = endOfLine(first, start, style, indent, breaks);
            if (!setLine(first, next, style, indent, begins)) {
                // Clusters without a line must go, so that the list ends where the last of
                // `lineEnds` says. Lines of this paragraph that found room stay.
                clusters.resize(first);
                return false;
            }
            first = next;
        }
        return true;
    }

    /// Behind the last cluster of the line that begins with cluster `first`. Gives tabs their width.
    std::size_t endOfLine(
        std::size_t first, qsizetype paragraph, const ParagraphStyle& style, double indent, LineBreaks& breaks)
    {
        auto& clusters = m_out->clusters;
        double x = indent;
        for (std::size_t i = first; i < clusters.size(); ++i) {
            TextCluster& cluster = clusters[i];
            const QChar character = m_text[cluster.start];
            // A tab's width depends on where it stands. One that moves to the next line is
            // measured again there.
            if (character == u'\t')
                cluster.width = tabWidth(x, style);
            x += cluster.width;
            // The first cluster is taken however wide it is, so every line makes progress. Blanks
            // never start a new line, as they may hang over the edge.
            if (x <= m_size.width + slack || i == first || isBlank(character))
                continue;
            // In "hello world" with room for eight characters, the "r" at 8 is too much. The last
            // break up to there is 6, so `end` goes back to 6 and the line is "hello ". If no
            // break lies behind the line's start, `end` comes back to `first`.
            const qsizetype offset = paragraph + breaks.upTo(cluster.start - paragraph);
            std::size_t end = i;
            while (end > first && clusters[end].start > offset)
                --end;
            return end > first ? end : i; // a word wider than the box is divided
        }
        return clusters.size();
    }

    Heights heightsOf(std::size_t first, std::size_t end) const
    {
        Heights heights;
        int style = -1;
        for (std::size_t i = first; i < end; ++i) {
            // Clusters of one style mostly stand together, so fonts are looked up where the style
            // changes. The heights are those of the font the style names; the face a cluster
            // really uses does not count.
            if (m_out->clusters[i].style == style)
                continue;
            style = m_out->clusters[i].style;
            const Font& font = m_out->text.runs()[style].style.font;
            const FontFamily& family = faceNamed(font.name).family;
            heights.ascent = std::max(heights.ascent, family.ascent * font.size);
            heights.descent = std::max(heights.descent, family.descent * font.size);
            heights.gap = std::max(heights.gap, family.lineGap * font.size);
        }
        return heights;
    }

    /// Whether there was room for the line.
    bool setLine(std::size_t first, std::size_t end, const ParagraphStyle& style, double indent, bool beginsParagraph)
    {
        auto& lines = m_out->lines;
        const std::span clusters = std::span(m_out->clusters).subspan(first, end - first);
        const Heights heights = heightsOf(first, end);
        TextLayout::Line line{.start = clusters.front().start, .ascent = heights.ascent, .descent = heights.descent};
        line.length = clusters.back().start + clusters.back().length - line.start;
        line.baseline = heights.ascent;
        // The first line of the box has neither gap nor spacing above it. Further down, `m_gap` is
        // still that of the line before, as it is replaced at the end of this method.
        if (!lines.empty())
            line.baseline += lines.back().bottom() + m_gap + (beginsParagraph ? style.spacingBefore : 0);
        // Leaves before the lines, size and end are touched, so the result still describes the
        // lines that found room.
        if (line.bottom() > m_size.height + slack && !(lines.empty() && m_firstLineAlways))
            return false;

        // Blanks at the end do not count in the width, or they would push centered and
        // right-aligned text to the left. A line of nothing but blanks has a width of 0.
        std::size_t visible = clusters.size();
        while (visible > 0 && isBlank(m_text[clusters[visible - 1].start]))
            --visible;
        for (const TextCluster& cluster : clusters.first(visible))
            line.width += cluster.width;
        // Taken before justified text is stretched, so the size tells what the text needs and not
        // what the box offers.
        m_out->size = {std::max(m_out->size.width, indent + line.width), line.bottom()};

        // In a box without limits there is no room to share out; infinity times a part of 0 would
        // not be a number.
        const double room = std::isinf(m_size.width) ? 0 : m_size.width - indent - line.width;
        const bool endsParagraph
            = line.start + line.length == m_text.size() || isLineBreak(m_text[line.start + line.length - 1]);
        // The last line of a text and lines that end in a line break keep their natural width.
        if (style.alignment == TextAlignment::justified && !endsParagraph)
            line.width += stretch(clusters.first(visible), room);
        line.x = indent + room * partBefore(style.alignment);
        place(clusters, visible);

        m_gap = heights.gap + style.lineSpacing;
        lines.push_back(line);
        m_out->lineEnds.push_back(end);
        m_out->end = line.start + line.length;
        return true;
    }

    /// The part of a line's free room that lies before it.
    double partBefore(TextAlignment alignment) const
    {
        switch (alignment) {
        case TextAlignment::right:
            return 1;
        case TextAlignment::center:
            return 0.5;
        case TextAlignment::natural:
            // An odd base level means a paragraph from right to left, whose free room lies on the
            // left.
            return m_base & 1;
        default:
            return 0;
        }
    }

    /// Widens the blanks by `room` together; gives how much they took.
    double stretch(std::span<TextCluster> clusters, double room) const
    {
        const auto isStretched = [&](const TextCluster& cluster) { return m_text[cluster.start] == u' '; };
        const auto count = std::ranges::count_if(clusters, isStretched);
        // The division happens just for a space, so `count` is not 0 there. With a room of 12 and
        // three spaces, each grows by 4; without spaces nothing is taken and the line keeps its
        // width.
        for (TextCluster& cluster : clusters)
            cluster.width += isStretched(cluster) ? room / count : 0;
        return count > 0 ? room : 0;
    }

    /// Brings the clusters into the order in which they stand, and gives them their places.
    void place(std::span<TextCluster> clusters, std::size_t visible) const
    {
        double x = 0;
        // Blanks at the end take the paragraph's direction, so that reordering puts them at its
        // far edge. From right to left that is the left one, and places start below 0: with one
        // blank of 5 it stands at -5 and the visible text begins at 0. This has to come before the
        // levels are collected.
        for (TextCluster& blank : clusters.subspan(visible)) {
            blank.level = m_base;
            x -= m_base & 1 ? blank.width : 0;
        }
        if (std::ranges::any_of(clusters, &TextCluster::isRightToLeft)) {
            // One such cluster anywhere makes the queries search all lines of this layout one
            // cluster at a time.
            m_out->isInTextOrder = false;
            std::vector<std::uint8_t> levels;
            std::ranges::transform(clusters, std::back_inserter(levels), &TextCluster::level);
            std::vector<int> order(clusters.size());
            // Gives for each place from the left the index in text order. The copy is needed
            // because the clusters are overwritten while they are read.
            ubidi_reorderVisual(levels.data(), int(levels.size()), order.data());
            const std::vector<TextCluster> logical(clusters.begin(), clusters.end());
            std::ranges::transform(order, clusters.begin(), [&](int index) { return logical[index]; });
        }
        for (TextCluster& cluster : clusters) {
            cluster.x = x;
            x += cluster.width;
        }
    }

    const QStringView m_text;
    const CGSize m_size;
    const bool m_firstLineAlways;
    std::shared_ptr<TextLayout::Glyphs> m_out;
    std::uint8_t m_base = 0; ///< the direction of the paragraph
    std::size_t m_paragraph = 0; ///< index of its style
    double m_gap = 0; ///< below the line before
};

std::span<const TextCluster> TextLayout::Glyphs::clustersOf(std::size_t line) const
{
    const std::size_t first = line > 0 ? lineEnds[line - 1] : 0;
    return std::span(clusters).subspan(first, lineEnds[line] - first);
}

/// Those of a line's clusters whose glyphs may reach into `visible`.
static std::span<const TextCluster> clustersIn(
    const CGRect& visible, const TextLayout::Line& line, std::span<const TextCluster> clusters)
{
    // Moves the area into the line's space and widens it by twice the line's height on all sides,
    // since glyphs may reach beyond their clusters. The searches below rely on clusters that stand
    // from left to right.
    const CGRect near = visible.offset(-line.x, 0).inset(-2 * (line.ascent + line.descent));
    if (line.bottom() < near.minY() || line.top() > near.maxY())
        return {};
    const auto first = std::ranges::lower_bound(clusters, near.minX(), {}, [](auto& c) { return c.x + c.width; });
    return {first, std::ranges::upper_bound(first, clusters.end(), near.maxX(), {}, &TextCluster::x)};
}

std::vector<GlyphRun> TextLayout::Glyphs::runs(const std::optional<CGRect>& visible) const
{
    // Runs point into this object's lines and clusters, so they must not outlive it.
    std::vector<GlyphRun> runs;
    for (std::size_t line = 0; line < lines.size(); ++line) {
        auto rest = visible ? clustersIn(*visible, lines[line], clustersOf(line)) : clustersOf(line);
        while (!rest.empty()) {
            const TextCluster& first = rest.front();
            const auto differs = [&](const TextCluster& other) {
                return other.face != first.face || other.style != first.style || other.level != first.level;
            };
            const auto count = std::ranges::find_if(rest, differs) - rest.begin();
            // Clusters without a face give no run.
            if (first.face)
                runs.push_back({lines[line], text.runs()[first.style].style, *first.face, rest.first(count)});
            rest = rest.subspan(count);
        }
    }
    return runs;
}

/// Adds what reaches from `top` to `bottom` along a run, as one bar with that of the run before it.
static void addBar(std::vector<TextBar>& bars, const GlyphRun& run, double top, double bottom, const CGColor& color)
{
    // Limits bars to the line's width, so that blanks hanging over its end get none.
    const auto inLine = [&](double x) { return run.line.x + std::clamp(x, 0.0, run.line.width); };
    const double left = inLine(run.clusters.front().x);
    const double right = inLine(run.clusters.back().x + run.clusters.back().width);
    const CGRect rect{left, top, right - left, bottom - top};
    // Compares with the last bar alone, so runs have to come in order for their bars to join.
    if (!bars.empty() && bars.back().color == color && bars.back().rect.minY() == top
        && std::abs(bars.back().rect.maxX() - left) < slack)
        bars.back().rect = bars.back().rect.united(rect);
    else
        bars.push_back({rect, color});
}

std::vector<TextBar> backgroundsOf(const std::vector<GlyphRun>& runs)
{
    std::vector<TextBar> bars;
    for (const GlyphRun& run : runs) {
        if (run.style.background)
            addBar(bars, run, run.line.top(), run.line.bottom(), *run.style.background);
    }
    return bars;
}

std::vector<TextBar> strokesOf(const std::vector<GlyphRun>& runs)
{
    std::vector<TextBar> bars;
    const auto add = [&](const GlyphRun& run, hb_ot_metrics_tag_t offset, hb_ot_metrics_tag_t thickness) {
        const FontFace& face = faceNamed(run.style.font.name);
        const double size = run.style.font.size;
        // Offsets count upwards from the baseline while y goes down. With the baseline at 20, an
        // offset of -0.1 and a size of 12, the top is at 21.2, rounded to 21. Metrics come from
        // the font the style names, so an underline keeps its height across characters from other
        // fonts.
        const double top = std::round(run.line.baseline - face.metric(offset) * size); // whole points are sharp
        addBar(bars, run, top, top + std::max(1.0, std::round(face.metric(thickness) * size)), run.style.color);
    };
    // All underlines come before the lines through text: taken in turns, the two kinds would keep
    // bars of neighbouring runs from joining.
    for (const GlyphRun& run : runs) {
        if (run.style.underlined)
            add(run, HB_OT_METRICS_TAG_UNDERLINE_OFFSET, HB_OT_METRICS_TAG_UNDERLINE_SIZE);
    }
    for (const GlyphRun& run : runs) {
        if (run.style.struckOut)
            add(run, HB_OT_METRICS_TAG_STRIKEOUT_OFFSET, HB_OT_METRICS_TAG_STRIKEOUT_SIZE);
    }
    return bars;
}

TextLayout::TextLayout()
{
    // Empty layouts share one object, so the pointer is never null here.
    static const auto none = std::make_shared<const Glyphs>();
    m_glyphs = none;
}

const std::vector<TextLayout::Line>& TextLayout::lines() const
{
    return m_glyphs->lines;
}

qsizetype TextLayout::end() const
{
    return m_glyphs->end;
}

CGSize TextLayout::size() const
{
    return m_glyphs->size;
}

const TextLayout::Glyphs& TextLayout::glyphs() const
{
    return *m_glyphs;
}

double TextLayout::xOf(qsizetype line, qsizetype offset) const
{
    const auto clusters = m_glyphs->clustersOf(line);
    // Finds the first cluster that ends behind the offset, so an offset inside a cluster gives its
    // front. Offsets behind the line give the back of its last cluster.
    if (m_glyphs->isInTextOrder) {
        const auto found = std::ranges::upper_bound(clusters, offset, {}, [](auto& c) { return c.start + c.length; });
        return found == clusters.end() ? clusters.back().back() : found->front();
    }
    const auto holds = [&](const TextCluster& c) { return c.start <= offset && offset < c.start + c.length; };
    if (const auto found = std::ranges::find_if(clusters, holds); found != clusters.end())
        return found->front();
    // For offsets outside the line, first and last are meant in the order of the text, not from
    // left to right.
    const auto [first, last] = std::ranges::minmax(clusters, {}, &TextCluster::start);
    return offset < first.start ? first.front() : last.back();
}

/// The clusters whose fronts lie on either side of `x`, in a line that runs from left to right.
static std::span<const TextCluster> clustersAround(double x, std::span<const TextCluster> clusters)
{
    const auto from = [&](double place) { return std::ranges::lower_bound(clusters, place, {}, &TextCluster::x); };
    const auto right = from(x);
    // With clusters at 0, 10 and 20, an `x` of 13 gives those at 10 and 20. The second search goes
    // back to the first of several clusters at the same place, as clusters without width cause.
    return {right == clusters.begin() ? right : from(right[-1].x), right == clusters.end() ? right : right + 1};
}

qsizetype TextLayout::offsetAt(CGPoint point) const
{
    const auto& lines = m_glyphs->lines;
    if (lines.empty())
        return m_glyphs->end;
    const auto isAbove = [&](const Line& line) { return line.bottom() <= point.y; };
    // Points above the text belong to the first line, those below it to the last.
    const auto index = std::min(std::ranges::partition_point(lines, isAbove) - lines.begin(), std::ssize(lines) - 1);
    const auto clusters = m_glyphs->clustersOf(index);
    const double x = point.x - lines[index].x;
    const auto distance = [&](const TextCluster& cluster) { return std::abs(cluster.front() - x); };
    const bool isInOrder = m_glyphs->isInTextOrder;
    const auto candidates = isInOrder ? clustersAround(x, clusters) : clusters;
    const TextCluster& nearest = *std::ranges::min_element(candidates, {}, distance);

    // Behind the last character there is a place only where no further line begins.
    const TextCluster& last
        = isInOrder ? clusters.back() : *std::ranges::max_element(clusters, {}, &TextCluster::start);
    const qsizetype end = last.start + last.length;
    const bool endsText = end == m_glyphs->text.text().size() && !isLineBreak(m_glyphs->text.text()[last.start]);
    // If the last cluster goes from 20 to 30, a point at 26 is nearer to its back and gives the
    // end of the text.
    return endsText && std::abs(last.back() - x) < distance(nearest) ? end : nearest.start;
}

TextLayout layoutText(const StyledText& text, CGSize size, qsizetype from, bool firstLineAlways)
{
    return TextSetter(text, size, firstLineAlways).setFrom(from);
}

CGSize measureText(const StyledText& text, double width)
{
    constexpr double any = std::numeric_limits<double>::infinity();
    // Rounds up, but not for a tiny excess: 40.0000001 becomes 40. Taking off half the slack
    // leaves such text fitting when it is laid out in the rounded width.
    const auto whole = [](double value) { return std::ceil(value - slack / 2); };
    const CGSize exact = layoutText(text, {width, any}).size();
    CGSize size{whole(exact.width), whole(exact.height)};
    // In the little more room of a whole point, words of other heights may move up and make lines taller.
    if (size.width > width && text.runs().size() > 1)
        size.height = std::max(size.height, whole(layoutText(text, {size.width, any}).size().height));
    return size;
}

CGSize measureText(const QString& text, const Font& font, double width)
{
    return measureText(StyledText(text, {.font = font}), width);
}

double lineWidth(const QString& text, const Font& font)
{
    std::vector<TextCluster> clusters;
    std::vector<TextGlyph> glyphs;
    shapeText(StyledText(text, {.font = font}), 0, text.size(), TextDirection::natural, clusters, glyphs);
    double x = 0;
    // Unlike the width of a layout, this sum includes blanks at the end. Tabs follow the default
    // paragraph style.
    for (const TextCluster& cluster : clusters)
        x += text[cluster.start] == u'\t' ? tabWidth(x, {}) : cluster.width;
    return x;
}

StyledText truncated(const StyledText& text, double width)
{
    constexpr double any = std::numeric_limits<double>::infinity();
    const auto fits = [&](const TextLayout& line) { return line.size().width <= width + slack; };
    // A height of 0 leaves room for just the line that is set regardless, and without a limit on
    // the width it ends at a line break or the end of the text.
    const TextLayout first = layoutText(text, {any, 0}, 0, true);
    if (first.lines().empty() || (first.end() == text.text().size() && fits(first)))
        return text;

    std::vector<qsizetype> ends; // behind each character, but for blanks
    for (const TextCluster& cluster : first.glyphs().clusters) {
        if (!isBlank(text.text()[cluster.start]))
            ends.push_back(cluster.start + cluster.length);
    }
    // Clusters may stand in visual order, while the search needs growing lengths. The 0 stands for
    // the ellipsis alone.
    std::ranges::sort(ends);
    ends.insert(ends.begin(), 0);
    const auto cutAt = [&](qsizetype end) {
        StyledText line = text;
        line.truncate(end);
        // The ellipsis takes the style of the last part that is left.
        line.append({QStringLiteral("…"), line.runs().back().style, line.paragraphs().back().style});
        return line;
    };
    // Looks for the first cut that is too wide, taking widths to grow with length. If "abcd" and
    // the ellipsis have 10 for each character and the width is 35, cuts at 0, 1 and 2 fit and the
    // one at 3 needs 40, so "ab…" remains. If not even the ellipsis fits, the result is empty.
    const auto tooLong = std::ranges::partition_point(ends, [&](qsizetype end) {
        return fits(layoutText(cutAt(end), {any, any}));
    });
    return tooLong == ends.begin() ? StyledText() : cutAt(tooLong[-1]);
}

}
