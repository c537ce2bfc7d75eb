/*
 * Describes particle effects as cells, each a kind of particle with its rates and speeds, and
 * hands them to an emitter layer that does the moving. Confetti falls from a line above the slide
 * and is ended by an animation of the layer's birth rate. The three fires differ in the shape they
 * burn along and pass through `fire`, which gives their cells the picture and the blending. In the
 * fires, lengths and speeds grow with `scale` while times and rates don't, so a larger fire keeps
 * its rhythm.
 */
#include "OrvaneLayers/Kit/Emitters.h"

#include "Core/MediaClock.h"
#include "Graphics/CGContext.h"

#include <numbers>

namespace Orvane {

namespace {

constexpr double pi = std::numbers::pi;

EmitterLayerPtr fire(CGSize size, std::vector<CAEmitterCell> cells, const CGImage& particle)
{
    // The makers leave the contents out, as all the cells of a fire share one picture and differ
    // by colour and motion.
    for (CAEmitterCell& cell : cells)
        cell.contents = particle;
    auto emitter = emitterLayer({{}, size}, std::move(cells), 0);
    // Overlapping particles add their light, so the fire is brightest where they are densest.
    emitter->setRenderMode(EmitterRenderMode::additive);
    return emitter;
}

const CGImage& chip()
{
    // Drawn at the first call and then shared. It is white because a cell's colour multiplies its
    // picture, so one chip serves all colours.
    static const CGImage image = CGContext::picture({14, 22}, 1, [](CGContext& context) {
        context.setFill(CGColor::white());
        context.fill(CGPath::roundedRect({0, 0, 14, 22}, 2));
    });
    return image;
}

}

EmitterLayerPtr SlideEffects::makeConfetti(CGSize size, double scale)
{
    constexpr std::array colors{CGColor::rgb(1, 0.36, 0.36), CGColor::rgb(1, 0.78, 0.25),
        CGColor::rgb(0.35, 0.85, 0.55), CGColor::rgb(0.35, 0.65, 1), CGColor::rgb(0.78, 0.5, 1),
        CGColor::rgb(1, 0.55, 0.8)};
    std::vector<CAEmitterCell> cells;
    for (const CGColor& color : colors) {
        // A cell has one base colour, hence one for each. At a layer rate of 1 the six give 84
        // chips a second. In 6 seconds a chip loses 0.72 of its opacity, so it is still faintly
        // there when it ends.
        cells.push_back({
            .contents = chip(),
            .color = color,
            .birthRate = 14,
            .lifetime = 6,
            .velocity = 260,
            .velocityRange = 140,
            .emissionRange = pi / 3,
            .yAcceleration = -320,
            .scale = 0.5 * std::min(scale, 2.0),
            .scaleRange = 0.25,
            .spin = 2,
            .spinRange = 6,
            .alphaSpeed = -0.12,
        });
    }
    auto confetti = emitterLayer({{}, size}, std::move(cells), 0);
    confetti->setName("confetti");
    // Just above the top edge and as wide as the slide, so the chips appear out of sight and fall
    // in.
    confetti->setEmitter(EmitterShape::line, {0.5 * size.width, size.height + 12}, {size.width, 1});
    return confetti;
}

void SlideEffects::burstConfetti(CAEmitterLayer& confetti, double delay, double duration)
{
    // The rate stays at 1 for 97 percent of the time and then drops to 0. For 4 seconds that is
    // 3.88. Chips already in the air live out their 6 seconds. A second burst replaces the first,
    // as both use the same key.
    confetti.add(
        CAKeyframeAnimation{
            .keyPath = "birthRate",
            .values = {1, 1, 0},
            .keyTimes = {0, 0.97, 1},
            .timing = {.beginTime = CACurrentMediaTime() + delay,
                .duration = duration,
                .fillMode = FillMode::both,
                .removedOnCompletion = false},
        },
        "burst");
}

EmitterLayerPtr FireEmitters::makeAreaFire(const CGImage& particle, CGSize size, double scale)
{
    // Green and blue fall while red stays, so a flame turns from orange to red. Over 0.9 seconds
    // green goes from 0.55 to 0.235 and the opacity from 0.75 to 0.3, as the flame shrinks and is
    // drawn upwards.
    const CAEmitterCell flame{
        .color = CGColor::rgb(1, 0.55, 0.14, 0.75),
        .birthRate = 420,
        .lifetime = 0.9,
        .lifetimeRange = 0.3,
        .velocity = 55 * scale,
        .velocityRange = 30 * scale,
        .emissionRange = 2 * pi,
        .yAcceleration = 60 * scale,
        .scale = 0.55 * scale,
        .scaleRange = 0.2 * scale,
        .scaleSpeed = -0.3 * scale,
        .greenSpeed = -0.35,
        .blueSpeed = -0.5,
        .alphaSpeed = -0.5,
    };
    const CAEmitterCell ember{
        .color = CGColor::rgb(1, 0.92, 0.55, 0.9),
        .birthRate = 160,
        .lifetime = 0.6,
        .velocity = 25 * scale,
        .emissionRange = 2 * pi,
        .yAcceleration = 40 * scale,
        .scale = 0.3 * scale,
        .scaleRange = 0.1 * scale,
        .alphaSpeed = -0.9,
    };
    auto emitter = fire(size, {flame, ember}, particle);
    // Centred and of full size, so particles are born all over the area.
    emitter->setEmitter(EmitterShape::rectangle, {size.width / 2, size.height / 2}, size);
    return emitter;
}

EmitterLayerPtr FireEmitters::makePointFire(const CGImage& particle, CGSize size, double scale)
{
    // Opacity falls by 0.81 in 0.9 seconds from 0.8, so a flame of average life fades out just as
    // it ends, without a pop.
    const CAEmitterCell flame{
        .color = CGColor::rgb(1, 0.55, 0.14, 0.8),
        .birthRate = 160,
        .lifetime = 0.9,
        .lifetimeRange = 0.3,
        .velocity = 28 * scale,
        .velocityRange = 18 * scale,
        .emissionRange = 2 * pi,
        .yAcceleration = 30 * scale,
        .scale = 0.65 * scale,
        .scaleRange = 0.2 * scale,
        .scaleSpeed = -0.5 * scale,
        .greenSpeed = -0.5,
        .blueSpeed = -0.6,
        .alphaSpeed = -0.9,
    };
    const CAEmitterCell spark{
        .color = CGColor::rgb(1, 0.93, 0.6),
        .birthRate = 80,
        .lifetime = 0.5,
        .velocity = 12 * scale,
        .emissionRange = 2 * pi,
        .scale = 0.32 * scale,
        .alphaSpeed = -1.6,
    };
    auto emitter = fire(size, {flame, spark}, particle);
    // The point starts at the layer's origin, and `size` gives only the frame. Moving the
    // emitter's position moves the fire.
    emitter->setEmitter(EmitterShape::point, {});
    return emitter;
}

EmitterLayerPtr FireEmitters::makeLineFire(
    const CGImage& particle, CGSize size, CGPoint place, double length, double scale)
{
    // Thin and slow to go: it grows from 1.4 to 3.4 times `scale` in 4 seconds, while its opacity
    // of 0.1 is used up after about 3.3.
    const CAEmitterCell smoke{
        .color = CGColor::rgb(0.5, 0.5, 0.55, 0.1),
        .birthRate = 8,
        .lifetime = 4,
        .velocity = 70 * scale,
        .velocityRange = 30 * scale,
        .emissionLongitude = pi,
        .emissionRange = 0.4,
        .scale = 1.4 * scale,
        .scaleSpeed = 0.5 * scale,
        .alphaSpeed = -0.03,
    };
    const CAEmitterCell flame{
        .color = CGColor::rgb(1, 0.5, 0.12, 0.6),
        .birthRate = 110,
        .lifetime = 2.2,
        .lifetimeRange = 0.5,
        .velocity = 150 * scale,
        .velocityRange = 70 * scale,
        .emissionLongitude = pi,
        .emissionRange = 0.3,
        .yAcceleration = 45 * scale,
        .scale = 1.3 * scale,
        .scaleRange = 0.4 * scale,
        .scaleSpeed = -0.35 * scale,
        .greenSpeed = -0.38,
        .blueSpeed = -0.5,
        .alphaSpeed = -0.28,
    };
    // The only cell here with a downward pull, so sparks slow down and arc over while the flames
    // are still lifted.
    const CAEmitterCell spark{
        .color = CGColor::rgb(1, 0.85, 0.4),
        .birthRate = 28,
        .lifetime = 2.4,
        .lifetimeRange = 0.8,
        .velocity = 190 * scale,
        .velocityRange = 110 * scale,
        .emissionLongitude = pi,
        .emissionRange = 0.6,
        .yAcceleration = -60 * scale,
        .scale = 0.12 * scale,
        .scaleRange = 0.06 * scale,
        .alphaSpeed = -0.4,
    };
    auto emitter = fire(size, {smoke, flame, spark}, particle);
    // `place` is the middle of the line and `length` its width, both in the layer's coordinates
    // and not multiplied by `scale`.
    emitter->setEmitter(EmitterShape::line, place, {length, 1});
    return emitter;
}

}
