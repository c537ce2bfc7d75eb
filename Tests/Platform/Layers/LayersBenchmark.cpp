#include "Core/MediaClock.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/LayerTree.h"

#include <benchmark/benchmark.h>
#include <numbers>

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
    const QColor color = QColor::fromHsvF(std::fmod(number * 0.618f, 1.0f), 0.7f, 0.95f);
    return CGColor::rgb(color.redF(), color.greenF(), color.blueF(), alpha);
}

AnimationTiming endless(double duration)
{
    return {.duration = duration, .repeatCount = AnimationTiming::forever};
}

CALayerPtr turningShapes(CGSize size)
{
    const auto root = plain({{}, size});
    const double side = size.height / 7;
    for (int i = 0; i < 300; ++i) {
        const auto shape = std::make_shared<CAShapeLayer>();
        shape->setBounds({0, 0, side, side * 0.7});
        shape->setPosition({std::fmod(i * 0.618, 1) * size.width, std::fmod(i * 0.414, 1) * size.height});
        shape->setPath(CGPath::roundedRect(shape->bounds(), side / 8));
        shape->setFill(hue(i, 0.5));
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
        const auto card = plain({i % 20 * width, i / 20 * height, width * 0.9, height * 0.9});
        card->setBackgroundColor(hue(i));
        card->setCornerRadius(height / 5);
        card->setBorder(1, CGColor::white());
        map->addSublayer(card);
    }
    map->add(CABasicAnimation{.keyPath = "transform.scale",
                 .fromValue = 1.0,
                 .toValue = 4.0,
                 .timing = {.duration = 3, .repeatCount = AnimationTiming::forever, .autoreverses = true}},
        "zoom");
    root->addSublayer(map);
    return root;
}

void show(benchmark::State& state, Build build)
{
    const auto clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope(clock);
    const CGSize size{double(state.range(0)), double(state.range(1))};
    LayerTree tree(build(size), size, 1);
    tree.commit();
    QImage window(int(size.width), int(size.height), QImage::Format_RGB32);
    double time = clock->now();
    for (auto step : state)
        tree.frame(time += 1 / 60.0).paint(window);
}

void walk(benchmark::State& state, Build build)
{
    const auto clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope(clock);
    const CGSize size{double(state.range(0)), double(state.range(1))};
    LayerTree tree(build(size), size, 1);
    tree.commit();
    double time = clock->now();
    for (auto step : state)
        tree.frame(time += 1 / 60.0);
}

void sizes(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Args({1280, 720})->Args({1920, 1080})->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
}

BENCHMARK_CAPTURE(show, turningShapes, turningShapes)->Apply(sizes);
BENCHMARK_CAPTURE(show, zoomOverLayers, zoomOverLayers)->Apply(sizes);
BENCHMARK_CAPTURE(walk, turningShapes, turningShapes)->Apply(sizes);
BENCHMARK_CAPTURE(walk, zoomOverLayers, zoomOverLayers)->Apply(sizes);

}
