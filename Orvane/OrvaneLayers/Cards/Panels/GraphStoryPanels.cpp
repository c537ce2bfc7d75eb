/*
 * Builds two looping panels: a patent that falls into a drawer and is stamped, and a graph that
 * pulses over the slide's picture. Layers are stacked from back to front and given their loops at
 * once, so nothing has to drive them later. The paper and the stamp have separate loops, which
 * keep together because both last filingTime.
 */
#include "OrvaneLayers/Cards/Panels/Panel.h"

namespace Orvane::CardPanels {

namespace {

constexpr CGColor backdrop = CGColor::gray(0.12);
constexpr double filingTime = 6.5;

/// The edges of a graph whose nodes are given as parts of `size`.
CGPath edgesPath(std::span<const CGPoint> nodes, std::span<const Edge> edges, CGSize size)
{
    // The path is scaled before it is stroked, so lines keep their width in any shape. Edges index
    // the nodes unchecked, so their numbers must be below the count of nodes.
    CGPath path;
    for (const auto [from, to] : edges)
        path.moveTo(nodes[from]).lineTo(nodes[to]);
    return path.transformed(CGAffineTransform::scale(size.width, size.height));
}

/// The first page of a patent: a heading, three lines and a small graph.
CALayerPtr makePaper(const Panel& panel, const CGRect& frame)
{
    constexpr CGColor white = CGColor::rgb(0.97, 0.96, 0.93);
    constexpr CGColor ink = CGColor::rgb(0.3, 0.34, 0.45);
    constexpr CGColor pen = CGColor::rgb(0.25, 0.27, 0.34);
    constexpr CGPoint nodes[]{{0.22, 0.56}, {0.5, 0.62}, {0.78, 0.56}, {0.36, 0.45}, {0.66, 0.44}};
    constexpr Edge edges[]{{0, 1}, {1, 2}, {0, 3}, {1, 3}, {1, 4}, {2, 4}};
    const auto [w, h] = frame.size;
    auto paper = shadowed(plainLayer(frame, white, 5), 0.4, 8, 3);

    paper->addSublayer(panel.line("PROVISIONAL", Face::bold, 0.09 * h, ink, {0.1 * w, 0.865 * h, 0.8 * w, 0.11 * h}));
    paper->addSublayer(plainLayer({0.1 * w, 0.83 * h, 0.8 * w, 0.025 * h}, ink, 2));
    for (const auto& [y, length] : {std::pair{0.78, 0.8}, {0.735, 0.8}, {0.69, 0.5}})
        paper->addSublayer(plainLayer({0.1 * w, y * h, length * w, 0.018 * h}, CGColor::rgb(0.72, 0.73, 0.77), 1));
    paper->addSublayer(stroked(edgesPath(nodes, edges, frame.size), pen, {.width = 1.5}));
    // Added after the edges, so that the filled discs cover the ends of the lines.
    for (const CGPoint node : nodes)
        paper->addSublayer(bordered(disc({node.x * w, node.y * h}, 0.075 * w, white), 2, pen));
    return paper;
}

CALayerPtr makeStamp(const Panel& panel, const CGRect& frame)
{
    constexpr CGColor red = CGColor::rgb(0.86, 0.24, 0.24);
    const auto [w, h] = frame.size;
    auto stamp = bordered(plainLayer(frame, {}, 6), 3, red);
    stamp->addSublayer(panel.line("FILED", Face::bold, 0.44 * h, red, {0, 0.4 * h, w, 0.54 * h}));
    stamp->addSublayer(panel.line("3 JUN 2018", Face::bold, 0.3 * h, red, {0, 0.08 * h, w, 0.38 * h}));
    // The tilt stays through the thump, which animates only scale and opacity.
    stamp->setValue("transform.rotation.z", -0.2);
    stamp->setOpacity(0);
    return stamp;
}

/// Softly from each value to the next.
CAKeyframeAnimation filingKeyframes(const KeyPath& path, std::vector<LayerValue> values, std::vector<double> times)
{
    return easedLoop(path, std::move(values), filingTime, std::move(times));
}

/// The slide's picture, which breathes and drifts while a light sweeps across it.
CALayerPtr makeLivingPicture(const Panel& panel, const DemoContext& context)
{
    constexpr double drift = 0.03;
    const double w = panel.w;
    auto card = plainLayer(panel.root->bounds(), backdrop, 14);
    card->setMasksToBounds(true);
    // Wider than the card by the drift on each side, so no edge is bared: at a width of 400 the
    // picture is 424 wide, and its centre moves between 188 and 212.
    const auto picture = addTo(
        *card, pictureLayer(card->bounds().inset(-drift * w, 0), context.picture, ContentsGravity::resizeAspectFill));
    if (!context.picture)
        picture->setBackgroundColor(context.palette.accent.withAlpha(0.5));
    picture->add(fromTo("transform.scale", 1, 1.12, swaying(6)), "breathe");
    picture->add(fromTo("position.x", (0.5 - drift) * w, (0.5 + drift) * w, swaying(7)), "drift");

    const CGGradient light{{CGColor::white(0), CGColor::white(0.28), CGColor::white(0)}};
    // The band is half a panel wide and its centre runs from -0.3 to 1.3 of the width, so it is
    // out of sight when the loop starts again.
    addTo(*card, gradientLayer(panel.part(-0.55, 0, 0.5, 1), light, {0, 0.5}, {1, 0.5}))
        ->add(fromTo("position.x", -0.3 * w, 1.3 * w, softLoop(4, 1)), "sweep");
    return card;
}

}

CALayerPtr filingScene(const DemoContext& context, const CGRect& frame)
{
    const Panel panel(context, frame);
    const double width = 0.44 * panel.w;
    // A low panel limits the height: at 400 x 600 the paper is about 176 x 232, at 600 x 400 it is
    // 264 x 288.
    const double height = std::min(0.72 * panel.h, 1.32 * width);
    // The paper's lower edge comes to lie 0.04 of its height below the top of the drawer's front,
    // which hides it.
    const CGPoint rest{panel.w / 2, 0.2 * panel.h + 0.46 * height};
    panel.add(plainLayer(panel.root->bounds(), backdrop, 14));
    panel.add(plainLayer(panel.part(0.17, 0.02, 0.66, 0.36), CGColor::rgb(0.2, 0.21, 0.27), 10));
    const auto paper = panel.add(makePaper(panel, CGRect::around(rest, {width, height})));
    // Must come after the paper and before the stamp: the paper then stands inside the drawer, and
    // the stamp lies on top.
    panel.add(plainLayer(panel.part(0.17, 0.02, 0.66, 0.18).inset(-4, 0), CGColor::rgb(0.27, 0.29, 0.37), 10));
    const auto stamp
        = panel.add(makeStamp(panel, CGRect::around(rest - CGPoint{0, 0.27 * height}, {0.7 * width, 0.24 * height})));

    // The paper starts partly above the panel, lands after 2.21 seconds and swings slightly past
    // upright. It has faded by 0.97 of the loop, so the jump back to the start is not seen.
    const CAAnimationGroup file{
        {
            filingKeyframes("position.y", {panel.h - 0.36 * height, rest.y, rest.y, rest.y}, {0, 0.34, 0.95, 1}),
            filingKeyframes("transform.rotation.z", {0.3, -0.04, 0, 0}, {0, 0.3, 0.38, 1}),
            keyframes("opacity", {0, 1, 1, 0, 0}, {0, 0.02, 0.9, 0.97, 1}),
        },
        loop(filingTime),
    };
    // The stamp waits unseen until 3.25 seconds, when the paper has landed, dips to 0.94 of its
    // size and settles at 3.9. Both fade from 5.85 seconds on, so the best moment of 5 in
    // CardsWithScene shows the paper stamped.
    const CAAnimationGroup thump{
        {
            filingKeyframes("transform.scale", {2.4, 2.4, 0.94, 1, 1}, {0, 0.5, 0.56, 0.6, 1}),
            keyframes("opacity", {0, 0, 1, 1, 0, 0}, {0, 0.5, 0.54, 0.9, 0.97, 1}),
        },
        loop(filingTime),
    };
    paper->add(file, "file");
    stamp->add(thump, "stamp");
    return panel.root;
}

CALayerPtr pictureGraph(const DemoContext& context, const CGRect& frame)
{
    constexpr CGPoint nodes[]{{0.12, 0.82}, {0.3, 0.9}, {0.24, 0.66}, {0.46, 0.78}, {0.4, 0.56}};
    constexpr Edge edges[]{{0, 2}, {1, 2}, {1, 3}, {2, 4}, {3, 4}};
    const Panel panel(context, frame);
    panel.add(makeLivingPicture(panel, context));
    panel.add(stroked(edgesPath(nodes, edges, frame.size), CGColor::white(0.7), {.width = 3}));
    for (int i = 0; i < std::ssize(nodes); ++i) {
        // The pulse peaks at 0.15 of 3 seconds, which is 0.45; the second value for loop rises by
        // as much from node to node, from 0 to 1.8.
        panel.add(bordered(disc(panel.at(nodes[i]), 0.05 * panel.w, context.palette.accent), 2, CGColor::white()))
            ->add(keyframes("transform.scale", {1, 1.7, 1, 1}, {0, 0.15, 0.3, 1}, loop(3, 0.45 * i)), "glow");
    }
    return panel.root;
}

}
