/*
 * Builds a demonstration with picture cards on the right and self-moving panels on the left. All
 * panels are made at once and hidden; go() then moves the column and hands the same step to
 * showOnly, so the panels must be listed in the order of the cards. Off the screen, their loops
 * are put ahead, so that each page catches its panel at a good moment.
 */
#include "OrvaneLayers/Cards/CardsWithScene.h"

#include "OrvaneLayers/Cards/Panels/CardPanels.h"
#include "OrvaneLayers/Cards/PictureCards.h"
#include "OrvaneLayers/Kit/Emitters.h"
#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneLayers/Kit/Showing.h"

namespace Orvane::CardsWithScene {

namespace {

struct PanelPlan {
    CALayerPtr (*make)(const DemoContext&, const CGRect&);
    double bestMoment; ///< in seconds since it was built: what a page shows of it
};

std::vector<PanelPlan> plans(CardScene scene)
{
    using namespace CardPanels;
    switch (scene) {
    case CardScene::iPadToWatch:
        return {{tabletShadow, 1.7}, {frameBudget, 2}, {tabletKit, 3.5}, {popoverPath, 2.3}, {watchGlance, 1.8}};
    case CardScene::springsAndFingers:
        return {{dragFollow, 1.35}, {springStretch, 3.9}, {touchRoute, 1.9}};
    case CardScene::graphStory:
        return {{filingScene, 5}, {pictureGraph, 1.3}};
    case CardScene::lineage:
        return {{lineageTrees, 2.75}, {lineageTransaction, 3.2}, {lineageSpring, 3.1}, {lineageTimeline, 3.3}};
    case CardScene::harmony:
        return {{harmonyGoal, 3.1}, {harmonyGraph, 2.5}, {harmonyPictures, 1}, {harmonyWaves, 3.2}};
    }
    return {};
}

/// Puts all loops of a panel ahead, or back.
void shiftLoops(CALayer& layer, double seconds)
{
    for (const QString& key : layer.animationKeys()) {
        CAAnimation loop = *layer.animation(key);
        CAMediaTiming& timing = loop.timing();
        const double cycle = timing.autoreverses ? 2 * timing.duration : timing.duration;
        // Brings the shift into one round, negative ones too: with a cycle of 4, 9 becomes 1 and
        // -1 becomes 3. A loop that reverses needs twice its duration for a round.
        timing.timeOffset = seconds - cycle * std::floor(seconds / cycle);
        layer.add(loop, key);
    }
    for (const CALayerPtr& child : layer.sublayers())
        shiftLoops(*child, seconds);
}

std::vector<CALayerPtr> addPanels(CALayer& root, const DemoContext& context, CardScene scene)
{
    const auto [w, h] = context.area.size;
    std::vector<CALayerPtr> panels;
    for (const PanelPlan& plan : plans(scene)) {
        const auto panel = addTo(root, plan.make(context, {0.03 * w, 0.08 * h, 0.4 * w, 0.84 * h}));
        panel->setOpacity(0);
        panels.push_back(panel);
        // This panel is counted already, so the first has one pageDelay taken off and the second
        // two. After just as many delays its loops have reached bestMoment.
        if (context.offScreen)
            shiftLoops(*panel, plan.bestMoment - pageDelay * double(panels.size()));
    }
    return panels;
}

DemoLayer makeColumn(DemoContext context, const std::vector<PictureCard>& cards)
{
    const auto [w, h] = context.area.size;
    // The context is a copy, so the panels keep the full area and the picture. At a width of 1000
    // they take 30 to 430, and the column 470 to 990.
    context.area = {0.47 * w, 0, 0.52 * w, h};
    context.picture = {};
    return PictureCards::makeDemo(context, cards, false);
}

}

DemoLayer makeDemo(const DemoContext& context, const std::vector<PictureCard>& cards, CardScene scene)
{
    auto root = plainLayer(context.area);
    const DemoLayer column = makeColumn(context, cards);
    root->addSublayer(column.layer);
    const std::vector<CALayerPtr> panels = addPanels(*root, context, scene);
    EmitterLayerPtr confetti;
    // Without a confetti step the pointer stays null, so go() may touch it only when that step is
    // reached.
    if (confettiStep(scene)) {
        confetti = addTo(*root, SlideEffects::makeConfetti(context.slide.size, context.scale));
        confetti->setFrame(context.slide);
        confetti->setZPosition(50);
    }

    const auto start = [=] {
        column.start();
        showOnly(panels, 0, 0);
    };
    // Captures copies, as it is called after makeDemo has returned. At an area width of 1000 the
    // nudge is 50.
    const auto go = [=, nudge = 0.05 * context.area.width()](int step, bool animated) {
        column.go(step, animated);
        showOnly(panels, step, PictureCards::cardFade);
        springFrom(*column.layer, "transform.translation.x", nudge, {.stiffness = 140, .damping = 14, .key = "arrive"});
        if (animated && step == confettiStep(scene))
            SlideEffects::burstConfetti(*confetti, 0.4, 0.7);
    };
    return {.layer = root, .start = start, .steps = column.steps, .go = go};
}

}
