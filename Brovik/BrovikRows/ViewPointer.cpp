/*
 * Turns wheel, press, drag and release into scrolling, selections and activations. pointerPressed
 * starts m_press, which tells the drag and the release whether the gesture belongs to the scroller
 * or to the text; the release clears it. scrollerKnob computes the knob's place, and
 * dragScrollerKnob reverses that sum. The cursor depends on the command key as well, so key events
 * are watched too.
 */
#include "BrovikRows/View.h"

#include "BrovikCore/Input/Pointer.h"

#include <QKeyEvent>

namespace BrovikKit::Rows {

namespace {

constexpr double rowsPerNotch = 3;
constexpr double pagedPart = 0.9; // of the view's height, for a press beside the knob
constexpr double autoscrollRate = 0.5; // of the pointer's distance from the view
constexpr double fastestAutoscroll = 60;
constexpr CGSize leastKnob{8, 28};
constexpr double knobMargin = 2;

}

void View::scrollBy(double, double)
{
    // Precise deltas keep their size, others count notches: one notch with rows of 20 makes 60.
    // The sign turns, since a positive delta goes toward the start.
    auto [right, down] = scrollEvent().delta * (scrollEvent().isPrecise ? -1 : -rowsPerNotch * m_rowHeight);
    if (scrollEvent().modifiers.shift && right == 0)
        std::swap(right, down);
    scrollRowsBy(down, right);
}

// Presses

void View::pointerPressed(CGPoint point)
{
    commitComposition();
    setFocus(Qt::MouseFocusReason);
    m_press = {.count = pointerEvent().clicks, .withCommand = pointerEvent().modifiers.command};
    if (const auto knob = scrollerKnob(); knob && isInScroller(point))
        return pressScroller(*knob, point.y);

    const std::optional<Position> position = positionAtPoint(point);
    if (!position)
        return;
    // An empty span clears the selection and sets the anchor from which a drag extends.
    spanSelection(*position, *position);
    m_caret = m_isEditable ? position : std::nullopt;
    selectionChanged();
    if (m_press.count == 2)
        selectWord(*position);
    else if (m_press.count > 2)
        selectRow(position->row);
}

void View::pointerDragged(CGPoint point)
{
    if (m_press.isOnScroller)
        return dragScrollerKnob(point.y);
    if (!m_selectionAnchor)
        return;
    const Position anchor = *m_selectionAnchor;
    m_press.moved = true;
    // Grows with the distance: 40 below the view scrolls by 20, and from 120 on by 60.
    if (const double beyond = point.y - std::clamp<double>(point.y, 0, height()); beyond != 0)
        scrollRowsBy(std::clamp(beyond * autoscrollRate, -fastestAutoscroll, fastestAutoscroll));
    // Taken after the scrolling and inside the view, so the selection reaches the rows just
    // brought in.
    if (const auto position = positionAtPoint({point.x, std::max(0.0, std::min(point.y, height() - 1.0))})) {
        spanSelection(anchor, *position);
        selectionChanged();
    }
}

void View::pointerReleased(CGPoint point)
{
    // Cleared first, so that onActivate finds no press in progress.
    const Press press = std::exchange(m_press, {});
    update();
    const bool isClick = press.count == 1 && !press.moved && !press.isOnScroller && !isInScroller(point);
    if (const auto position = isClick && onActivate ? positionAtPoint(point) : std::nullopt)
        onActivate(*position, press.withCommand);
}

// The scroller

std::optional<CGRect> View::scrollerKnob() const
{
    if (maximumPosition() == 0)
        return {};
    const double shown = height();
    // With a quarter of the content shown, a view of 400 gets a knob of 100. The outer minimum
    // matters in a view lower than the least knob.
    const double length = std::min(std::max(shown * shown / contentHeight(), leastKnob.height), shown);
    return CGRect{width() - knobMargin - leastKnob.width, m_position / maximumPosition() * (shown - length),
        leastKnob.width, length};
}

void View::pressScroller(const CGRect& knob, double y)
{
    m_press.isOnScroller = true;
    // Beside the knob knobGrip stays empty, so a drag after paging moves nothing.
    if (y >= knob.minY() && y < knob.maxY())
        m_press.knobGrip = y - knob.minY();
    else
        scrollRowsBy((y < knob.minY() ? -pagedPart : pagedPart) * height());
    update();
}

void View::dragScrollerKnob(double y)
{
    const std::optional<CGRect> knob = scrollerKnob();
    // The pointer less the grip is the knob's top: 150 of 300 free units is half the maximum. A
    // knob as high as the view would leave zero to divide by.
    if (knob && m_press.knobGrip && knob->height() < height())
        scrollTo(maximumPosition() * (y - *m_press.knobGrip) / (height() - knob->height()));
}

// The pointer's shape

/// The command key counts wherever the keyboard is.
void View::watchModifierFlags()
{
    m_monitor = std::make_unique<BrovikEventMonitor>(
        std::vector{QEvent::KeyPress, QEvent::KeyRelease}, [this](QEvent& event) {
            const auto change = Platform::ModifiersEvent::from(static_cast<QKeyEvent&>(event));
            if (const auto point = change ? currentPointerLocation() : std::nullopt)
                updateLinkCursor(*point, change->modifiers.command);
            return &event;
        });
}

void View::updateLinkCursor(CGPoint point, bool commandHeld)
{
    using enum Pointer::Cursor;
    if (!CGRect(0, 0, width() - scrollerWidth, height()).contains(point))
        return Pointer::set(*this, arrow);
    const auto position = commandHeld && isLink ? positionAtPoint(point) : std::nullopt;
    Pointer::set(*this, position && isLink(*position) ? pointingHand : iBeam);
}

}
