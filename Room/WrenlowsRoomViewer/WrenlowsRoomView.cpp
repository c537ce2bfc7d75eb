/*
 * Passes size, scale, clicks and keys from Qt to the scene that its controller owns. The
 * constructor attaches the controller at once, and the handlers rely on that, for `scene()`
 * dereferences the pointer unchecked.
 */
#include "WrenlowsRoomViewer/WrenlowsRoomView.h"

#include <QKeyEvent>

namespace WrenlowsRoomViewer {

WrenlowsRoomView::WrenlowsRoomView(std::optional<Item::ID> initialFocus, PortraitStyle portrait, QWidget* parent)
    : HostView(parent)
    , m_controller(std::make_shared<RoomController>(initialFocus, portrait))
{
    setAttribute(Qt::WA_OpaquePaintEvent);
    setFocusPolicy(Qt::StrongFocus);
    setAccessibleName("Wrenlow's room");
    setAccessibleDescription("Tap a part of the room to see what it is");
    m_controller->attach(*this);
}

void WrenlowsRoomView::layoutLayers(CGSize size, double scale)
{
    HostView::layoutLayers(size, scale);
    scene().layout(size);
    scene().setContentsScale(scale);
}

void WrenlowsRoomView::showEvent(QShowEvent*)
{
    // Before the first show there is no opener, and a mail asked for then ends in the failure
    // text.
    m_controller->opener = std::make_shared<EnvironmentURLOpener>();
    setFocus();
}

void WrenlowsRoomView::mousePressEvent(QMouseEvent* event)
{
    m_pointer.read(*event);
}

void WrenlowsRoomView::mouseReleaseEvent(QMouseEvent* event)
{
    const Platform::PointerEvent pointer = m_pointer.read(*event);
    // A tap counts on release, so dragging off the view before letting go calls it off.
    if (event->button() == Qt::LeftButton && !pointer.onlyActivates && rect().contains(event->pos()))
        scene().tap(pointer.location);
}

void WrenlowsRoomView::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_Right || key == Qt::Key_Space)
        scene().advance();
    else if (key == Qt::Key_Escape && scene().focused())
        scene().dismiss();
    else
        event->ignore();
}

}
