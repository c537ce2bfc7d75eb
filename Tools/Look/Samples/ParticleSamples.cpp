/*
 * Scenes with particle emitters that show where particles are born, which way they fly and when
 * they end. They share sparks as the basic cell, change a copy of it, and put it into an emitter
 * layer of its own. Only runsOut uses film, since it is about moments; the others go on without
 * end.
 */
#include "Graphics/CGContext.h"
#include "Layers/CAEmitterLayer.h"
#include "Samples/Pieces.h"

#include <numbers>

using namespace Pieces;

namespace {

// A quarter turn from the x axis, which points up because y grows upwards here.
constexpr double up = std::numbers::pi / 2;

CAEmitterCell sparks(const CGColor& color)
{
    // Painted once and shared by all cells. It is white so that the color of a cell can tint it.
    static const CGImage dot = CGContext::picture({16, 16}, 1, [](CGContext& context) {
        context.setFill(CGColor::white());
        context.fillEllipse({1, 1, 14, 14});
    });
    // Over its 1.5 s a particle loses 0.6 x 1.5 = 0.9 of its alpha, so it has almost faded when it
    // ends. About 60 x 1.5 = 90 of them live at a time.
    return {.contents = dot, .color = color, .birthRate = 60, .lifetime = 1.5, .scale = 0.4, .alphaSpeed = -0.6};
}

void addEmitter(CALayer& stage, const CAEmitterCell& cell, EmitterShape shape, CGPoint position, CGSize size = {},
    EmitterMode mode = EmitterMode::volume)
{
    auto emitter = std::make_shared<CAEmitterLayer>();
    emitter->setEmitter(shape, position, size, mode);
    emitter->setCells({cell});
    stage.addSublayer(emitter);
}

void fountains(CALayer& stage)
{
    CAEmitterCell drops = sparks(blue);
    drops.velocity = 140;
    drops.velocityRange = 30;
    drops.emissionLongitude = up;
    drops.emissionRange = 0.5;
    // Pulls the drops back down: at a speed of 140 straight up, one turns after 140 / 160 = 0.875
    // s, about 61 above the cross.
    drops.yAcceleration = -160;
    addEmitter(stage, drops, EmitterShape::point, {50, 20});
    stage.addSublayer(cross({50, 20}));

    CAEmitterCell line = sparks(orange);
    line.velocity = 40;
    addEmitter(stage, line, EmitterShape::line, {145, 80}, {70, 0});
    // Half a turn sends the same particles to the other side of the line. In 1.5 s at a speed of
    // 40 they get 60 away from it.
    line.emissionLongitude = std::numbers::pi;
    addEmitter(stage, line, EmitterShape::line, {235, 80}, {70, 0});
    for (const double x : {145.0, 235.0})
        stage.addSublayer(outline(CGPath::line({x - 35, 80}, {x + 35, 80}), ink));
}

void birthPlaces(CALayer& stage)
{
    // These particles have no speed, so they stay where they were born and draw the shape itself.
    const CAEmitterCell still = sparks(green);
    const CGSize size{80, 60};
    const std::tuple<double, EmitterShape, EmitterMode> places[] = {
        {50, EmitterShape::rectangle, EmitterMode::volume},
        {140, EmitterShape::circle, EmitterMode::volume},
        {230, EmitterShape::circle, EmitterMode::outline},
    };
    for (const auto& [x, shape, mode] : places) {
        addEmitter(stage, still, shape, {x, 75}, size, mode);
        stage.addSublayer(outline(CGPath::rect(CGRect::around({x, 75}, size)), faint));
    }
}

void runsOut(CALayer& stage)
{
    film(stage, {0.5, 1, 1.5, 2, 2.5}, [](CALayer& scene) {
        auto emitter = std::make_shared<CAEmitterLayer>();
        emitter->setEmitter(EmitterShape::point, {25, 10});
        CAEmitterCell cell = sparks(red);
        cell.velocity = 80;
        cell.emissionLongitude = up;
        cell.emissionRange = 0.3;
        cell.birthRate = 30;
        emitter->setCells({cell});
        // The layer's rate multiplies the rate of the cell. At 0 nothing is born, except while the
        // burst below holds it at 1.
        emitter->setBirthRate(0);
        CABasicAnimation burst{.keyPath = "birthRate", .fromValue = 1, .toValue = 1};
        // One second at 30 gives about 30 particles. The last are born near 1 s and live 1.5 s, so
        // the scene runs empty about 2.5 s, at the last moment of the film.
        burst.timing = {.duration = 1};
        emitter->add(burst, "burst");
        scene.addSublayer(emitter);
    });
}

}

std::vector<Sample> particleSamples()
{
    return {
        {"Particles", "A fountain from the cross; rain below a line; bubbles above a line.", fountains},
        {"Where particles are born",
            "All over a rectangle; in the circle that fits into it; on the edge of that circle.", birthPlaces},
        {"Particles run out", "Born during one second, then they fly on until the last has lived its 1.5.", runsOut},
    };
}
