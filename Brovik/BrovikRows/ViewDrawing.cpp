/*
 * Paints the rows in sight from the cache, which `paintEvent` fills before anything is drawn; the
 * methods below only look rows up there, and leave out one that they don't find. The background
 * comes first, then each row's selection, guides and text, then the caret, and the scroller on
 * top. `drawnRect` gives every layer of a row the same pixel edges, while `textLeft` gives the x
 * from which the boxes and offsets of a line are measured.
 */
#include "BrovikRows/View.h"

#include "BrovikEditorModel/IndentGuides.h"
#include "Views/WidgetDrawing.h"

namespace BrovikKit::Rows {

namespace Guides = Text::IndentGuides;

namespace {

constexpr double labelMargin = 8; // to the right edge of the gutter
constexpr qsizetype blankRowReach = 64; // how far a blank row looks for its neighbours
constexpr double knobRadius = 4;
constexpr double knobAlpha = 0.32, heldKnobAlpha = 0.55, markAlpha = 0.45;
// From the right edge of the view, and the height of the mark.
constexpr CGRect plainMark{-10, 0, 8, 2};
// Covers a plain mark at the same height: x runs from -12 to 0 against -10 to -2, y from -1 to 2
// against 0 to 2.
constexpr CGRect emphasizedMark{-12, -1, 12, 3};

}

void View::paintEvent(QPaintEvent* event)
{
    ensureRowsCached(visibleRows());
    Platform::drawOnWidget(*this, *event, [this](CGContext& context) { drawContent(context); });
}

/// Right of the gutter, and on whole pixels: else seams would show between rows.
CGRect View::drawnRect(qsizetype row) const
{
    // The bottom is the next row's rounded top, not this top plus a rounded height. So heights may
    // differ by a pixel, but neighbours always meet.
    const double top = onPixel(rowTop(row));
    return {gutterWidth(), top, std::max(width() - gutterWidth(), 0.0), onPixel(rowTop(row + 1)) - top};
}

void View::drawContent(CGContext& context)
{
    const CGRect dirty = context.clipBox();
    context.setFill(m_canvasColor.in(palette()));
    context.fill(dirty);

    const Range rows = visibleRows();
    for (qsizetype index = rows.start; index < rows.end(); ++index) {
        const CachedRow* const row = cached(index);
        if (!row || drawnRect(index).minY() >= dirty.maxY() || drawnRect(index).maxY() <= dirty.minY())
            continue;
        drawSelection(context, index, *row);
        drawIndentGuides(context, index);
        drawText(context, index, *row);
    }
    drawCaret(context);

    if (const auto knob = scrollerKnob()) {
        drawScrollerMarks(context);
        context.setFill(Colors::label().in(palette()).withAlpha(m_press.knobGrip ? heldKnobAlpha : knobAlpha));
        context.fill(CGPath::roundedRect(*knob, knobRadius));
    }
}

void View::drawSelection(CGContext& context, qsizetype index, const CachedRow& row) const
{
    if (!m_selection || index < m_selection->lower.row || index > m_selection->upper.row)
        return;
    std::vector<CGRect> boxes = row.line.boxes(m_selection->columnsIn(index, row.row.text.size()), m_rowHeight);
    if (index < m_selection->upper.row) { // the line break shows as one more cell
        if (boxes.empty() || boxes.back().maxX() < row.line.width() - 0.5)
            boxes.emplace_back(row.line.width(), 0, 0, m_rowHeight);
        boxes.back().size.width += m_characterWidth;
    }
    fillSelected(context, index, boxes);
}

/// `boxes` are those of the row's line.
void View::fillSelected(CGContext& context, qsizetype index, const std::vector<CGRect>& boxes) const
{
    const CGRect rect = drawnRect(index);
    context.setFill(m_selectionColor.in(palette()));
    for (const CGRect& box : boxes) {
        const CGRect placed{textLeft() + box.minX(), rect.minY(), box.width(), rect.height()};
        if (const CGRect shown = placed.intersected(context.clipBox()); !shown.isEmpty())
            context.fill(shown);
    }
}

// Both searches begin at the row itself, so a row with text gets its own width. A blank one gets
// the smaller of its neighbours' widths: 4 between 8 and 4. A side that reaches an uncached row or
// the limit first counts as 0.
qsizetype View::indentLevel(qsizetype row, int tabWidth) const
{
    const auto nearest = [&](int step) -> qsizetype {
        for (qsizetype distance = 0; distance <= blankRowReach; ++distance) {
            const CachedRow* const other = cached(row + step * distance);
            if (!other)
                break;
            if (const auto width = Guides::indentWidth(other->row.text, tabWidth))
                return *width;
        }
        return 0;
    };
    return std::min(nearest(-1), nearest(1));
}

void View::drawIndentGuides(CGContext& context, qsizetype index) const
{
    const int unit = m_indentGuideUnit.value_or(0);
    // Whole units only: 10 columns with a unit of 4 give 2 levels. Without a positive unit nothing
    // is divided.
    const qsizetype levels = unit > 0 ? indentLevel(index, unit) / unit : 0;
    if (levels == 0)
        return;
    const CGRect rect = drawnRect(index);
    context.save();
    context.clip({rect.origin, {std::max(rect.width() - scrollerWidth, 0.0), rect.height()}});
    Guides::draw(levels, {unit, textLeft(), m_characterWidth, devicePixelRatioF(), isDarkAppearance()}, context,
        rect.minY(), rect.maxY());
    context.restore();
}

void View::drawText(CGContext& context, qsizetype index, const CachedRow& row) const
{
    const CGRect rect = drawnRect(index);
    const double baseline = rect.minY() + onPixel(m_ascent + 1);
    const Line line = displayedLine(index, row);
    context.save();
    context.clip(rect);
    // `selectedRange` counts in the displayed text, so the boxes must come from `line`, not from
    // `row.line`, which lacks the marked text.
    if (m_composition && m_composition->row == index) // the clause that is being converted
        fillSelected(context, index, line.boxes(selectedRange(), m_rowHeight));
    line.draw(context, {textLeft(), baseline});
    // Before the label, which lies left of the row's clip and would be cut away.
    context.restore();
    if (row.gutter)
        row.gutter->draw(context, {gutterWidth() - labelMargin - row.gutter->width(), baseline});
}

void View::drawCaret(CGContext& context)
{
    const bool shows = m_isEditable && !m_selection && m_caret && visibleRows().contains(m_caret->row);
    const CachedRow* const row = shows ? cached(m_caret->row) : nullptr;
    if (!row)
        return;
    const bool isComposing = m_composition && m_composition->row == m_caret->row;
    // The caret's column doesn't count the marked text, so while composing the place comes from
    // `selectedRange`.
    const double x = displayedLine(m_caret->row, *row).x(isComposing ? selectedRange().start : m_caret->column);
    context.setFill(m_textColor.in(palette()));
    context.fill({textLeft() + x, drawnRect(m_caret->row).minY() + 1, caretWidth, m_rowHeight - 2});
}

// Needs at least one row, for it divides by their number. Row 50 of 200 in a view 400 high lands
// at 100; a mark past the end goes to the last row.
void View::drawScrollerMarks(CGContext& context) const
{
    const auto heightOf = [this](const Mark& mark) {
        return int(double(std::clamp<qsizetype>(mark.row, 0, m_rowCount - 1)) / double(m_rowCount) * height());
    };
    // One plain mark for each height: the fill is translucent, and several in one place would add
    // up to a darker one.
    std::vector<bool> isTaken(height() + 1);
    context.setFill(Colors::label().in(palette()).withAlpha(markAlpha));
    for (const Mark& mark : m_marks) {
        if (const int y = heightOf(mark); !mark.emphasized && !isTaken[y]) {
            isTaken[y] = true;
            context.fill(plainMark.offset(width(), y));
        }
    }
    // In a second pass, so that no plain mark covers an emphasized one.
    context.setFill(Colors::controlAccent().in(palette()));
    for (const Mark& mark : m_marks) {
        if (mark.emphasized)
            context.fill(emphasizedMark.offset(width(), heightOf(mark)));
    }
}

}
