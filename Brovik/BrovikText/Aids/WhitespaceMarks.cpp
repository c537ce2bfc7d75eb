/*
 * Marks whitespace and unseen characters on top of a text view. When the aid draws, it asks the
 * layout for the lines in the dirty rectangle, cuts very long ones down to what is near the view,
 * and scans the unfolded parts for characters to mark. The scan works on plain text and yields
 * offsets; these are measured into boxes, and only then are the glyphs drawn, so scanning and
 * drawing each work without a view. The settings live in the aid itself, so a view without the aid
 * has its markers off.
 */
#include "BrovikText/Aids/WhitespaceMarks.h"

namespace BrovikKit::Text {

using Platform::TextRange;

namespace {

/// How far the barbs of an arrow reach back, and to either side.
constexpr double barb = 3;
// The return arrow starts 2 to the right of its box's left edge and is 6 wide, so it ends at 8 and
// keeps 2 clear of the text.
constexpr double returnArrowRoom = 10;

void addLine(CGPath& path, std::initializer_list<CGPoint> points)
{
    // The list must hold at least one point, since the first is read without a check.
    path.moveTo(*points.begin());
    for (const CGPoint point : std::span(points).subspan(1))
        path.lineTo(point);
}

// The inset shrinks with the box: a tab 20 wide gets 2 at either end, one 4 wide gets 1. Below a
// width of 8 the barbs are left out, as they would fill the box, and a box without width gets
// nothing at all.
void addTabArrow(CGPath& path, const CGRect& box)
{
    constexpr double narrowestWithHead = 8;
    const double inset = std::min(box.width() / 4, 2.0);
    const CGPoint tip{box.maxX() - inset, box.midY()};
    if (box.width() > 0)
        addLine(path, {{box.minX() + inset, tip.y}, tip});
    if (box.width() >= narrowestWithHead) {
        addLine(path, {tip + CGPoint{-barb, -barb}, tip});
        addLine(path, {tip + CGPoint{-barb, barb}, tip});
    }
}

// Uses only the left edge and the middle of the box, so a line end without any width still gets a
// whole arrow. The stroke comes down on the right and runs left to the tip.
void addReturnArrow(CGPath& path, const CGRect& box)
{
    const CGPoint tip{box.minX() + 2, box.midY() + 2};
    addLine(path, {tip + CGPoint{6, -5}, tip + CGPoint{6, 0}, tip});
    addLine(path, {tip + CGPoint{barb, -barb}, tip, tip + CGPoint{barb, barb}});
}

class BrovikWhitespaceMarkerView final : public Platform::TextAid {
public:
    using TextAid::TextAid;

    WhitespaceMarkers markers = WhitespaceMarkers::none;
    Color color = CGColor::black();

    void draw(CGContext& context, const CGRect& rect) override
    {
        Platform::LayoutManager& layout = view().layoutManager();
        WhitespaceMarks::Boxes boxes;
        for (const Platform::LineFragment& line : layout.fragments(rect)) {
            for (const TextRange part : layout.visibleRanges(partInSight(line)))
                collectMarks(part, line.isRightToLeft, boxes);
        }
        WhitespaceMarks::draw(boxes, color.in(view().palette()), context);
    }

private:
    /// Of a very long line only what lies around the view is looked at.
    TextRange partInSight(const Platform::LineFragment& line) const
    {
        constexpr qsizetype margin = 200; // for stretches that run the other way
        // Lines shorter than 400 units are taken whole, which spares the two lookups below.
        if (line.range.length < 2 * margin)
            return line.range;
        const auto offsetAt = [&](double x) { return view().layoutManager().offsetAt({x, line.rect.minY()}); };
        const auto shown
            = TextRange::between(offsetAt(view().visibleRect().minX()), offsetAt(view().visibleRect().maxX()));
        // If units 5000 to 5100 are in sight, 4800 to 5300 are looked at; the intersection keeps
        // the widened range from running over the ends of the line.
        return line.range.intersected({shown.start - margin, shown.length + 2 * margin});
    }

    void collectMarks(TextRange range, bool isRightToLeft, WhitespaceMarks::Boxes& boxes) const
    {
        const qsizetype start = std::max<qsizetype>(range.start - 1, 0); // a CR may stand before it
        const QString text = view().storage().text(TextRange::between(start, range.end()));
        // The scan counts from the start of the copied text, so the range is rebased: it begins at
        // 1 when a unit was taken in before it, and at 0 at the start of the document.
        const auto marks = WhitespaceMarks::scan(text, {range.start - start, range.length}, markers);
        const auto measure = [&](const std::vector<qsizetype>& locations, std::vector<CGRect>& into) {
            for (const qsizetype location : locations)
                std::ranges::copy(view().layoutManager().boxes({start + location, 1}), std::back_inserter(into));
        };
        measure(marks.spaces, boxes.spaces);
        measure(marks.tabs, boxes.tabs);
        measure(marks.lineEnds, boxes.lineEnds);
        // The boxes of earlier lines are in the same list; the last one belongs to the line end
        // just measured.
        if (isRightToLeft && !marks.lineEnds.empty()) // the text lies to the right of its end
            boxes.lineEnds.back().origin.x -= returnArrowRoom;
        measure(marks.hidden, boxes.hidden);
    }
};

}

bool WhitespaceMarks::isHidden(char16_t unit)
{
    // Tab, LF and CR are left out, as the scan treats them on their own. U+0085 lies within 0x7F
    // to 0x9F, so it counts as hidden and not as a line end.
    static constexpr std::pair<char16_t, char16_t> ranges[]{{0x00, 0x08}, {0x0B, 0x0C}, {0x0E, 0x1F}, {0x7F, 0x9F},
        {0xAD, 0xAD}, {0x200B, 0x200F}, {0x202A, 0x202E}, {0x2060, 0x2060}, {0x2066, 0x2069}, {0xFEFF, 0xFEFF}};
    return std::ranges::any_of(ranges, [unit](auto range) { return range.first <= unit && unit <= range.second; });
}

// For the text "a, tab, space, CR, LF" with all markers, the tab is at 1, the space at 2 and the
// line end at 3, while the LF at 4 is passed over. Tabs are tested first because they are marked
// under each setting but none; the other kinds need all.
WhitespaceMarks WhitespaceMarks::scan(QStringView text, TextRange range, WhitespaceMarkers markers)
{
    WhitespaceMarks marks;
    range = range.clamped(text.size());
    for (qsizetype i = range.start; i < range.end() && markers != WhitespaceMarkers::none; ++i) {
        const char16_t unit = text[i].unicode();
        const bool endsPair = unit == u'\n' && i > 0 && text[i - 1] == u'\r';
        if (unit == u'\t')
            marks.tabs.push_back(i);
        else if (markers != WhitespaceMarkers::all || endsPair)
            continue;
        else if (unit == u' ' || unit == QChar::Nbsp)
            marks.spaces.push_back(i);
        else if (isHidden(unit))
            marks.hidden.push_back(i);
        else if (Platform::isParagraphBreak(unit))
            marks.lineEnds.push_back(i);
    }
    return marks;
}

void WhitespaceMarks::draw(const Boxes& boxes, const CGColor& color, CGContext& context)
{
    context.save();
    context.setAntialias(false);
    context.setFill(color);
    context.setStroke(color);
    context.setLine({.width = 1});
    for (const CGRect& box : boxes.spaces)
        context.fill(CGRect::around(box.center(), {dotSize, dotSize}));
    const auto strokeEach = [&](const std::vector<CGRect>& boxes, auto add) {
        for (const CGRect& box : boxes) {
            CGPath path;
            add(path, box);
            context.stroke(path);
        }
    };
    strokeEach(boxes.tabs, addTabArrow);
    strokeEach(boxes.lineEnds, addReturnArrow);
    // The size is fixed at 3 by 8, as many of these characters have no width of their own.
    for (const CGRect& box : boxes.hidden)
        context.stroke(CGRect{box.minX() - 1, box.midY() - 4, 3, 8});
    context.restore();
}

}

namespace BrovikKit::Native::TextView {

using Text::BrovikWhitespaceMarkerView;

Text::WhitespaceMarkers whitespaceMarkers(const Platform::TextView& view)
{
    const auto* const marks = view.aid<BrovikWhitespaceMarkerView>();
    return marks ? marks->markers : Text::WhitespaceMarkers::none;
}

void setWhitespaceMarkers(Platform::TextView& view, Text::WhitespaceMarkers markers, const Color& color)
{
    if (markers == Text::WhitespaceMarkers::none)
        return view.removeAid(view.aid<BrovikWhitespaceMarkerView>());
    auto& marks = view.requireAid<BrovikWhitespaceMarkerView>();
    marks.markers = markers;
    marks.color = color;
    view.redraw();
}

}
