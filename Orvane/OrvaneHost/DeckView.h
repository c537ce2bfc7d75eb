#pragma once

#include "Core/Task.h"
#include "OrvaneHost/DeckRemote.h"
#include "Views/InputEvents.h"
#include "Views/LayerView.h"

namespace Orvane {

/// Shows the presenter's layers in a deck window, and turns keys, clicks and the wheel into moves through the talk.
class DeckView final : public Platform::LayerView {
public:
    DeckView(DeckController& controller, bool remoteEnabled);
    ~DeckView() override;

private:
    void layoutLayers(CGSize, double) override { } // the presenter does, see paintEvent
    void paintEvent(QPaintEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

    DeckController& m_controller;
    Platform::PointerReader m_pointer;
    std::optional<std::pair<int, quint64>> m_lastRelease; ///< of a key: which, and when
    bool m_dragsNotesThumb = false;
    std::unique_ptr<DeckRemote> m_remote;
    Platform::TaskHolder m_remoteStart;
};

/// Describes the deck view of a window.
struct DeckSurface {
    using BrovikViewType = DeckView;
    DeckController* controller;
    bool remoteEnabled;

    std::unique_ptr<DeckView> makeBrovikView() const { return std::make_unique<DeckView>(*controller, remoteEnabled); }
    void updateBrovikView(DeckView&) const { } // later changes reach it through the presenter
    bool operator==(const DeckSurface&) const = default;
};

}
