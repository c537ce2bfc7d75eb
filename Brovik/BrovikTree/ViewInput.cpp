/*
 * Turns keys, presses, drags and wheel turns into selecting, toggling, checking and scrolling, and
 * tells the host through callbacks. A key runs from event to handleKey, where the host's onKey
 * comes first, and on to handleSpecialKey; a press goes either to the scroller or to a row. Both
 * paths change the same selection and position. A drag of the knob lives in m_scrollerDrag from
 * the press to the release.
 */
#include "BrovikTree/View.h"

#include <QKeyEvent>

namespace BrovikKit::Tree {

namespace {
constexpr double rowsPerNotch = 3;
constexpr double pageJump = 0.9; // of the height
constexpr double reach = 4; // how far beside a chevron or behind a check box a press still counts
}

int View::page() const
{
    // One row less than fits, so that a row stays in sight: a height of 200 with rows of 24 holds
    // 8, and a page is 7. At least 1, or the page keys would stand still in a low view.
    return std::max(int(height() / m_rowHeight) - 1, 1);
}

void View::select(int index)
{
    setSelectedRow(index);
    if (onSelect)
        onSelect(index);
}

void View::toggle(int index, const Row& row)
{
    if (onToggle)
        onToggle(index);
    if (onToggleDirection && row.isExpandable)
        onToggleDirection(index, !row.isExpanded);
}

// Without a selection, a move down starts before the first row and a move up behind the last: in 5
// rows they pick row 0 and row 4. The sum is taken in 64 bits, since a selection plus m_rowCount
// may not fit an int.
void View::moveSelection(int rows)
{
    if (m_rowCount == 0)
        return;
    // A selection may have been left behind the last row.
    const qint64 start = std::clamp(m_selectedRow.value_or(rows > 0 ? -1 : m_rowCount), -1, m_rowCount);
    const int index = int(std::clamp<qint64>(start + rows, 0, m_rowCount - 1));
    setSelectedRow(index);
    reveal(index);
    if (onSelect)
        onSelect(index);
}

// Keys

/// Keys are taken here, since Qt would keep Tab from `keyPressEvent`.
bool View::event(QEvent* event)
{
    if (event->type() == QEvent::KeyPress && isEnabled()) {
        const auto& key = static_cast<const QKeyEvent&>(*event);
        if (!Platform::isModifierKey(key) && handleKey(Key::from(*Platform::KeyPress::from(key)))) {
            event->accept();
            return true;
        }
    }
    if (event->type() == QEvent::FocusIn) { // readers are led to the selected row again
        m_focusedElement.clear();
        redraw();
    }
    return InteractiveView::event(event);
}

bool View::handleKey(const Key& key)
{
    if (onKey && onKey(key))
        return true;
    if (key.characters == u' ' && !key.modifiers && m_selectedRow && row(*m_selectedRow).value_or(Row()).check) {
        if (onCheck)
            onCheck(*m_selectedRow);
        return true;
    }
    return key.special && handleSpecialKey(key);
}

bool View::handleSpecialKey(const Key& key)
{
    using enum Key::Special;
    const int step = key.modifiers.testFlag(Key::command) ? m_rowCount : 1;
    const std::pair<Key::Special, int> moves[]{
        {up, -step}, {down, step}, {home, -m_rowCount}, {end, m_rowCount}, {pageUp, -page()}, {pageDown, page()}};
    for (const auto& [special, rows] : moves) {
        if (key.special == special) {
            moveSelectionByKey(rows);
            return true;
        }
    }
    if (key.special != left && key.special != right)
        return false;
    // The key counts as handled even if the row is already that way or cannot open.
    setSelectedOpen(key.special == right);
    return true;
}

void View::moveSelectionByKey(int rows)
{
    moveSelection(rows);
    if (announcesKeySelection && m_selectedRow)
        announce(Change::chosen, *m_selectedRow);
}

void View::setSelectedOpen(bool open)
{
    const std::optional<Row> selected = m_selectedRow ? row(*m_selectedRow) : std::nullopt;
    if (selected && selected->isExpandable && selected->isExpanded != open)
        toggle(*m_selectedRow, *selected);
}

// The pointer

void View::pointerPressed(CGPoint point)
{
    setFocus(Qt::MouseFocusReason);
    if (const std::optional<CGRect> knob = scrollerKnob(); knob && point.x >= width() - scrollerWidth)
        return pressScroller(point.y, *knob);
    const std::optional<int> index = rowIndex(point.y);
    if (const std::optional<Row> pressed = index ? row(*index) : std::nullopt)
        pressRow(*index, *pressed, point.x);
}

void View::pressScroller(double y, const CGRect& knob)
{
    if (knob.minY() <= y && y < knob.maxY())
        restyle(m_scrollerDrag, std::optional(y - knob.minY()));
    else
        scroll((y < knob.minY() ? -pageJump : pageJump) * height());
}

void View::pressRow(int index, const Row& row, double x)
{
    const Columns at = columns(row);
    const auto isWithin = [x](double left, double right) { return left <= x && x <= right; };
    const double chevronEnd = at.chevron + m_indentWidth;
    const bool checks = row.check && isWithin(chevronEnd, at.check + iconWidth() + reach);
    const bool isOnChevron = row.isExpandable && isWithin(at.chevron - reach, chevronEnd + reach);
    // The zones overlap just past the chevron, and there the check box wins; a double click on it
    // does not toggle either.
    if (!checks && (isOnChevron || pointerEvent().clicks == 2))
        toggle(index, row);
    select(index);
    if (checks && onCheck)
        onCheck(index);
}

void View::pointerDragged(CGPoint point)
{
    const std::optional<CGRect> knob = scrollerKnob();
    // A knob as tall as the view leaves no travel, and the division below would be by zero.
    if (!m_scrollerDrag || !knob || knob->height() >= height())
        return;
    // The grabbed spot stays under the pointer: with a height of 200, a knob of 50 grabbed at 10
    // and the pointer at 85, this is 75 / 150, half of maxPosition.
    setPosition(maxPosition() * (point.y - *m_scrollerDrag) / (height() - knob->height()));
    tellPosition();
}

void View::pointerReleased(CGPoint)
{
    m_scrollerDrag.reset();
    redraw();
}

// Scrolling

void View::scrollBy(double, double)
{
    scroll(-scrollEvent().delta.height * (scrollEvent().isPrecise ? 1 : rowsPerNotch * m_rowHeight));
}

void View::scroll(double distance)
{
    const double before = m_position;
    setPosition(before + distance);
    if (m_position != before)
        tellPosition();
}

void View::scrollToRow(int row, bool centred)
{
    // The outer max comes last so that an empty tree gives row 0 and not -1.
    const double top = std::max(std::min(row, m_rowCount - 1), 0) * m_rowHeight;
    setPosition(centred ? top - (height() - m_rowHeight) / 2 : top);
    tellPosition();
}

void View::reveal(int row)
{
    const double top = row * m_rowHeight;
    // A row above the view goes to its top, one below to its bottom, and one in full sight moves
    // nothing. At position 40, height 100 and rows of 20, row 8 gives 160 + 20 - 100 = 80.
    setPosition(top < m_position ? top : std::max(m_position, top + m_rowHeight - height()));
    tellPosition();
}

void View::tellPosition()
{
    if (onPositionChange)
        onPositionChange(m_position);
}

}
