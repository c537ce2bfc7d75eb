/*
 * Shows five cards, drawn through Core Graphics, that turn and spread in depth while a caption
 * counts drawings and seconds. makeDemo nests the cards in a transform layer inside a stage with
 * perspective. The start function adds endless animations to spinner and cards, makes the cards
 * draw, and then launches runCaption, which shares the draw counter with them.
 */
#include "OrvaneLayers/Technique/LayerSpace.h"

#include "Core/MediaClock.h"
#include "Layers/CATransformLayer.h"
#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/DrawnLayers.h"

namespace Orvane::LayerSpace {

namespace {

constexpr const char* cardNames[]{"gradient", "rings", "text", "stroke", "shadow"};
constexpr int cardCount = std::size(cardNames);
// From one card to the next, in depth.
constexpr double stackedGap = 8;
constexpr double spreadGap = 110;

QString tally(int draws, double seconds)
{
    return QString("Core Graphics drew %1 cards, once each. Core Animation has been moving them for %2 s.")
        .arg(draws)
        .arg(seconds, 0, 'f', 0);
}

// Refreshes the text twice a second until the sleep reports false or the text layer is gone. The
// weak pointer is locked for one statement, so a waiting task does not keep the layer alive.
Platform::Task runCaption(std::weak_ptr<TextLayer> weak, std::shared_ptr<const DrawCounter> counter, double startTime)
{
    for (bool awake = true; awake && !weak.expired();) {
        weak.lock()->setText(tally(*counter, CACurrentMediaTime() - startTime));
        awake = co_await Platform::sleep(0.5);
    }
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const double unit = designUnit(context);
    const auto counter = std::make_shared<DrawCounter>(0);
    auto root = plainLayer(context.area);
    auto stage = addTo(*root, plainLayer(aboveCaption(context)));
    stage->setSublayerTransform(CATransform3D::perspective(900 * unit));
    // A transform layer does not flatten its children, so the cards keep their separate depths
    // while it turns.
    auto spinner = addTo(*stage, std::make_shared<CATransformLayer>());
    spinner->setFrame(stage->bounds());

    const double cardHeight = 0.62 * stage->bounds().height();
    const CGRect cardFrame = CGRect::around(stage->bounds().center(), {1.35 * cardHeight, cardHeight});
    for (int i = 0; i < cardCount; ++i) {
        auto card = addTo(
            *spinner, cardLayer(cardFrame, context.scale, i, QString("Core Graphics: ") + cardNames[i], counter));
        card->setTransform(CATransform3D::translation(0, 0, stackedGap * unit * i));
        card->setCornerRadius(18 * unit);
        card->setMasksToBounds(true);
        card->setBorder(2, CGColor::white(0.5));
    }
    constexpr double longest = 9999; // seconds that the line has room for
    auto caption
        = addTo(*root, captionLine(context, {"", tally(cardCount, longest)}, {.color = context.palette.title}));

    // The holder of the task is behind a shared pointer, so that this constant function can assign
    // to it and copies of the function share one task.
    const auto start = [=, startTime = CACurrentMediaTime(), task = std::make_shared<Platform::TaskHolder>()] {
        spinner->add(CABasicAnimation{"transform.rotation.y", -0.75, 0.75, {}, swaying(4.5)}, "spin");
        spinner->add(CABasicAnimation{"transform.rotation.x", -0.18, 0.18, {}, swaying(6.5)}, "tilt");
        for (int i = 0; i < cardCount; ++i) {
            // Relies on the cards being the spinner's only children, added in this order.
            CALayer& card = *spinner->sublayers()[i];
            // Integer division makes card 2 the middle: the spread depths are -220, -110, 0, 110
            // and 220 units, against 0 to 32 when stacked.
            const double spread = spreadGap * unit * (i - cardCount / 2);
            card.add(
                CABasicAnimation{"transform.translation.z", stackedGap * unit * i, spread, {}, swaying(3.2)}, "depth");
            card.displayIfNeeded(); // before the caption counts it
        }
        *task = runCaption(caption, counter, startTime);
    };
    return {.layer = root, .start = start};
}

}
