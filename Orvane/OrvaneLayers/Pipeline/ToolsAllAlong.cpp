/*
 * Lays out one card for each entry of `tools` and lights them one after another, then the closing
 * line. `go` brings the whole scene to a given step, deciding for every card whether it is shown
 * and whether it is the current one, so steps can be skipped or taken back. The cards and the last
 * step live in one Progress that `go` and `start` share; `start` opens the first card after a
 * short wait.
 */
#include "OrvaneLayers/Pipeline/ToolsAllAlong.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Pipeline/ToolArtefacts.h"

namespace Orvane::ToolsAllAlong {

namespace {

using ToolArtefacts::Artefact;

struct Tool {
    const char* name;
    const char* does;
    const char* since;
    CGColor color;
};

// The order is that of the steps, and makeArtefact picks by the same index.
constexpr Tool tools[]{
    {"Core Graphics", "draws", "since 2000", Hue::blue},
    {"Core Image", "filters", "since 2005", Hue::teal},
    {"Core Animation", "moves and composites", "since 2007", Hue::violet},
    {"Core Text", "sets the type", "since 2007", Hue::orange},
};
constexpr int toolCount = int(std::size(tools));

constexpr double dimmed = 0.28;
constexpr double glow = 0.55;

struct Card {
    CALayerPtr layer;
    Artefact artefact;
    // Stays true once set: it tells a card whose artefact still rests from one that already moves.
    bool hasStarted = false;
};

struct Progress {
    std::vector<Card> cards;
    int beat = -1; ///< the step last shown
};

Artefact makeArtefact(int index, const DemoContext& context, const CGRect& frame)
{
    switch (index) {
    case 0:
        return ToolArtefacts::makeDrawing(tools[index].color, frame);
    case 1:
        return ToolArtefacts::makeFilter(frame);
    case 2:
        return ToolArtefacts::makeMotion(frame);
    default:
        return ToolArtefacts::makeType(tools[index].color, context, frame);
    }
}

Card makeCard(const Tool& tool, int index, const DemoContext& context)
{
    constexpr double cornerRadius = 16;
    const CGSize scene = context.area.size;
    const double width = 0.205 * scene.width, height = 0.74 * scene.height;
    // Equal gaps between the cards and at both ends: four cards of 0.205 leave 0.18 of the width,
    // or 0.036 for each of five gaps.
    const double gap = (scene.width - toolCount * width) / (toolCount + 1);
    auto card = plainLayer({gap + index * (gap + width), 0.21 * scene.height, width, height});
    card->setOpacity(dimmed);
    card->setShadow(tool.color, 0, 22, {});
    card->setShadowPath(CGPath::roundedRect(card->bounds(), cornerRadius));
    auto body = addTo(*card, plainLayer(card->bounds(), CGColor::rgb(0.12, 0.13, 0.18), cornerRadius));
    body->setBorder(3, tool.color);
    body->setName("body");

    const double size = std::min(0.115 * width, 0.09 * height);
    // `bottom` and `top` are parts of the card's height, measured upwards. The texts leave 0.36 to
    // 0.84 free, and the artefact takes 0.39 to 0.81 of it.
    const auto addText
        = [&](const char* text, const char* font, double emphasis, const CGColor& color, double bottom, double top) {
              const CGRect frame{0.05 * width, bottom * height, 0.9 * width, (top - bottom) * height};
              card->addSublayer(wrappedLabel({context.scale}, text, font, emphasis * size, color, frame));
          };
    addText(tool.name, Face::bold, 1, context.palette.title, 0.84, 0.96);
    addText(tool.does, Face::medium, 0.92, tool.color, 0.15, 0.36);
    addText(tool.since, Face::regular, 0.8, context.palette.secondary, 0.04, 0.14);

    const Artefact artefact = makeArtefact(index, context, {0.1 * width, 0.39 * height, 0.8 * width, 0.42 * height});
    addTo(*card, artefact.layer)->setName("artefact");
    return {card, artefact};
}

CALayerPtr makeLine(const DemoContext& context)
{
    const auto [width, height] = context.area.size;
    auto line = fittedLabel(Labels{context.scale}, "We had it all along.", Face::medium, 0.1 * height,
        context.palette.title, {0, 0.02 * height, width, 0.14 * height});
    line->setOpacity(0);
    return line;
}

void showCard(Card& card, bool isShown, bool isCurrent, bool offScreen)
{
    fadeTo(*card.layer, isShown ? 1 : dimmed, {.duration = 0.3, .key = "fade"});
    // The final value goes in first; for the current card, changeFrom then brings the glow up to
    // it from 0.
    jump(*card.layer, CALayer::shadowOpacityKey, isShown ? glow : 0);
    if (isCurrent) {
        springFrom(*card.layer, "transform.scale", 0.86, {.stiffness = 260, .damping = 13, .key = "rise"});
        changeFrom(*card.layer, CALayer::shadowOpacityKey, 0, {.duration = 0.5, .key = "glow"});
    }
    // A quick speaker is past the first card before it has lit up.
    if (isCurrent || (isShown && !card.hasStarted)) {
        // The current card begins again each time it is shown; earlier ones start only if they
        // were passed over, and otherwise keep moving undisturbed.
        card.artefact.start(offScreen);
        card.hasStarted = true;
    }
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const auto progress = std::make_shared<Progress>();
    for (int i = 0; i < toolCount; ++i)
        root->addSublayer(progress->cards.emplace_back(makeCard(tools[i], i, context)).layer);
    auto line = addTo(*root, makeLine(context));

    const auto go = [=, offScreen = context.offScreen](int step, bool) {
        progress->beat = step;
        // On the last step `i` never equals `step`: all four cards are lit, none springs, and the
        // line comes in.
        for (int i = 0; i < toolCount; ++i)
            showCard(progress->cards[i], i <= step, i == step, offScreen);
        fadeTo(*line, step >= toolCount, {.duration = 0.6, .key = "fade"});
    };
    const auto start = [=] {
        // A step taken within the 0.9 s makes `beat` 0 or more, and the timer then does nothing.
        after(root, 0.9, [=](CALayer&) {
            if (progress->beat < 0)
                go(0, true);
        });
    };
    return {.layer = root, .start = start, .steps = toolCount + 1, .go = go};
}

}
