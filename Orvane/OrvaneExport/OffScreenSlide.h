#pragma once

#include "Core/MediaClock.h"
#include "Layers/LayerTree.h"
#include "OrvaneExport/AnimationFraming.h"
#include "OrvaneLayers/Slide/SlideScene.h"

namespace Orvane {

/// A slide that nobody sees, on a clock of its own: it runs as it would on screen, but only as far as it is told to.
/// Delays, loops and particles come out as they would have been at that moment.
class OffScreenSlide {
public:
    /// The slide at `size` points and `scale` pixels a point, its entrance just begun.
    OffScreenSlide(const Slide& slide, std::shared_ptr<const ImageLoading> images, CGSize size, double scale);
    /// Only a part of it, as `framing` says.
    OffScreenSlide(
        const Slide& slide, std::shared_ptr<const ImageLoading> images, CGSize size, const AnimationFraming& framing);
    ~OffScreenSlide();

    const SlideScene& scene() const { return *m_scene; }
    const CALayerPtr& rootLayer() const { return m_scene->rootLayer(); }
    void hideWords();

    /// Lets time pass.
    void wait(double seconds);
    /// One step on; false after the last.
    bool advance();
    /// What shows now.
    CGImage picture();
    /// The same, painted over the whole of `target`, which has the picture's size.
    void paint(QImage& target);
    CGSize pixelSize() const { return m_tree->root()->bounds().size; }

private:
    void show(CALayerPtr root, CGSize pixels);

    std::shared_ptr<Platform::HandClock> m_clock;
    std::unique_ptr<SlideScene> m_scene;
    std::unique_ptr<Platform::LayerTree> m_tree;
};

}
