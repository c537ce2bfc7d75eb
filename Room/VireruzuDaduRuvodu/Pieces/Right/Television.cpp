/*
 * Draws a graph on a television screen: words in circles, joined by lines. Two constant tables
 * hold the words with their places and the links between them, and the rest is made from these.
 * Nodes and runners are both sublayers of the screen, so a node's position serves directly as the
 * end of a line or of a runner's path. The reveal sends one dot along each link, in the table's
 * order, while the nodes spring up.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

namespace {

// The place is the node's centre, with y counted from the bottom.
struct WorkArea {
    const char* word;
    CGPoint place; ///< in parts of the screen
};

// The links name these entries by index, so {0, 2} joins "spring" to "text"; after adding or
// moving an entry, renumber them. The last entry is the one painted amber.
constexpr WorkArea workAreas[]{{"spring", {0.25, 0.76}}, {"layers", {0.72, 0.76}}, {"text", {0.5, 0.6}},
    {"image", {0.22, 0.42}}, {"validation", {0.76, 0.42}}, {"round trip", {0.4, 0.22}}, {"oracle", {0.72, 0.18}}};
/// All ways lead to the oracle.
constexpr std::pair<int, int> links[]{{0, 2}, {1, 2}, {2, 3}, {2, 4}, {3, 5}, {4, 5}, {4, 6}, {5, 6}};

std::vector<CALayerPtr> makeNodes(const Palette& palette, CGSize screen)
{
    const double side = 0.27 * screen.width; // holds the longest word
    const Font font = fontNamed(Face::baskervilleBold, 0.05 * screen.width);
    std::vector<CALayerPtr> nodes;
    for (const auto& [word, place] : workAreas) {
        // The size is read before the node is added: at the seventh word it is 6, and 6 + 1
        // matches the table's length.
        const CGColor color = nodes.size() + 1 == std::size(workAreas) ? palette.amber : palette.cyan;
        auto node = Kit::outline(CGPath::ellipse({0, 0, side, side}), color, 2, palette.tvScreen);
        node->setFrame(CGRect::around({place.x * screen.width, place.y * screen.height}, {side, side}));
        node->addSublayer(
            Kit::label(word, font, palette.paper, CGRect::around(node->bounds().center(), {side, font.lineHeight()})));
        Kit::glow(*node, color, 6);
        Kit::ambient(*node, Kit::sway("shadowRadius", 2, 12, 1.8, 0.25 * nodes.size()));
        nodes.push_back(node);
    }
    return nodes;
}

/// One dot for each link; it shows only while it runs along it.
std::vector<CALayerPtr> addRunners(CALayer& screen, const CGColor& color)
{
    std::vector<CALayerPtr> runners;
    while (runners.size() < std::size(links)) {
        // The dot is centred on the screen's corner and hidden; the reveal's animations move and
        // show it without changing these resting values.
        auto dot = addTo(screen, ellipseLayer({-4, -4, 8, 8}, color));
        Kit::glow(*dot, color, 6);
        dot->setOpacity(0);
        runners.push_back(dot);
    }
    return runners;
}

}

/// A television that shows the areas of work as a graph.
Piece Pieces::tv(const Slot& slot)
{
    const Palette& palette = slot.palette;
    const Slot::Container container = slot.container(CGPath::rect);
    CALayer& face = *container.face;
    addTo(face, plainLayer(face.bounds(), palette.tvBezel, 3))->setBorder(4, palette.trim);
    auto screen = addTo(face, Kit::downward({palette.tvScreen, {0.04, 0.14, 0.2}}, face.bounds().inset(6)));
    screen->setCornerRadius(3);
    screen->setMasksToBounds(true);
    const auto [width, height] = screen->bounds().size;
    screen->addSublayer(Kit::label("Frontier map", fontNamed(Face::baskervilleBold, 0.06 * height), palette.cyan,
        {0, 0.88 * height, width, 0.09 * height}));

    const std::vector<CALayerPtr> nodes = makeNodes(palette, {width, height});
    // The lines run from centre to centre. They go in before the nodes, whose filled circles then
    // cover the ends.
    CGPath lines;
    for (const auto& [from, to] : links)
        lines.moveTo(nodes[from]->position()).lineTo(nodes[to]->position());
    screen->addSublayer(stroked(lines, palette.cyan.withAlpha(0.5), {.width = 1.5}));
    for (const CALayerPtr& node : nodes)
        screen->addSublayer(node);
    auto scanLine = addTo(*screen, plainLayer({0, 0, width, 3}, CGColor::white(0.08)));
    Kit::ambient(*scanLine, Kit::basic("position.y", 0, height, 5));

    // The runners are made once, as the closure is built, and not at each reveal. This also puts
    // them above the nodes.
    const auto reveal = [nodes, runners = addRunners(*screen, palette.amber)] {
        for (int i = 0; i < std::ssize(links); ++i) {
            const auto [from, to] = links[i];
            // Both animations act on the same dot with the same length and delay, so it fades just
            // as it arrives. The names keep them apart. The last of the eight starts at 7 * 0.12 =
            // 0.84 seconds.
            Kit::reveal(*runners[i],
                Kit::basic("position", nodes[from]->position(), nodes[to]->position(), 0.9, 0.12 * i), "run");
            Kit::reveal(*runners[i], Kit::keyframes("opacity", {1, 1, 0}, {0, 0.95, 1}, 0.9, 0.12 * i), "fade");
        }
        for (int i = 0; i < std::ssize(nodes); ++i)
            Kit::reveal(*nodes[i], Kit::spring("transform.scale", 0.4, 1, 160, 6, 0.1 * i));
    };
    return {slot.item.id, container.outer, reveal};
}

}
