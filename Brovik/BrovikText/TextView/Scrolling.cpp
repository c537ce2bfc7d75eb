/*
 * Scrolls a text view whose heights can change as it is laid out: the code scrolls, lays out what
 * has come into view, measures again, and repeats until the target holds still or the passes run
 * out. `fractionalLine` and `scrollToLine` mirror each other, one turning a height into a line
 * index plus a fraction of its paragraph, the other turning it back. `keepingTopLine` works from a
 * character offset instead, which it carries through edits. Nothing is kept here between calls;
 * the view and its layout manager hold all state.
 */
#include "BrovikText/TextView/Scrolling.h"

namespace BrovikKit::Native::TextView {

using Platform::LayoutManager;

namespace {

/// Of measuring, scrolling, laying out what has come into view, and measuring again.
constexpr int mostPasses = 8;
constexpr double marginAbove = 8;
constexpr double marginBeside = 24;

/// The heights of the paragraph that holds `offset`. A hidden one has none.
CGRect paragraphBand(LayoutManager& layout, qsizetype offset)
{
    const auto line = layout.fragmentAt(offset);
    if (!line)
        return layout.caretRect(offset);
    // A fragment that covers its whole paragraph is the band already; only wrapped text needs the
    // two further lookups.
    if (line->range == line->paragraphs)
        return line->rect;
    const CGRect first = layout.fragmentAt(line->paragraphs.start).value_or(*line).rect;
    return first.united(layout.fragmentAt(line->paragraphs.end() - 1).value_or(*line).rect);
}

void scrollToY(Platform::TextView& view, double y)
{
    view.setScrollOffset({view.scrollOffset().x, y});
    view.layoutVisibleText();
}

}

void scrollRectIntoView(Platform::TextView& view, bool centred, const CGRect& rect)
{
    const CGRect shown = view.visibleRect();
    // The smallest move that shows the rectangle. With 100 to 300 shown, one at 350 to 370 gives
    // 170, one at 40 to 60 gives 40, and one already in view leaves 100.
    double y = std::min(std::max(shown.minY(), rect.maxY() - shown.height()), rect.minY());
    // Comes before centring, which would push the top of a tall rectangle out of view.
    if (shown.height() < rect.height())
        y = rect.minY() - marginAbove;
    else if (centred)
        y = rect.midY() - shown.height() / 2;
    // Only the left edge decides, so a wide rectangle that runs out on the right causes no
    // sideways scrolling.
    const bool isBeside = rect.minX() < shown.minX() || rect.minX() > shown.maxX() - marginBeside;
    view.setScrollOffset({std::floor(isBeside ? rect.minX() - marginBeside : shown.minX()), std::floor(y)});
}

void scrollRangeToVisible(Platform::TextView& view, Platform::TextRange range, bool centred)
{
    for (int pass = 0; pass < mostPasses; ++pass) {
        const CGRect rect = view.layoutManager().box(range);
        scrollRectIntoView(view, centred, rect);
        view.layoutVisibleText();
        // Layout may have changed heights above the range and so moved it; then the scroll just
        // made was aimed at an outdated place.
        if (std::abs(view.layoutManager().box(range).minY() - rect.minY()) < 1)
            break;
    }
}

double fractionalLine(const Platform::TextView& view, const Text::LineNumbers& lines, double y)
{
    // Negated so that a NaN also ends here.
    if (!(y > view.inset().height))
        return 0;
    LayoutManager& layout = view.layoutManager();
    const auto line = layout.fragmentAt(layout.offsetAt({0, y}));
    if (!line || y >= line->rect.maxY())
        return double(lines.count());
    const CGRect band = paragraphBand(layout, line->range.start);
    y += layout.fragmentAt(line->range.start).value_or(*line).rect.minY()
        - line->rect.minY(); // measuring may have moved it
    // In the third paragraph, with a band from 40 to 80, a y of 50 gives 2 + 10 / 40 = 2.25.
    return double(lines.line(line->paragraphs.start) - 1) + std::max(y - band.minY(), 0.0) / band.height();
}

VisibleLines visibleLines(const Platform::TextView& view, const Text::LineNumbers& lines)
{
    // The result is dropped: the call is there to have the visible text laid out before either end
    // is measured.
    view.layoutManager().fragments(view.visibleRect());
    const double first = fractionalLine(view, lines, view.visibleRect().minY());
    return {first, std::max(fractionalLine(view, lines, view.visibleRect().maxY()) - first, 0.0)};
}

void scrollToLine(Platform::TextView& view, const Text::LineNumbers& lines, double line)
{
    if (!(line > 0))
        return scrollToY(view, 0);
    // With 10 lines, 12.5 gives index 9, and the fraction of 3.5 is cut to 1 below, which is the
    // bottom of the last line.
    const double index = std::min(std::floor(line), double(lines.count() - 1));
    const qsizetype start = lines.starts()[std::size_t(index)];
    for (int pass = 0; pass < mostPasses; ++pass) {
        const CGRect band = paragraphBand(view.layoutManager(), start);
        const double target = band.minY() + band.height() * std::min(line - index, 1.0);
        // Near the end of the document the view stops short of the target. Comparing with the
        // target itself would then never succeed and would use up every pass.
        const double reachable = std::min(target, view.documentSize().height - view.height());
        scrollToY(view, target);
        const bool hasLanded = std::abs(view.scrollOffset().y - reachable) <= 0.5;
        if (hasLanded && std::abs(paragraphBand(view.layoutManager(), start).minY() - band.minY()) <= 0.5)
            break;
    }
}

void keepingTopLine(Platform::TextView& view, const std::function<void()>& change)
{
    LayoutManager& layout = view.layoutManager();
    const auto lines = layout.fragments(CGRect{view.scrollOffset(), {0, 1}});
    if (view.storage().length() == 0 || view.scrollOffset().y <= view.inset().height || lines.empty())
        return change();

    const CGRect top = lines.front().rect;
    // A share of the fragment rather than a distance, so it survives a change of height: 5 points
    // into a height of 20 become 10 points into one of 40.
    const double fraction = (view.scrollOffset().y - top.minY()) / top.height();
    qsizetype anchor = lines.front().range.start;
    // Must live until `change` has run. Five characters inserted at 10 move an anchor of 40 to 45;
    // an edit that reaches past the anchor leaves it where it is.
    const auto carrying = view.storage().observeDidProcess([&](const Platform::TextEdit& edit) {
        if (edit.oldRange().end() <= anchor)
            anchor += edit.changeInLength;
    });
    change();

    constexpr int passes = 2; // the second for what the first has laid out
    for (int pass = 0; pass < passes && view.storage().length() > 0; ++pass) {
        // The change may have shortened the text to less than the anchor.
        const qsizetype offset = std::min(anchor, view.storage().length() - 1);
        const auto line = layout.fragmentAt(offset);
        scrollToY(view, line ? line->rect.minY() + fraction * line->rect.height() : layout.caretRect(offset).minY());
    }
}

}
