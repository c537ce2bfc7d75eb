/*
 * Builds looping illustrations out of layers: a ball that springs to a goal, a change that spreads
 * through a graph, alternating pictures and waves that fall into step. Each panel function makes a
 * Panel for the frame, adds layers from back to front and returns its root, whose animations then
 * run without further calls. Places and sizes are parts of the panel's width and height, and y
 * grows upward. In the graph, arrows and nodes both turn graphDepth into a delay, which makes the
 * change travel.
 */
#include "OrvaneLayers/Cards/Panels/Panel.h"

#include <numbers>

namespace Orvane::CardPanels {

namespace {

// Arrows and nodes must loop with the same period, or they would drift apart after the first
// round.
constexpr double spreadPeriod = 3.6;
constexpr double levelDelay = 0.5; // a change takes this long from each level of the graph to the next

/// An arrow between the rims of two nodes. It lights up when the node that it leaves has a `depth`.
void addDependency(const Panel& panel, CGPoint from, CGPoint to, double diameter, std::optional<int> depth)
{
    // As long as a node's radius: for centres 100 apart and a diameter of 20, the factor is 0.1.
    // The lower limit of 1 avoids a division by zero where both centres coincide.
    const CGPoint rim = (to - from) * (diameter / 2 / std::max(1.0, from.distance(to)));
    panel.add(stroked(
        arrow(from + rim, to - rim, 0.22 * diameter), CGColor::white(0.35), {.width = 2, .cap = LineCap::round}));
    if (!depth)
        return;
    const auto flow = panel.add(stroked(CGPath::line(from + rim, to - rim), Hue::orange, {.width = 4}));
    // Keeps the line hidden while a delayed animation has not begun, since the model shows until
    // then.
    flow->setStrokeEnd(0);
    // The line sets off 0.43 s after its node's delay, at the peak of that node's flash, and
    // arrives at 1.08 s; the next level peaks at 0.93 s.
    flow->add(keyframes("strokeEnd", {0, 0, 1, 1, 0}, {0, 0.12, 0.3, 0.88, 1}, loop(spreadPeriod, levelDelay * *depth)),
        "flow");
}

/// Two pictures with their captions, in turn.
void addAlternatingPictures(const Panel& panel, const DemoContext& context)
{
    constexpr const char* captions[]{"many layers", "one flat picture"};
    for (int i = 0; i < 2; ++i) {
        // The opacities of the two pairs add up to 1 at each key time, so one fades in over the
        // same 0.45 s in which the other fades out.
        const double first = i == 0 ? 1 : 0;
        const auto pair = panel.add(plainLayer(panel.root->bounds()));
        pair->setOpacity(first);
        pair->add(keyframes("opacity", {first, first, 1 - first, 1 - first, first}, {0, 0.4, 0.5, 0.9, 1}, loop(4.5)),
            "fade");
        const auto picture = addTo(
            *pair, pictureLayer(panel.part(0, 0.14, 1, 0.82), context.extraPictures[i], ContentsGravity::resizeAspect));
        picture->set(CALayer::magnificationFilterKey, ContentsFilter::nearest);
        picture->setCornerRadius(10);
        picture->setMasksToBounds(true);
        pair->addSublayer(
            panel.line(captions[i], Face::bold, 0.075 * panel.h, context.palette.title, panel.part(0, 0, 1, 0.12)));
    }
}

void addGatheringSquares(const Panel& panel)
{
    constexpr CGColor colors[]{Hue::blue, Hue::teal, Hue::violet, Hue::orange, Hue::mint};
    const CGPoint center = panel.at({0.5, 0.5});
    const double side = 0.22 * panel.w;
    for (int i = 0; i < std::ssize(colors); ++i) {
        const double angle = 2 * std::numbers::pi * i / std::size(colors);
        // at() only scales, so it also turns an offset into points; the ring is an ellipse unless
        // the panel is square.
        const CGPoint home = center + panel.at({0.32 * std::cos(angle), 0.32 * std::sin(angle)});
        panel.add(plainLayer(CGRect::around(home, {side, side}), colors[i].withAlpha(0.75), 8))
            ->add(keyframes("position", {home, center, center, home}, {0, 0.4, 0.75, 1}, softLoop(4)), "gather");
    }
}

/// Two periods across the panel, around a `baseline` that is a part of its height.
CGPath wavePath(const Panel& panel, double phase, double baseline)
{
    return plotted(60, [&](double x) {
        return panel.at({x, baseline + 0.06 * std::sin(4 * std::numbers::pi * x + phase)});
    });
}

}

// The longest way from node 0, found backwards through the incoming edges, or nothing if node 0
// does not lead here. The edges must not form a cycle, or the recursion would not end. In
// harmonyGraph, node 3 gets 1 by way of node 0 and nothing by way of node 1, so its depth is 1 and
// that of nodes 5 and 6 is 2.
std::optional<int> graphDepth(int node, std::span<const Edge> edges)
{
    if (node == 0)
        return 0;
    std::optional<int> depth;
    for (const auto [from, to] : edges) {
        if (const auto before = to == node ? graphDepth(from, edges) : std::nullopt)
            depth = std::max(depth.value_or(0), *before + 1);
    }
    return depth;
}

CALayerPtr harmonyGoal(const DemoContext& context, const CGRect& frame)
{
    constexpr int ticks = 14;
    const Panel panel(context, frame);
    const double w = panel.w;
    const double h = panel.h;
    const double goal = 0.85 * w;
    for (int i = 0; i < ticks; ++i)
        panel.add(plainLayer({(0.06 + 0.88 * i / (ticks - 1)) * w, 0.2 * h, 2, 0.1 * h}, CGColor::white(0.35)));
    const auto ball = panel.add(disc(panel.at({0.12, 0.55}), 0.16 * w, Hue::orange));
    // With less damping, the ball would swing into the words beside the panel.
    ball->add(springLoop("position.x", ball->position().x, goal, 3.4, bounce(8, 0.6)), "go");
    panel.add(plainLayer({goal - 2, 0.4 * h, 4, 0.42 * h}, CGColor::white(0.8), 2));
    panel.add(panel.line("the goal", Face::bold, 0.08 * h, context.palette.title, panel.part(0.7, 0.84, 0.3, 0.1)));
    return panel.root;
}

CALayerPtr harmonyGraph(const DemoContext& context, const CGRect& frame)
{
    constexpr CGPoint nodes[]{
        {0.16, 0.84}, {0.82, 0.84}, {0.1, 0.52}, {0.5, 0.6}, {0.9, 0.5}, {0.3, 0.18}, {0.72, 0.18}};
    // Node 0 does not lead to nodes 1 and 4, so these keep the accent colour, and the arrow from 1
    // to 3 stays unlit although node 3 flashes.
    constexpr Edge edges[]{{0, 2}, {0, 3}, {1, 3}, {1, 4}, {2, 5}, {3, 5}, {3, 6}, {4, 6}};
    const Panel panel(context, frame);
    const double diameter = 0.12 * panel.w;
    const CGColor& accent = context.palette.accent;
    for (const auto [from, to] : edges)
        addDependency(panel, panel.at(nodes[from]), panel.at(nodes[to]), diameter, graphDepth(from, edges));
    for (int i = 0; i < std::ssize(nodes); ++i) {
        const auto depth = graphDepth(i, edges);
        const auto node = panel.add(
            disc(panel.at(nodes[i]), diameter, depth ? Hue::orange.withAlpha(0.35) : accent.withAlpha(0.15)));
        node->setBorder(2, depth ? Hue::orange : accent.withAlpha(0.4));
        if (depth)
            node->add(keyframes("transform.scale", {1, 1.35, 1, 1}, {0, 0.12, 0.3, 1},
                          loop(spreadPeriod, levelDelay * *depth)),
                "flash");
    }
    return panel.root;
}

CALayerPtr harmonyPictures(const DemoContext& context, const CGRect& frame)
{
    const Panel panel(context, frame);
    const auto& pictures = context.extraPictures;
    // addAlternatingPictures reads the first two pictures without a check of its own, so both must
    // be here.
    if (pictures.size() >= 2 && pictures[0] && pictures[1])
        addAlternatingPictures(panel, context);
    else
        addGatheringSquares(panel);
    return panel.root;
}

CALayerPtr harmonyWaves(const DemoContext& context, const CGRect& frame)
{
    constexpr std::pair<const char*, CGColor> waves[]{
        {"rules", Hue::blue}, {"capabilities", Hue::teal}, {"limits", Hue::violet}, {"your work", Hue::orange}};
    const Panel panel(context, frame);
    for (int i = 0; i < std::ssize(waves); ++i) {
        const auto& [word, color] = waves[i];
        const double baseline = 0.92 - 0.25 * i;
        const CGPath inStep = wavePath(panel, 0, baseline);
        // The phase of the first wave is 0, so it holds still and the others come into step with
        // it. Both paths have the same number of points, which they need to blend into each other.
        const CGPath astray = wavePath(panel, 1.4 * i, baseline);
        panel.add(stroked(inStep, color, {.width = 3, .join = LineJoin::round}))
            ->add(keyframes("path", {astray, astray, inStep, inStep, astray}, {0, 0.15, 0.5, 0.85, 1}, softLoop(5)),
                "step");
        panel.add(panel.label.hanging(word, Face::medium, 0.07 * panel.h, color, panel.at({0, baseline - 0.07})));
    }
    return panel.root;
}

}
