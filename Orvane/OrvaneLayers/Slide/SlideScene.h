#pragma once

#include "Layers/CAEmitterLayer.h"
#include "OrvaneLayers/Demonstration.h"
#include "OrvaneLayers/ImageLoading.h"
#include "OrvaneLayers/Slide/Overture.h"

namespace Orvane {

/// One slide as a tree of layers: title block, picture or live demonstration, effects, and the chapter's bar. Built for
/// one size; whoever shows it plays its entrance once and then steps through its demonstration.
///
/// Every screen shows the same design: a slide wider than 1280 points is laid out at that width and enlarged, one wider
/// than 16:9 stands in the middle of its background, and on a taller one the demonstration keeps its 16:9 area.
class SlideScene {
public:
    struct Stage {
        CGSize size;
        double scale; ///< pixels a point
        CALayerPtr deckRoot{}; ///< the root layer of the window
        bool offScreen = false;
    };
    SlideScene(const Slide& slide, const std::shared_ptr<const ImageLoading>& images, Stage stage);

    const CALayerPtr& rootLayer() const { return m_root; }
    const std::optional<DemoLayer>& demo() const { return m_demo; }

    void playEntrance();

    int stepCount() const { return m_demo ? m_demo->steps : 1; }
    /// The step that stands for the slide on a page.
    int pageStep() const { return m_demo ? m_demo->pageStep.value_or(m_demo->steps - 1) : 0; }
    int currentStep() const { return m_step; }
    bool isSettled() const { return !m_demo || m_demo->isSettled(); }
    /// One step on, in motion, or back, at once. False when there is none.
    bool advance();
    bool stepBack();
    /// Zooms the demonstration until it fills the slide; false when it cannot.
    bool fill(double duration);

    // For films of a demonstration. Rectangles are in the points of the stage.
    std::optional<CGRect> demoRect() const;
    std::optional<CGRect> demoFocusRect() const;
    bool needsRealTime() const { return m_demo && m_demo->needsRealTime; }
    /// Leaves the demonstration, the picture and the effects alone on the slide.
    void hideWords();

private:
    struct Words;
    void addWords(const Slide& slide, Words& words);
    void addDemo(const Slide& slide, const std::shared_ptr<const ImageLoading>& images, const Stage& stage, double top);
    void addPicture(const Stage& stage);
    void addStaged(const CALayerPtr& layer, double delay);
    CGRect onStage(const CGRect& rect) const;

    struct Staged {
        CALayerPtr layer;
        double delay; ///< in the entrance
    };
    CGSize m_size; ///< as laid out
    Palette m_palette;
    CALayerPtr m_root;
    std::vector<Staged> m_staged;
    CGImage m_picture;
    CALayerPtr m_pictureLayer;
    std::optional<DemoLayer> m_demo;
    CGRect m_demoArea;
    int m_step = 0;
    bool m_sharpens = false;
    std::shared_ptr<CAEmitterLayer> m_confetti;
    std::optional<DotsToGraph::Overture> m_overture;
    CALayerPtr m_wipe;
};

}
