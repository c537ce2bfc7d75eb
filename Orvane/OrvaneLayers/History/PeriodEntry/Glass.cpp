/*
 * Sets drifting colored discs behind a translucent pane, on which the chapter's name comes into
 * focus. The order in which the layers are added is their depth: discs, pane, word, title card.
 * The blurred frames are computed from the word's finished picture while the slide is built, and
 * `start` plays them along with the fades and the drift.
 */
#include "OrvaneLayers/History/PeriodEntry/Opening.h"
#include "OrvaneLayers/History/PeriodEntry/PeriodEntry.h"
#include "OrvaneLayers/Kit/Pictures.h"

namespace Orvane {

namespace {

/// A disc behind the pane; the place as parts of the slide's sides, the radius of its `unit`. On its way it stays
/// between the rows of labels at the top and at the bottom of the slide.
struct Orb {
    CGColor color;
    double x;
    double y;
    double radius;
};
constexpr std::array orbs{
    Orb{CGColor::rgb(0.25, 0.55, 1), 0.2, 0.465, 0.26},
    Orb{CGColor::rgb(0.85, 0.3, 0.85), 0.62, 0.61, 0.25},
    Orb{Hue::orange, 0.8, 0.405, 0.2},
    Orb{CGColor::rgb(0.3, 0.85, 0.75), 0.42, 0.69, 0.17},
};

}

DemoLayer PeriodEntry::makeGlass(const DemoContext& context)
{
    const Opening opening(Period::glass, context);
    const auto [w, h] = opening.size;
    std::vector<CALayerPtr> discs;
    for (const Orb& orb : orbs) {
        // Places follow the slide's sides but radii follow `unit`, so the discs stay round and
        // don't outgrow a tall slide. At 1600 by 900 the first has a radius of 234 around (320,
        // 418.5).
        const double radius = orb.radius * opening.unit;
        discs.push_back(plainLayer(
            CGRect::around({orb.x * w, orb.y * h}, {2 * radius, 2 * radius}), orb.color.withAlpha(0.65), radius));
        opening.root->addSublayer(discs.back());
    }
    const auto pane = plainLayer({0.06 * w, 0.2 * h, 0.88 * w, 0.59 * h}, CGColor::white(0.16), 0.05 * h);
    pane->setBorder(2, CGColor::white(0.45));
    pane->setShadow(CGColor::black(), 0.4, 30, {0, -12});
    opening.root->addSublayer(pane);
    const double blur = h / 24;
    // The blur spreads beyond the letters, so the picture gets a clear margin of twice the radius.
    // With less, the glow would be cut off at its edges.
    const auto word = opening.wordPicture(CGColor::white(), 2 * blur);
    opening.root->addSublayer(word);
    const auto showTitle = opening.addTitleCard({.yearsColor = CGColor::white(), .summaryColor = CGColor::white(0.9)});
    // The filter works on the picture's pixels, so the radius in points is multiplied by the
    // scale. It shrinks to 0, where the word is sharp.
    const std::vector<CGImage> frames = filteredFrames(word->contents(), "CIGaussianBlur", 30,
        [radius = blur * context.scale](
            Platform::ImageFilter& frame, double part) { frame.set("inputRadius", radius * (1 - part)); });
    return {
        .layer = opening.root,
        .start =
            [=, shift = CGPoint{0.07 * w, -0.08 * h}] {
                // Each disc drifts relative to its own place, to the right and down, as y grows
                // upwards. Only the end is given, so the movement begins at the layer's position.
                for (const CALayerPtr& disc : discs) {
                    changeFrom(*disc, CALayer::opacityKey, 0, {.duration = 0.8});
                    disc->add(
                        CABasicAnimation{
                            .keyPath = CALayer::positionKey, .toValue = disc->position() + shift, .timing = swaying(4)},
                        "drift");
                }
                changeFrom(*pane, CALayer::opacityKey, 0, {.duration = 0.9, .delay = 0.4});
                word->add(pictureSequence(frames, delayed(0.8, 1.8)), "focus");
                showTitle(2.2);
            },
    };
}

}
