#pragma once

#include "BrovikCore/Views/LayerHost.h"
#include "Views/InputEvents.h"
#include "WrenlowsRoomViewer/RoomController.h"

namespace WrenlowsRoomViewer {

/// The room as a widget. A click focuses a piece, Space and the right arrow step through them, and Escape ends a focus
/// or else goes on to the window.
class WrenlowsRoomView final : public BrovikKit::Layers::HostView {
public:
    WrenlowsRoomView(std::optional<Item::ID> initialFocus, PortraitStyle portrait, QWidget* parent = nullptr);

    RoomController& controller() const { return *m_controller; }

protected:
    void layoutLayers(CGSize size, double scale) override;
    void showEvent(QShowEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    Scene& scene() const { return *m_controller->scene(); }

    std::shared_ptr<RoomController> m_controller;
    Platform::PointerReader m_pointer{*this, Platform::YAxis::up};
};

}
