/*
 * Builds a panel in which a ball crouches, jumps, lands and rests, while the name of the current
 * phase shows below it. The ball, its shadow and the names are animated separately, and stay
 * together because they share one loop time and express their moments as parts of it. A change to
 * the key times of the jump therefore concerns the shadow and the phase boundaries too.
 */
#include "OrvaneLayers/Pipeline/BouncingBallPanel.h"

#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane {

namespace {

constexpr double loopTime = 3;
const QStringList bouncingBallPhases{"Anticipation", "Squash and stretch", "Slow in, slow out", "Follow through"};
// One more boundary than there are names: a name lasts from its own boundary to the next. The
// second, from 0.2 to 0.55, shows from 0.6 to 1.65 seconds.
constexpr std::array phaseBoundaries{0.0, 0.2, 0.55, 0.78, 1.0}; // as parts of the loop

/// A size at rest, crouching, taking off, at the top, falling, landing, and at rest again.
CAKeyframeAnimation sizes(const KeyPath& path, std::vector<LayerValue> values, const CAMediaTiming& timing = {})
{
    return {.keyPath = path,
        .values = std::move(values),
        .keyTimes = {0, 0.1, 0.2, 0.45, 0.7, 0.74, 0.86, 1},
        .timing = timing};
}

/// `floor` and `top` are the lowest and the highest place of the ball's underside.
CAAnimationGroup bounce(double floor, double top, double diameter)
{
    using Curve = CAMediaTimingFunction;
    // Eight heights need seven timing functions, one for each stretch between them. Rising eases
    // out and falling eases in, as under gravity. The landing at 0.7 is followed by a small
    // rebound to 18 percent of the height at 0.78.
    const CAKeyframeAnimation height{
        .keyPath = "position.y",
        .values = {floor, floor - 0.12 * diameter, floor, top, floor, std::lerp(floor, top, 0.18), floor, floor},
        .keyTimes = {0, 0.1, 0.2, 0.45, 0.7, 0.78, 0.86, 1},
        .timingFunctions = {Curve::easeInEaseOut(), Curve::easeOut(), Curve::easeOut(), Curve::easeIn(),
            Curve::easeOut(), Curve::easeIn(), Curve::easeInEaseOut()},
    };
    // Width and height change in opposite directions, so the ball seems to keep its volume: 1.1 *
    // 0.88 is about 0.97, and 1.2 * 0.82 about 0.98.
    return {
        .animations = {height, sizes("transform.scale.x", {1, 1.1, 0.92, 1, 1, 1.2, 1, 1}),
            sizes("transform.scale.y", {1, 0.88, 1.12, 1, 1.08, 0.82, 1, 1})},
        .timing = looping(loopTime),
    };
}

CALayerPtr makeBall(CGPoint underside, double diameter)
{
    auto ball = disc({}, diameter, Hue::orange);
    // Anchored at its underside, the ball is squashed towards the floor instead of its middle, and
    // its position is the height of the underside.
    ball->setAnchorPoint({0.5, 0});
    ball->setPosition(underside);
    // Clips the square gradient layer to the round shape of the ball.
    ball->setMasksToBounds(true);
    const CGGradient light{{CGColor::white(0.85), Hue::orange, Hue::orange, CGColor::black(0.35)}, {0, 0.18, 0.7, 1}};
    ball->addSublayer(radialGradientLayer(ball->bounds(), light, {0.34, 0.7}, {1.1, -0.1}));
    return ball;
}

void addNames(CALayer& panel, const DemoContext& context, const CGRect& frame, double size)
{
    // One size that fits all the names, so that the text does not change size from phase to phase.
    size = fittingSize(bouncingBallPhases, Face::bold, size, frame.size);
    for (int i = 0; i < bouncingBallPhases.size(); ++i) {
        constexpr double fade = 0.02;
        const double begin = phaseBoundaries[i], end = phaseBoundaries[i + 1];
        auto name = addTo(panel,
            Labels{context.scale}(bouncingBallPhases[i], Face::bold, size, context.palette.title, frame,
                Platform::TextAlignment::center));
        name->setOpacity(0);
        // A phase must last longer than two fades, 0.04 of the loop, or the key times would run
        // backwards. For the second name, full opacity lasts from 0.22 to 0.53.
        name->add(CAKeyframeAnimation{.keyPath = CALayer::opacityKey,
                      .values = {0, 1, 1, 0},
                      .keyTimes = {0.999 * begin, begin + fade, end - fade, end},
                      .timing = looping(loopTime)},
            "name");
    }
}

}

CALayerPtr makeBouncingBallPanel(const DemoContext& context, const CGRect& frame)
{
    const auto [width, height] = frame.size;
    const double diameter = 0.5 * width;
    const double floor = 0.3 * height;
    auto panel = plainLayer(frame);
    panel->addSublayer(plainLayer({0, floor - 2, width, 3}, CGColor::white(0.4)));
    addTo(*panel,
        pill(CGRect::around({width / 2, floor - 0.12 * diameter}, {diameter, 0.2 * diameter}), CGColor::black(0.5)))
        ->add(sizes("transform.scale.x", {1, 1.1, 1, 0.5, 1, 1.2, 1, 1}, looping(loopTime)), "shadow");
    // The top is given for the underside, hence the diameter is taken off. In a panel of 100 by
    // 400, the diameter is 50, the floor 120 and the highest underside 318, so the ball reaches up
    // to 368.
    addTo(*panel, makeBall({width / 2, floor}, diameter))
        ->add(bounce(floor, 0.92 * height - diameter, diameter), "bounce");
    // The names may stick out by a tenth of the width on both sides, and end at 0.23 of the
    // height, below the floor at 0.3.
    addNames(*panel, context, {-0.1 * width, 0.03 * height, 1.2 * width, 0.2 * height}, std::max(11.0, 0.07 * height));
    return panel;
}

}
