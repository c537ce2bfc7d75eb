/*
 * Grows a graph from its nodes, then its edges, and finally sends a small disc along the ring. The
 * tables hold fractions of the slide and indices into the nodes, and `makeGraph` turns them into
 * points once, for the discs, the lines and the traveller's path alike. The delays in `start` are
 * tuned to each other, so a change to the number of nodes or edges may call for new ones.
 */
#include "Core/MediaClock.h"
#include "OrvaneLayers/History/PeriodEntry/Opening.h"
#include "OrvaneLayers/History/PeriodEntry/PeriodEntry.h"

namespace Orvane {

namespace {

/// As parts of the slide's sides. The first five form a ring.
constexpr std::array<CGPoint, 8> nodes{{
    {0.62, 0.82},
    {0.8, 0.7},
    {0.9, 0.45},
    {0.72, 0.33},
    {0.55, 0.55},
    {0.66, 0.14},
    {0.88, 0.18},
    {0.5, 0.3},
}};
// The traveller's path takes this many places from the front of `nodes`, so the ring's nodes have
// to stay first and in order.
constexpr int ringSize = 5;
// Pairs of indices into `nodes`. Their order is also the order in which the lines are drawn.
constexpr std::pair<int, int> edges[]{{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 0}, {4, 7}, {3, 5}, {2, 6}, {5, 6}, {1, 4}};

CALayerPtr disc(CGPoint center, double side, const CGColor& color)
{
    return plainLayer(CGRect::around(center, {side, side}), color, side / 2);
}

}

DemoLayer PeriodEntry::makeGraph(const DemoContext& context)
{
    const Opening opening(Period::graph, context);
    const auto [w, h] = opening.size;
    std::vector<CGPoint> places;
    for (const CGPoint node : nodes)
        places.push_back({node.x * w, node.y * h});

    // The lines are added before the discs, so that the discs cover their ends.
    std::vector<CALayerPtr> lines;
    for (const auto& [from, to] : edges) {
        lines.push_back(stroked(
            CGPath::line(places[from], places[to]), context.palette.secondary.withAlpha(0.7), {.width = h / 360}));
        opening.root->addSublayer(lines.back());
    }
    std::vector<CALayerPtr> discs;
    for (const CGPoint place : places) {
        discs.push_back(disc(place, 0.036 * h, context.palette.accent));
        opening.root->addSublayer(discs.back());
    }
    const auto traveller = disc(places.front(), 0.022 * h, Hue::orange);
    opening.root->addSublayer(traveller);
    opening.root->addSublayer(opening.label(title(opening.period), Opening::font, opening.fontSize,
        context.palette.title, {opening.corner.x, opening.corner.y, 0.5 * w, 1.25 * opening.fontSize}));
    // Narrower than the default, because the nodes take up the right half of the slide.
    const auto showTitle = opening.addTitleCard({.width = 0.42 * w});
    return {
        .layer = opening.root,
        .start =
            [=] {
                for (int i = 0; i < std::ssize(discs); ++i) {
                    springFrom(*discs[i], "transform.scale", 0, {.stiffness = 180, .delay = 0.14 * i});
                    changeFrom(*discs[i], CALayer::opacityKey, 0, {.duration = 0.2, .delay = 0.14 * i});
                }
                // Each line starts after both of its discs have begun to appear. The last of the
                // ten starts at 1.95 seconds and is done at 2.45, just before the traveller sets
                // out.
                for (int i = 0; i < std::ssize(lines); ++i)
                    changeFrom(*lines[i], CAShapeLayer::strokeEndKey, 0, {.duration = 0.5, .delay = 0.6 + 0.15 * i});
                CAMediaTiming travel = looping(2.4);
                // A begin time is a point on the media clock, not a delay, so it has to be taken
                // when the slide starts rather than when it is built.
                travel.beginTime = CACurrentMediaTime() + 2.6;
                // Paced, so the speed is the same on long and short sides. The path starts at the
                // first place, where the traveller already sits.
                traveller->add(CAKeyframeAnimation{.keyPath = CALayer::positionKey,
                                   .calculationMode = CalculationMode::paced,
                                   .path = CGPath::lines(std::span(places).first(ringSize)),
                                   .timing = travel},
                    "travel");
                changeFrom(*traveller, CALayer::opacityKey, 0, {.duration = 0.3, .delay = 2.6});
                showTitle(1.6);
            },
    };
}

}
