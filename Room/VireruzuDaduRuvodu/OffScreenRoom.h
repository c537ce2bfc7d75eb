#pragma once

#include "Core/MediaClock.h"
#include "Layers/LayerTree.h"
#include "VireruzuDaduRuvodu/Scene.h"

namespace VireruzuDaduRuvodu {

/// The room without a window, for pictures. While it lives, its own clock is the current one and stands still.
class OffScreenRoom {
public:
    OffScreenRoom(CGSize size, double scale, PortraitStyle portrait = PortraitStyle::fineline);

    Scene& scene() { return m_scene; }
    void wait(double seconds) { m_clock->advance(seconds); }
    CGImage picture() { return CGImage(m_tree.picture()); }
    /// Paints what was last committed over all of `target`.
    void paint(QImage& target) const { m_tree.frame(m_clock->now()).paint(target); }

private:
    std::shared_ptr<Platform::HandClock> m_clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope m_scope{m_clock};
    Scene m_scene;
    Platform::LayerTree m_tree;
};

}
