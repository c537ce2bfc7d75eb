#pragma once

#include "BrovikCore/Views/TopLeftView.h"
#include "Views/InputEvents.h"

#include <QPointer>

class QAbstractScrollArea;

namespace BrovikKit::Controls {

/// A view for people to press, drag, scroll and point at. Override what it has to answer to; all places are in its own
/// coordinates.
///
/// It knows whether the pointer is over its visible part, also when a scroll area moves it away under a resting
/// pointer.
class InteractiveView : public TopLeftView {
public:
    explicit InteractiveView(QWidget* parent = nullptr);

    /// Already new when `pointerMoved` or `pointerExited` runs.
    bool isPointerInside() const { return m_isPointerInside; }

    /// Asked for the pointer's place in the window, instead of the desktop.
    std::function<std::optional<CGPoint>()> pointerLocationInWindow;
    /// None while another window is active.
    std::optional<CGPoint> currentPointerLocation() const;
    /// Looks again where the pointer is. Needed only after what the view cannot see itself.
    void refreshPointerInside();

protected:
    /// All about the press, drag, release or move that is being handled, or was last: its clicks, its modifiers.
    const Platform::PointerEvent& pointerEvent() const { return m_pointerEvent; }
    /// The same for `scrollBy`.
    const Platform::ScrollEvent& scrollEvent() const { return m_scrollEvent; }

    virtual void pointerPressed(CGPoint) { }
    virtual void pointerDragged(CGPoint) { }
    virtual void pointerReleased(CGPoint) { }
    /// How far to move over the content, to the right and down, in points.
    virtual void scrollBy(double /*dx*/, double /*dy*/) { }
    /// When false, the wheel is left to the scroll area around the view.
    virtual bool handlesScrolling() const { return true; }
    virtual void pointerMoved(CGPoint) { }
    /// Brings back the arrow, unless overridden.
    virtual void pointerExited();

    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void moveEvent(QMoveEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    bool event(QEvent* event) override;

private:
    CGPoint read(const QMouseEvent& event);
    void watchEnclosingScrollArea();
    QRect visibleRect() const;

    Platform::PointerReader m_reader{*this, Platform::YAxis::down};
    Platform::PointerEvent m_pointerEvent;
    Platform::ScrollEvent m_scrollEvent;
    bool m_isPointerInside = false;
    bool m_isPressed = false;
    QPointer<QAbstractScrollArea> m_watched;
    std::array<QMetaObject::Connection, 2> m_scrolling;
};

}
