/*
 * Builds the layers of a nine-second animation and a function that plays it. DotsToGraphLayout
 * settles the final nodes and edges from the size alone; place() gives a dot its point in an
 * arrangement, and keyframes() the times when it stands there. makeOverture() puts the dots on the
 * first grid and returns a closure that adds the animations for dots, edges and labels. Key times
 * are parts of the duration, while stageTimes and begin times are in seconds.
 */
#include "OrvaneLayers/Slide/Overture.h"

#include "Core/MediaClock.h"
#include "OrvaneLayers/Kit/Shapes.h"
#include "OrvaneLayers/Palette.h"

#include <numbers>
#include <numeric>
#include <set>

namespace Orvane {

namespace {

constexpr int columns = 12;
constexpr int rows = 6;
constexpr int dotCount = columns * rows;
constexpr double duration = 9;
constexpr double holdTime = 0.45;
// Indexed by the value of Period, so it needs an entry for each.
constexpr std::array stageTimes{0.6, 2.1, 3.6, 5.1, 6.6, 8.1}; // when each arrangement stands

/// A small generator of its own keeps the graph the same everywhere.
class UnitNumbers {
public:
    double next()
    {
        // Unsigned overflow wraps, which the generator relies on. The upper 31 bits divided by
        // 2^31 give a number from 0 up to, but not including, 1.
        m_state = m_state * 6364136223846793005u + 1442695040888963407u;
        return double(m_state >> 33) / double(1u << 31);
    }

private:
    std::uint64_t m_state = 0x9E3779B97F4A7C15;
};

CGPoint gridPlace(CGSize size, int dot)
{
    // The inner division is a whole-number one: dot 50 is in column 2 of row 4. Dividing by 11 and
    // 5 puts the last column at 0.92 and the last row at 0.86.
    return {size.width * (0.08 + 0.84 * (dot % columns) / 11), size.height * (0.14 + 0.72 * (dot / columns) / 5)};
}

CGPoint place(const DotsToGraphLayout& layout, Period period, int dot)
{
    const auto [w, h] = layout.size;
    const double across = dot % columns / 11.0;
    // The six rows fold into three lanes, and half tells the first 36 dots from the rest: dot 50,
    // in row 4, has lane 1 and half 1.
    const int lane = dot / columns % 3;
    const int half = dot / 36;
    switch (period) {
    case Period::dots:
        return gridPlace(layout.size, dot);
    case Period::curves: {
        const double wave = std::sin(2 * std::numbers::pi * (1.2 * across + 0.3 * lane));
        // half plays no part here, so dots that are 36 apart share a point and each lane looks
        // like one curve of twelve dots.
        return {w * (0.06 + 0.88 * across), h * (0.26 + 0.24 * lane) + 0.11 * h * wave};
    }
    case Period::glass:
        return {w * (0.08 + 0.84 * across), h * (0.28 + 0.22 * lane + 0.06 * (half - 0.5))};
    case Period::layers:
        return {w * (0.12 + 0.6 * across + 0.07 * lane), h * (0.2 + 0.08 * half + 0.15 * lane)};
    case Period::motion: {
        // A spiral: the radius grows from 0.04 to almost 0.4 of the height, and each dot is turned
        // 0.55 radians further than the one before.
        const double radius = 0.04 * h + 0.36 * h * dot / dotCount;
        const double angle = 0.55 * dot;
        return {0.62 * w + radius * std::cos(angle), 0.42 * h + 0.8 * radius * std::sin(angle)};
    }
    case Period::graph:
        return layout.nodes[dot];
    }
    return {};
}

/// The arrangement at each key time: every one is held for a moment before the dots travel on.
struct Keyframe {
    double time; // as a part of the whole
    Period period;
};
// Gives each period two frames, one on arrival and one on leaving. The period of value 1 arrives
// at 2.1 / 9 = 0.233 and leaves at 2.55 / 9 = 0.283.
std::vector<Keyframe> keyframes()
{
    std::vector<Keyframe> frames{{0, Period::dots}};
    for (const Period period : allCases<Period>()) {
        const double time = stageTimes[std::size_t(period)];
        const bool isLast = period == Period::graph;
        frames.push_back({time / duration, period});
        // The graph is held until 1, so that the key times span the whole duration.
        frames.push_back({isLast ? 1 : (time + holdTime) / duration, period});
    }
    return frames;
}

CAMediaTimingFunction travel(Period from, Period to)
{
    if (from == to)
        return CAMediaTimingFunction::linear();
    return to == Period::motion ? CAMediaTimingFunction{{0.34, 1.45}, {0.64, 1}} // overshoots
                                : CAMediaTimingFunction::easeInEaseOut();
}

void playDot(CALayer& layer, int dot, const DotsToGraphLayout& layout, double now)
{
    const std::vector<Keyframe> frames = keyframes();
    std::vector<double> times;
    std::vector<CAMediaTimingFunction> curves;
    for (std::size_t i = 0; i < frames.size(); ++i) {
        times.push_back(frames[i].time);
        // A curve belongs to the stretch between two frames, so there is one fewer than there are
        // frames.
        if (i > 0)
            curves.push_back(travel(frames[i - 1].period, frames[i].period));
    }
    // The delay lets dot 71 run 0.85 s behind dot 0. The fill mode holds the first values until
    // then and the last ones afterwards, since the positions of the layers themselves stay on the
    // grid.
    CAAnimationGroup group{.timing = {.beginTime = now + 0.012 * dot,
                               .duration = duration,
                               .fillMode = FillMode::both,
                               .removedOnCompletion = false}};
    // All tracks share the same times and curves, so colour, depth and size change together with
    // the position, overshoot included.
    const auto follow = [&](const KeyPath& path, auto valueIn) {
        CAKeyframeAnimation animation{
            .keyPath = path, .keyTimes = times, .timingFunctions = curves, .timing = {.duration = duration}};
        for (const Keyframe& frame : frames)
            animation.values.push_back(valueIn(frame.period));
        group.animations.push_back(animation);
    };
    follow("position.x", [&](Period period) { return place(layout, period, dot).x; });
    follow("position.y", [&](Period period) { return place(layout, period, dot).y; });
    // The depths are -260, 0 and 260 by lane; the perspective set on the overture layer makes them
    // visible.
    follow("zPosition", [&](Period period) { return period == Period::layers ? (dot / columns % 3 - 1) * 260 : 0; });
    follow("backgroundColor", [](Period period) { return periodColor(period); });
    follow("transform.scale", [](Period period) { return period == Period::graph ? 1.7 : 1; });
    // Ends long before the group does, so 0.55 has to match the opacity that makeOverture() gives
    // the dot.
    group.animations.push_back(
        CABasicAnimation{.keyPath = "opacity", .fromValue = 0, .toValue = 0.55, .timing = {.duration = 0.5}});
    layer.add(group, "overture");
}

void playLabel(CALayer& label, std::size_t stage, double now)
{
    constexpr double unlit = 0.6;
    // A label lights half a second before its arrangement stands, the first at once. Stage 1 is
    // lit from 1.6 s to 3.1 s, when stage 2 takes over, and is dimmed by 3.4 s.
    const auto lights = [](std::size_t i) { return i == 0 ? 0 : stageTimes[i] - 0.5; };
    const bool isLast = stage + 1 == stageTimes.size();
    const double start = lights(stage);
    const double end = isLast ? duration : lights(stage + 1);
    label.add(
        CAKeyframeAnimation{
            .keyPath = "opacity",
            .values = {0, unlit, 1, 1, isLast ? 1 : unlit},
            .keyTimes = {0, std::max(0.0, start - 0.2) / duration, start / duration, end / duration,
                std::min(1.0, (end + 0.3) / duration)},
            .timing
            = {.beginTime = now, .duration = duration, .fillMode = FillMode::both, .removedOnCompletion = false},
        },
        "glow");
}

}

// Members are initialised in the order of their declaration, so the edges are made from finished
// nodes.
DotsToGraphLayout::DotsToGraphLayout(CGSize size)
    : size(size)
    , nodes(makeNodes(size))
    , edges(makeEdges(nodes))
{
}

// Draws random points in the region and keeps those at least `spacing` away from all kept before.
// For 1280 by 720 the spacing is about 22.
std::vector<CGPoint> DotsToGraphLayout::makeNodes(CGSize size)
{
    const CGRect region{0.38 * size.width, 0.1 * size.height, 0.56 * size.width, 0.34 * size.height}; // below the words
    const double spacing = 0.09 * std::min(region.width(), region.height());
    UnitNumbers numbers;
    std::vector<CGPoint> nodes;
    for (int attempt = 0; attempt < 20000 && nodes.size() < dotCount; ++attempt) {
        const double u = numbers.next();
        const double v = numbers.next();
        const CGPoint candidate{region.minX() + region.width() * u, region.minY() + region.height() * v};
        if (std::ranges::all_of(nodes, [&](CGPoint node) { return node.distance(candidate) >= spacing; }))
            nodes.push_back(candidate);
    }
    // If the attempts run out, places on a plain grid make up the number, whatever their distance
    // to the others. place() relies on a node for each dot.
    for (int i = 0; nodes.size() < dotCount; ++i) {
        nodes.push_back(
            {region.minX() + region.width() * (i % columns) / 11, region.minY() + region.height() * (i / columns) / 5});
    }
    return nodes;
}

std::vector<DotsToGraphLayout::Edge> DotsToGraphLayout::makeEdges(const std::vector<CGPoint>& nodes)
{
    // If nodes 3 and 7 are each other's nearest, both insert {3, 7} and the set keeps one, so no
    // line is drawn twice.
    std::set<Edge> edges;
    for (int node = 0; node < std::ssize(nodes); ++node) {
        std::vector<int> others(nodes.size());
        std::iota(others.begin(), others.end(), 0);
        std::erase(others, node);
        std::ranges::stable_sort(others, {}, [&](int other) { return nodes[node].distance(nodes[other]); });
        others.resize(std::min<std::size_t>(2, others.size()));
        for (const int other : others)
            edges.insert({std::min(node, other), std::max(node, other)});
    }
    return {edges.begin(), edges.end()};
}

DotsToGraph::Overture DotsToGraph::makeOverture(CGSize size, double scale)
{
    const auto layout = std::make_shared<const DotsToGraphLayout>(size);
    const auto [w, h] = size;
    auto overture = plainLayer({0, 0, w, h});
    overture->setName("overture");
    overture->setSublayerTransform(CATransform3D::perspective(900));

    CGPath lines;
    for (const auto& edge : layout->edges)
        lines.moveTo(layout->nodes[edge.first]).lineTo(layout->nodes[edge.second]);
    const auto edges = stroked(lines, periodColor(Period::graph).withAlpha(0.45), {.width = std::max(1.0, 0.0014 * w)});
    edges->setStrokeEnd(0);
    overture->addSublayer(edges);

    std::vector<CALayerPtr> dots;
    const double side = std::max(6.0, 0.009 * w);
    for (int i = 0; i < dotCount; ++i) {
        // The same place as in the first key frame, so nothing jumps at the start.
        dots.push_back(
            plainLayer(CGRect::around(gridPlace(size, i), {side, side}), periodColor(Period::dots), side / 2));
        dots.back()->setOpacity(0.55);
        overture->addSublayer(dots.back());
    }

    const Labels label{scale};
    std::vector<CALayerPtr> labels;
    const double fontSize = std::max(11.0, 0.017 * w);
    for (const Period period : allCases<Period>()) {
        const double width = 0.88 * w / 6;
        labels.push_back(label(title(period), Face::medium, fontSize, periodColor(period),
            {0.06 * w + int(period) * width, 0.025 * h, width, 1.5 * fontSize}));
        labels.back()->setOpacity(0);
        overture->addSublayer(labels.back());
    }

    // Captures by value, so the layout and the layers are still there when this runs after the
    // function has returned.
    const auto start = [=] {
        const double now = CACurrentMediaTime();
        for (int i = 0; i < dotCount; ++i)
            playDot(*dots[i], i, *layout, now);
        // Runs from 7.6 s to 8.7 s, around the moment at 8.1 s when the first dot reaches its
        // node.
        edges->add(
            CABasicAnimation{
                .keyPath = "strokeEnd",
                .fromValue = 0,
                .toValue = 1,
                .timing = {.beginTime = now + stageTimes.back() - 0.5,
                    .duration = 1.1,
                    .fillMode = FillMode::both,
                    .removedOnCompletion = false},
            },
            "draw");
        for (std::size_t i = 0; i < labels.size(); ++i)
            playLabel(*labels[i], i, now);
    };
    return {overture, start};
}

}
