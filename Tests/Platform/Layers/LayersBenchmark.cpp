/*
 * Measures how long the engine takes to work out and paint one frame of five animated scenes, each
 * at two window sizes. A scene is a function that builds a layer tree for a given size; show()
 * puts it on a clock moved by hand, commits it once and then times nothing but frames at rising
 * times. The scenes load different parts: many turning paths, one zoom over many layers, masked
 * particles, shadowed text, and a single huge path.
 */
#include "Core/MediaClock.h"
#include "Core/Memory.h"
#include "Layers/CAEmitterLayer.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATextLayer.h"
#include "Layers/LayerTree.h"

#include <benchmark/benchmark.h>
#include <numbers>

// Being a static's initializer, the call runs before main and so before the first benchmark; the
// comma drops its result and leaves true for the constant.
[[maybe_unused]] static const bool isLikeTheProgram = (Platform::keepMemoryBetweenFrames(), true);

using namespace Platform;

/// Pictures of the engine alone, each a sixtieth of a second after the one before: the walk through the tree, and the
/// painting. Compare changes side by side in one run, since the machine's other work shows in the figures.

namespace {

using Build = CALayerPtr (*)(CGSize size);

CALayerPtr plain(const CGRect& frame)
{
    auto layer = std::make_shared<CALayer>();
    layer->setFrame(frame);
    return layer;
}

CGColor hue(int number, double alpha = 1)
{
    // Steps of 0.618 around the colour circle keep neighbours apart: 1, 2 and 3 give the hues
    // 0.618, 0.236 and 0.854.
    const QColor color = QColor::fromHsvF(std::fmod(number * 0.618f, 1.0f), 0.7f, 0.95f);
    return CGColor::rgb(color.redF(), color.greenF(), color.blueF(), alpha);
}

CAMediaTiming endless(double duration)
{
    return {.duration = duration, .repeatCount = CAMediaTiming::forever};
}

CALayerPtr turningShapes(CGSize size)
{
    const auto root = plain({{}, size});
    const double side = size.height / 7;
    for (int i = 0; i < 300; ++i) {
        const auto shape = std::make_shared<CAShapeLayer>();
        shape->setBounds({0, 0, side, side * 0.7});
        // Two different steps, cut to their fractions, strew the shapes without a random
        // generator, so each run paints the same picture: in 1280 x 720, shape 1 lies near (791,
        // 298).
        shape->setPosition({std::fmod(i * 0.618, 1) * size.width, std::fmod(i * 0.414, 1) * size.height});
        shape->setPath(CGPath::roundedRect(shape->bounds(), side / 8));
        shape->setFill(hue(i, 0.5));
        // A full turn ends where it began, so the repeat shows no jump; the turns last 4 to 10
        // seconds, which keeps the shapes out of step.
        shape->add(CABasicAnimation{.keyPath = "transform.rotation.z",
                       .fromValue = 0.0,
                       .toValue = 2 * std::numbers::pi,
                       .timing = endless(4 + i % 7)},
            "turn");
        root->addSublayer(shape);
    }
    return root;
}

CALayerPtr zoomOverLayers(CGSize size)
{
    const auto root = plain({{}, size});
    const auto map = plain({{}, size});
    for (int i = 0; i < 400; ++i) {
        const double width = size.width / 20, height = size.height / 20;
        // i / 20 is a whole-number division made before the product, and so gives the row: card 21
        // stands in column 1 of row 1, at (64, 36) in 1280 x 720.
        const auto card = plain({i % 20 * width, i / 20 * height, width * 0.9, height * 0.9});
        card->setBackgroundColor(hue(i));
        card->setCornerRadius(height / 5);
        card->setBorder(1, CGColor::white());
        map->addSublayer(card);
    }
    // The one animation sits on the parent, so all 400 cards change place and size in each frame
    // without an animation of their own.
    map->add(CABasicAnimation{.keyPath = "transform.scale",
                 .fromValue = 1.0,
                 .toValue = 4.0,
                 .timing = {.duration = 3, .repeatCount = CAMediaTiming::forever, .autoreverses = true}},
        "zoom");
    root->addSublayer(map);
    return root;
}

std::shared_ptr<CATextLayer> text(const QString& words, double size, const CGRect& frame)
{
    const Platform::StyledText styled(
        words, Platform::fontNamed("HelveticaNeue-Bold", size), CGColor::white(), Platform::TextAlignment::center);
    auto layer = std::make_shared<CATextLayer>(styled, 1);
    layer->setFrame(frame);
    return layer;
}

CGImage softDot(int size)
{
    QImage dot(size, size, QImage::Format_ARGB32_Premultiplied);
    for (int i = 0; i < size * size; ++i) {
        const double distance = std::hypot(i % size - size / 2.0 + 0.5, i / size - size / 2.0 + 0.5) / (size / 2.0);
        // White divided by 255 is 0x01010101, so the product puts the same number into all four
        // bytes, which is white already multiplied by its alpha. The corners lie farther than 1
        // from the middle, and max() keeps them at 0 instead of below it.
        dot.setPixel(i % size, i / size, qRgba(255, 255, 255, 255) / 255 * int(255 * std::max(0.0, 1 - distance)));
    }
    return CGImage(dot);
}

CALayerPtr particlesInLetters(CGSize size)
{
    const auto root = plain({{}, size});
    const auto fire = std::make_shared<CAEmitterLayer>();
    fire->setFrame({{}, size});
    fire->setEmitter(EmitterShape::rectangle, fire->bounds().center(), size);
    fire->setRenderMode(EmitterRenderMode::additive);
    // At 400 births a second and 2 seconds of life, about 800 particles live at once; their alpha
    // falls from 0.75 to 0.15 by the end.
    fire->setCells({{
        .contents = softDot(64),
        .color = CGColor::rgb(1, 0.55, 0.14, 0.75),
        .birthRate = 400,
        .lifetime = 2,
        .velocity = size.height / 12,
        .emissionRange = 2 * std::numbers::pi,
        .scale = size.height / 1000,
        .scaleRange = size.height / 2000,
        .alphaSpeed = -0.3,
    }});
    fire->setMask(text("Letters", size.height / 3, {0, size.height / 3, size.width, size.height / 2}));
    root->addSublayer(fire);
    return root;
}

/// Cards with a shadow and some lines, gliding to and fro.
CALayerPtr textBoxes(CGSize size)
{
    const auto root = plain({{}, size});
    for (int i = 0; i < 60; ++i) {
        const double width = size.width / 10, height = size.height / 6;
        const auto card = plain({i % 10 * width, i / 10 * height, width * 0.9, height * 0.9});
        card->setBackgroundColor(hue(i));
        card->setCornerRadius(height / 10);
        card->setShadow(CGColor::black(), 0.5, height / 15, {0, -height / 20});
        card->addSublayer(text("A few words on several lines", height / 7, card->bounds().inset(height / 20)));
        // With no start or end given, the glide adds to the place each card already has. The time
        // depends on the column alone, as rows are ten cards long: 2 seconds in columns 0 and 5, 6
        // in columns 4 and 9.
        card->add(CABasicAnimation{.keyPath = "position.y",
                      .byValue = height / 3,
                      .timing = {.duration = 2.0 + i % 5, .repeatCount = CAMediaTiming::forever, .autoreverses = true}},
            "glide");
        root->addSublayer(card);
    }
    return root;
}

/// A single path of 263,000 subpaths.
CALayerPtr squaresInOnePath(CGSize size)
{
    constexpr int across = 513;
    // At a height of 720 the pitch is about 1.4 and a square 0.7 wide, less than a pixel, so
    // nearly everything painted is an edge.
    const double pitch = size.height / across;
    CGPath path;
    for (int i = 0; i < across * across; ++i)
        path.add(CGPath::rect({i % across * pitch, i / across * pitch, pitch / 2, pitch / 2}));
    const auto shape = std::make_shared<CAShapeLayer>();
    shape->setFrame({{}, size});
    shape->setPath(path);
    shape->setFill(hue(1));
    shape->add(CABasicAnimation{.keyPath = "transform.rotation.z", .toValue = 1.0, .timing = endless(60)}, "turn");
    return shape;
}

void show(benchmark::State& state, Build build)
{
    const auto clock = std::make_shared<Platform::HandClock>();
    // The clock must be in place before build() makes the layers and their animations.
    const Platform::ClockScope scope(clock);
    const CGSize size{double(state.range(0)), double(state.range(1))};
    LayerTree tree(build(size), size, 1);
    tree.commit();
    QImage window(int(size.width), int(size.height), QImage::Format_RGB32);
    double time = clock->now() + 3; // by then as many particles live as ever
    // The clock itself stands still; only the time handed to frame() moves on. Building and
    // committing lie before the loop and are not counted.
    for (auto step : state)
        tree.frame(time += 1 / 60.0).paint(window);
}

void sizes(benchmark::internal::Benchmark* benchmark)
{
    // Each pair arrives in show() as range(0) and range(1). The processor time covers all threads
    // of the process, while the wall clock decides how many rounds are run.
    benchmark->Args({1280, 720})
        ->Args({1920, 1080})
        ->Unit(benchmark::kMillisecond)
        ->MeasureProcessCPUTime()
        ->UseRealTime();
}

BENCHMARK_CAPTURE(show, turningShapes, turningShapes)->Apply(sizes);
BENCHMARK_CAPTURE(show, particlesInLetters, particlesInLetters)->Apply(sizes);
BENCHMARK_CAPTURE(show, zoomOverLayers, zoomOverLayers)->Apply(sizes);
BENCHMARK_CAPTURE(show, textBoxes, textBoxes)->Apply(sizes);
BENCHMARK_CAPTURE(show, squaresInOnePath, squaresInOnePath)->Apply(sizes);

}
