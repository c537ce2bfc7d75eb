/*
 * Builds a snowfall step by step from one emitter layer with two kinds of flakes. makeDemo
 * prepares both cells and layers the sky, a fade over its lower part and a dashed line for the
 * emitter. The show function then empties the sky for the first two steps, or fetches the emitter
 * through emitterOf and sets its cells. An existing emitter is reused from step to step, so flakes
 * in the air need not start over.
 */
#include "OrvaneLayers/Technique/Snow.h"

#include "OrvaneLayers/Kit/CaptionLine.h"

#include <numbers>

namespace Orvane::Snow {

namespace {

// The numbers follow from the cells below: 7 a second for 9 s and 22 a second for 10 s make 63 +
// 220 = 283 flakes. Change rates, lifetimes and texts together.
const QStringList captions{
    "Snow is a great many tiny things. Nobody animates each flake.",
    "An emitter layer: a line of emitters along the top. Nothing falls yet.",
    "First cell: the crystal, drawn once with Core Graphics, about seven a second.",
    "Second cell: a soft dot, about twenty-two a second.",
    "Each cell has a lifetime, a speed, a spin, a size and a fade, each with a range.",
    "One emitter, two cells: about 280 flakes on screen at any moment.",
};

/// Six arms, each with two barbs.
CGImage crystalImage(double side)
{
    return CGContext::picture({side, side}, 1, [=](CGContext& context) {
        const double length = 0.42 * side;
        // Dividing by the root of 2 gives a barb at 45 degrees a length of 0.3 of the arm.
        const double barb = 0.3 * length / std::numbers::sqrt2;
        const CGPoint fork{0.62 * length, 0};
        CGPath arm = CGPath::line({}, {length, 0});
        arm.add(CGPath::line(fork, fork + CGPoint{barb, barb})).add(CGPath::line(fork, fork + CGPoint{barb, -barb}));

        context.setStroke(CGColor::white());
        // With its round cap an arm reaches 0.42 + 0.035 = 0.455 of the side, so it stays within
        // the picture.
        context.setLine({.width = 0.07 * side, .cap = LineCap::round});
        context.translate(side / 2, side / 2);
        for (int i = 0; i < 6; ++i)
            context.stroke(arm.transformed(CGAffineTransform::rotation(i * std::numbers::pi / 3)));
    });
}

// The speed is in points a second, and y runs upwards, so the negative acceleration pulls down.
// Over 9 s the alpha drops by 0.54, from 0.95 to 0.41.
CAEmitterCell crystalCell(double speed, double scale)
{
    return {
        .contents = crystalImage(96),
        .color = CGColor::rgb(0.85, 0.93, 1, 0.95),
        .birthRate = 7,
        .lifetime = 9,
        .lifetimeRange = 2,
        .velocity = speed,
        .velocityRange = 0.5 * speed,
        .emissionRange = 0.5,
        .yAcceleration = -0.06 * speed,
        .scale = scale,
        .scaleRange = 0.6 * scale,
        .spin = 0.4,
        .spinRange = 0.8,
        .alphaSpeed = -0.06,
    };
}

// Slower, smaller and more numerous than the crystals. Its alpha ends near 0.2 after 10 s.
CAEmitterCell dotCell(double speed, double scale)
{
    return {
        .contents = softDot(32, MiddleStop{0.35, 0.55}),
        .color = CGColor::rgb(0.8, 0.9, 1, 0.7),
        .birthRate = 22,
        .lifetime = 10,
        .lifetimeRange = 2,
        .velocity = 0.7 * speed,
        .velocityRange = 0.4 * speed,
        .emissionRange = 0.7,
        .yAcceleration = -0.04 * speed,
        .scale = scale,
        .scaleRange = 0.8 * scale,
        .alphaSpeed = -0.05,
    };
}

/// The emitter in `sky`, made anew when there is none.
CAEmitterLayer& emitterOf(CALayer& sky)
{
    if (sky.sublayers().empty()) {
        const auto [width, height] = sky.bounds().size;
        auto emitter = emitterLayer(sky.bounds(), {});
        // The line lies 10 points above the top edge and is a tenth wider than the sky, so flakes
        // are born out of sight; the root clips what sticks out.
        emitter->setEmitter(EmitterShape::line, {width / 2, height + 10}, {1.1 * width, 1});
        emitter->setRenderMode(EmitterRenderMode::oldestLast);
        sky.addSublayer(emitter);
    }
    // The cast holds because nothing but this function adds a layer to the sky.
    return static_cast<CAEmitterLayer&>(*sky.sublayers().front());
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto [width, height] = context.area.size;
    const double speed = height / 7;
    // At a width of 1280 the scale is 0.256, which makes the 96 pixel crystal about 25 points
    // wide. Below a width of 400 the minimum applies.
    const CAEmitterCell crystal = crystalCell(speed, std::max(0.08, width / 5000));
    const CAEmitterCell dot = dotCell(speed, std::max(0.06, width / 3500));

    auto root = plainLayer(context.area);
    root->setMasksToBounds(true);
    auto sky = addTo(*root, plainLayer(root->bounds()));
    // The flakes melt away before they reach the caption.
    const CGColor& night = context.palette.background;
    // Added after the sky so that it covers the flakes, and before the line, which stays clear of
    // it.
    root->addSublayer(
        gradientLayer({0, 0, width, 2 * aboveCaption(context).minY()}, {{night, night.withAlpha(0)}, {0.3, 1}}));
    auto line = addTo(*root,
        stroked(CGPath::line({0.02 * width, height - 4}, {0.98 * width, height - 4}), context.palette.accent,
            {.width = 3, .dashes = {10, 8}}));

    return captionedSteps(context, root, captions, 0, [=](int step, double) {
        // The line is hidden at step 0, full at step 1 and faint from step 2 on, once snow falls.
        jump(*line, CALayer::opacityKey, step < 2 ? step : 0.3);
        if (step < 2)
            sky->removeAllSublayers(); // an emitter that merely stops would let its flakes fall on
        else
            emitterOf(*sky).setCells(step == 2 ? std::vector{crystal} : std::vector{dot, crystal});
    });
}

}
