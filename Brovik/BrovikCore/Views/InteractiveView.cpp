/*
 * Turns Qt's mouse and wheel events into the hooks that subclasses override. Mouse and wheel
 * handlers store what they read before calling a hook, so the hook can ask for clicks or
 * modifiers. An accepted left press turns the moves that follow into drags until the release.
 * Moving, resizing or scrolling the view leads to refreshPointerInside, which checks the pointer
 * against the part of the view that its ancestors leave visible.
 */
#include "BrovikCore/Views/InteractiveView.h"

#include <QAbstractScrollArea>
#include <QCursor>
#include <QMouseEvent>
#include <QScrollBar>

namespace BrovikKit::Controls {

namespace {
constexpr double notch = 48; // points for one notch of a wheel: three lines of text

// Finds the nearest scroll area that has an ancestor of the view as its viewport. A view placed in
// the area but outside the viewport does not count.
QAbstractScrollArea* enclosingScrollArea(const QWidget& view)
{
    for (QWidget* above = view.parentWidget(); above; above = above->parentWidget()) {
        auto* const area = dynamic_cast<QAbstractScrollArea*>(above->parentWidget());
        if (area && area->viewport() == above)
            return area;
    }
    return nullptr;
}
}

InteractiveView::InteractiveView(QWidget* parent)
    : TopLeftView(parent)
{
    // Without tracking, Qt sends moves only while a button is held, and a hovering pointer would
    // go unnoticed.
    setMouseTracking(true);
}

void InteractiveView::pointerExited()
{
    setCursor(Qt::ArrowCursor);
}

CGPoint InteractiveView::read(const QMouseEvent& event)
{
    m_pointerEvent = m_reader.read(event);
    return m_pointerEvent.location;
}

void InteractiveView::mousePressEvent(QMouseEvent* event)
{
    const CGPoint location = read(*event);
    if (event->button() != Qt::LeftButton)
        return event->ignore();
    // A press marked onlyActivates leaves this false, so neither its moves nor its release reach a
    // hook.
    m_isPressed = !m_pointerEvent.onlyActivates;
    if (m_isPressed)
        pointerPressed(location);
}

void InteractiveView::mouseMoveEvent(QMouseEvent* event)
{
    const CGPoint location = read(*event);
    if (m_isPressed) {
        pointerDragged(location);
    } else if (event->buttons() == Qt::NoButton) {
        m_isPointerInside = true;
        pointerMoved(location);
    }
}

void InteractiveView::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return event->ignore();
    if (std::exchange(m_isPressed, false))
        pointerReleased(read(*event));
}

void InteractiveView::wheelEvent(QWheelEvent* event)
{
    if (!handlesScrolling())
        return event->ignore();
    event->accept();
    m_scrollEvent = m_reader.readScroll(*event);
    // A coarse delta counts notches: a height of -1 becomes -48 points and, with the sign turned,
    // a dy of 48, which is downward.
    const CGSize points = m_scrollEvent.delta * (m_scrollEvent.isPrecise ? 1 : notch);
    scrollBy(-points.width, -points.height);
}

void InteractiveView::leaveEvent(QEvent*)
{
    m_isPointerInside = false;
    pointerExited();
}

void InteractiveView::moveEvent(QMoveEvent* event)
{
    TopLeftView::moveEvent(event);
    refreshPointerInside();
}

void InteractiveView::resizeEvent(QResizeEvent* event)
{
    TopLeftView::resizeEvent(event);
    refreshPointerInside();
}

bool InteractiveView::event(QEvent* event)
{
    const bool isHandled = TopLeftView::event(event);
    if (event->type() == QEvent::ParentChange || event->type() == QEvent::Show)
        watchEnclosingScrollArea();
    return isHandled;
}

void InteractiveView::watchEnclosingScrollArea()
{
    QAbstractScrollArea* const area = enclosingScrollArea(*this);
    // The guarded pointer becomes null when the area is destroyed, so a new area at the same
    // address is still seen as new.
    if (area == m_watched)
        return;
    for (const auto& connection : m_scrolling)
        disconnect(connection);
    m_watched = area;
    if (!area)
        return;
    // The scroll area was there first, and has moved its content when this is called.
    const auto watch = [this](const QScrollBar* bar) {
        return connect(bar, &QScrollBar::valueChanged, this, [this] { refreshPointerInside(); });
    };
    m_scrolling = {watch(area->horizontalScrollBar()), watch(area->verticalScrollBar())};
}

// Cuts the view's rectangle by that of each ancestor up to the window, in the view's coordinates.
// A view 400 high at y -150 in a viewport 200 high keeps y 150 to 350.
QRect InteractiveView::visibleRect() const
{
    QRect visible = rect();
    for (const QWidget* above = this; !above->isWindow() && above->parentWidget(); above = above->parentWidget()) {
        const QWidget* const clip = above->parentWidget();
        visible &= clip->rect().translated(-mapTo(clip, QPoint()));
    }
    return visible;
}

std::optional<CGPoint> InteractiveView::currentPointerLocation() const
{
    QPointF place;
    // A given source is asked even when the view is hidden or its window inactive; those checks
    // guard just the desktop's cursor.
    if (pointerLocationInWindow) {
        const std::optional<CGPoint> given = pointerLocationInWindow();
        if (!given)
            return {};
        place = mapFrom(window(), QPointF(*given));
    } else if (isVisible() && isActiveWindow()) {
        place = mapFromGlobal(QPointF(QCursor::pos()));
    } else {
        return {};
    }
    return CGPoint{place.x(), place.y()};
}

void InteractiveView::refreshPointerInside()
{
    const std::optional<CGPoint> place = currentPointerLocation();
    const QRect visible = visibleRect();
    const bool isInside = place && CGRect(visible.x(), visible.y(), visible.width(), visible.height()).contains(*place);
    // Hooks run on a change alone: content sliding under a pointer that stays inside calls
    // nothing. Being inside implies a place, so it can be read below.
    if (isInside == m_isPointerInside)
        return;
    m_isPointerInside = isInside;
    isInside ? pointerMoved(*place) : pointerExited();
}

}
