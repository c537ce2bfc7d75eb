/*
 * Paints coloured grounds behind the glyphs and works out where spans lie on screen. Washes go
 * first and colour whole lines across the rectangle; spans follow on top and colour just the boxes
 * of their characters. Both start from the text that the rectangle meets and leave out what is
 * folded. The free functions below keep the spans and their colours in the view's aid, which is
 * made on first need, and ask for a redraw when something has changed.
 */
#include "BrovikText/Annotations/AnnotationLayoutManager.h"

using namespace Platform;
using BrovikKit::Text::Spans;

namespace {

// The four strips lie inside the rectangle, so a border does not make a box larger.
void fillBorder(CGContext& context, const CGRect& rect)
{
    context.fill(CGRect(rect.minX(), rect.minY(), rect.width(), 1));
    context.fill(CGRect(rect.minX(), rect.maxY() - 1, rect.width(), 1));
    context.fill(CGRect(rect.minX(), rect.minY(), 1, rect.height()));
    context.fill(CGRect(rect.maxX() - 1, rect.minY(), 1, rect.height()));
}

}

void BrovikTextAnnotationLayoutManager::drawBehind(CGContext& context, const CGRect& rect)
{
    drawWashes(context, rect);
    drawSpans(context, rect);
}

void BrovikTextAnnotationLayoutManager::drawWashes(CGContext& context, const CGRect& rect) const
{
    if (washes.empty() || rect.isEmpty())
        return;
    LayoutManager& layout = view().layoutManager();
    const TextStorage& text = view().storage();
    const std::vector<LineFragment> lines = layout.fragments(rect);
    // Widened to whole paragraphs: a wash on characters that have scrolled out of sight must still
    // colour the lines of its paragraph that are in sight.
    const TextRange drawn = text.paragraphRange(layout.rangeIn(rect));
    for (const Wash& wash : washes) {
        const TextRange part = wash.range.intersected(drawn);
        if (part.isEmpty())
            continue;
        // A wash over a single character thus colours all lines its paragraph wraps into.
        const TextRange paragraphs = text.paragraphRange(part);
        context.setFill(wash.color);
        for (const LineFragment& line : lines) {
            const TextRange washed = line.range.intersected(paragraphs);
            // A line whose washed text is wholly folded gets no colour from this wash.
            if (!washed.isEmpty() && !layout.visibleRanges(washed).empty())
                context.fill(CGRect(rect.minX(), line.rect.minY(), rect.width(), line.rect.height()));
        }
    }
}

void BrovikTextAnnotationLayoutManager::drawSpans(CGContext& context, const CGRect& rect) const
{
    if (!spanColor || spans.ranges().empty())
        return;
    LayoutManager& layout = view().layoutManager();
    const std::vector<CGRect> boxes = BrovikKit::Text::spanRects(layout, spans, layout.rangeIn(rect));
    context.save();
    context.setFill(spanColor->in(view().palette()));
    for (const CGRect& box : boxes)
        context.fill(box);
    // Borders wait until all boxes are filled, or the fill of a neighbour could cover them.
    if (spanBorder) {
        context.setAntialias(false);
        context.setFill(spanBorder->in(view().palette()));
        for (const CGRect& box : boxes)
            fillBorder(context, box);
    }
    context.restore();
}

std::vector<CGRect> BrovikKit::Text::spanRects(LayoutManager& layout, const Spans& spans, TextRange range)
{
    std::vector<CGRect> rects;
    for (const TextRange& visible : layout.visibleRanges(range)) { // a fold may hide a million spans
        // Only the spans that meet this visible stretch are visited. One that reaches across a
        // fold turns up on both sides of it, each time cut to the part that shows.
        const auto [first, end] = spans.indices(visible);
        for (qsizetype index = first; index < end; ++index) {
            std::ranges::remove_copy_if(
                layout.boxes(spans.ranges()[index].intersected(visible)), std::back_inserter(rects), &CGRect::isEmpty);
        }
    }
    return rects;
}

namespace BrovikKit::Native::TextView {

BrovikTextAnnotationLayoutManager& annotationLayoutManager(Platform::TextView& view)
{
    return view.requireAid<BrovikTextAnnotationLayoutManager>();
}

void setSpanWashes(Platform::TextView& view, Spans spans, const std::optional<Platform::Color>& color,
    const std::optional<Platform::Color>& border)
{
    // Spans without a colour are dropped here, so that spanWashes does not report spans that are
    // not painted.
    if (!color)
        spans = {};
    // A view that has no aid needs none just to hold an empty list.
    if (spans.ranges().empty() && !view.aid<BrovikTextAnnotationLayoutManager>())
        return;
    BrovikTextAnnotationLayoutManager& manager = annotationLayoutManager(view);
    // Setting the same values again costs no redraw.
    if (manager.spans == spans && manager.spanColor == color && manager.spanBorder == border)
        return;
    manager.spans = std::move(spans);
    manager.spanColor = color;
    manager.spanBorder = border;
    view.redraw();
}

const Spans& spanWashes(const Platform::TextView& view)
{
    // Static, because a reference to it is handed out.
    static const Spans none;
    const auto* const manager = view.aid<BrovikTextAnnotationLayoutManager>();
    return manager ? manager->spans : none;
}

std::vector<CGRect> visibleSpanRects(Platform::TextView& view)
{
    // The layout must be up to date before its boxes are asked for.
    view.layoutVisibleText();
    return Text::spanRects(view.layoutManager(), spanWashes(view), view.layoutManager().rangeIn(view.visibleRect()));
}

}
