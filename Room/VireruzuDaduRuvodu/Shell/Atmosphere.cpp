/*
 * Puts particles, edge shading and flickering grain over the room, all laid out in world points
 * with y counted upwards. makeAtmosphere and makeFilmGrain return layers that run by themselves
 * once they are in a tree, and makeVignette returns a still one. burst instead adds its own
 * short-lived emitter to the layer it is given and schedules its removal.
 */
#include "VireruzuDaduRuvodu/Shell/Atmosphere.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Shell/Shell.h"

namespace VireruzuDaduRuvodu {

/// Particles that are born anywhere in the world below `height`.
static CALayerPtr drifting(double height, const CAEmitterCell& cell)
{
    auto emitter = emitterLayer(worldBounds, {cell});
    // The band rests on the bottom of the world: a height of 450 centres it at y = 225, so it
    // spans 0 to 450.
    emitter->setEmitter(EmitterShape::rectangle, {worldBounds.midX(), height / 2}, {worldBounds.width(), height});
    return emitter;
}

std::vector<CALayerPtr> makeAtmosphere(const Palette& palette)
{
    const CAEmitterCell dust{.contents = softDot(16),
        .color = {0.95, 0.88, 0.75, 0.5},
        .birthRate = 6,
        .lifetime = 16,
        .velocity = 5,
        .velocityRange = 4,
        .emissionLongitude = pi / 2,
        .emissionRange = pi,
        .scale = 0.16,
        .scaleRange = 0.1,
        .alphaSpeed = -0.02};
    // At the mean lifetime of 5 seconds the alpha has dropped by 5 × 0.2 = 1, so an ember has
    // faded out before it is removed.
    const CAEmitterCell embers{.contents = softDot(16),
        .color = palette.amber,
        .birthRate = 1.6,
        .lifetime = 5,
        .lifetimeRange = 2,
        .velocity = 22,
        .velocityRange = 10,
        .emissionLongitude = pi / 2,
        .emissionRange = pi / 5,
        .xAcceleration = 3,
        .scale = 0.14,
        .scaleSpeed = -0.02,
        .alphaSpeed = -0.2};
    const CAEmitterCell haze{.contents = softDot(64),
        .color = {0.75, 0.72, 0.85, 0.09},
        .birthRate = 0.8,
        .lifetime = 22,
        .lifetimeRange = 6,
        .velocity = 12,
        .velocityRange = 6,
        .emissionRange = pi / 8,
        .scale = 3.2,
        .scaleRange = 1.2,
        .alphaSpeed = -0.003};
    return {drifting(900, dust), drifting(450, embers), drifting(198, haze)};
}

CALayerPtr makeVignette()
{
    constexpr CGColor night{0.02, 0, 0.03};
    // Clear is given twice, so the dark starts only past the second stop. The radii exceed half
    // the stage, yet a corner still lies beyond the last stop, since 0.5/0.55 and 0.5/0.6 combine
    // to about 1.23.
    return radialGradientLayer(
        worldBounds, {{night.withAlpha(0), night.withAlpha(0), night.withAlpha(0.5)}}, {0.5, 0.5}, {1.05, 1.1});
}

CALayerPtr makeFilmGrain()
{
    constexpr double margin = 20; // more than it ever jumps
    auto grain = pictureLayer(worldBounds.inset(-margin), Kit::filmGrain(800, 450));
    grain->setOpacity(0.09);
    // Each offset lasts 0.08 seconds, so x repeats after 0.4 and y after 0.56. Five and seven
    // steps share no factor, and the pair repeats only after 35 steps, or 2.8 seconds.
    const auto jitter = [&](const QString& axis, double middle, std::initializer_list<double> offsets) {
        CAKeyframeAnimation jumps = Kit::keyframes("position." + axis, {}, {}, 0.08 * offsets.size());
        jumps.calculationMode = CalculationMode::discrete;
        for (const double offset : offsets)
            jumps.values.push_back(middle + offset);
        Kit::ambient(*grain, jumps, "grain." + axis);
    };
    jitter("x", worldBounds.midX(), {0, -14, 12, -6, 16});
    jitter("y", worldBounds.midY(), {0, 9, -13, -16, 12, 3, -8});
    return grain;
}

void burst(CALayer& world, CGPoint center)
{
    auto sparks = addTo(world,
        emitterLayer(world.bounds(),
            {{.contents = softDot(16),
                .color = {1, 0.72, 0.36},
                .birthRate = 70,
                .lifetime = 1.6,
                .lifetimeRange = 0.6,
                .velocity = 140,
                .velocityRange = 70,
                .emissionRange = 2 * pi,
                .yAcceleration = -60,
                .scale = 0.25,
                .scaleRange = 0.15,
                .scaleSpeed = -0.1,
                .alphaSpeed = -0.6}}));
    sparks->setEmitter(EmitterShape::point, center);
    // Fades the emitter's birth rate to nothing and holds it there; without the hold, sparks would
    // start again after 0.2 seconds.
    sparks->add(Kit::held(Kit::basic("birthRate", 1, 0, 0.2)), "burst");
    // The last spark can be born at 0.2 and live 1.6 + 0.6 seconds, so all are gone by 2.4.
    after(sparks, 2.5, &CALayer::removeFromSuperlayer);
}

}
