/*
 * Runs one demonstration in a slide of its own and renders it on demand. The constructor builds
 * the demo, hangs it into the slide and starts it. After that, go changes the step without moving
 * the time, and wait moves the time.
 */
#pragma once

#include "Core/MediaClock.h"
#include "Layers/LayerTree.h"
#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane {

/// A demonstration off screen, on a clock moved by hand.
class SceneOnTrial {
public:
    static DemoContext context(CGSize size = {1126, 430})
    {
        return {
            .area = {77, 77, size.width, size.height},
            .palette = themePalette(Theme::dark),
            .offScreen = true,
            .slide = {-77, -77, size.width + 154, size.height + 290},
        };
    }

    explicit SceneOnTrial(const DemoBuilder& make, const DemoContext& context = SceneOnTrial::context())
        : demo(make(context))
        , m_slide(plainLayer({0, 0, context.slide.width(), context.slide.height()}, context.palette.background))
        , m_tree(m_slide, m_slide->bounds().size, 1)
    {
        m_slide->addSublayer(demo.layer);
        quietly([&] { demo.start(); });
        wait(0);
    }
    ~SceneOnTrial()
    {
        // The demo is let go while the tree, the slide and the clock still exist, since members
        // are destroyed only after this body.
        m_slide->removeAllSublayers();
        demo = {};
    }

    void wait(double seconds) { clock->advance(seconds); }
    SceneOnTrial& go(int step, bool animated = true)
    {
        demo.go(step, animated);
        // Ends the turn so that the step takes effect at the present moment, even if no wait
        // follows.
        clock->endTurn();
        return *this;
    }
    /// Long enough for every arrival to end.
    SceneOnTrial& goAndRest(int step, bool animated = true)
    {
        go(step, animated).wait(40);
        return *this;
    }
    QImage picture() { return m_tree.picture(); }
    const CALayer& slide() const { return *m_slide; }

    const std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();

private:
    // Members are made in the order of their declaration. The scope must follow the clock and
    // precede the demo, or the demo would be built on another clock.
    Platform::ClockScope m_scope{clock};

public:
    DemoLayer demo;

private:
    CALayerPtr m_slide;
    Platform::LayerTree m_tree;
};

}
