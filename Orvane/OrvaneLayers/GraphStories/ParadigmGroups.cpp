/*
 * Draws the groups that the demonstration fades in and out over its two panels. Layout derives the
 * panels, the rooms inside them and the type sizes from the scene, and each group function builds
 * a fresh layer from it, in scene coordinates with y pointing up. The groups do not know each
 * other, but those shown together must leave room for one another: the code panel ends below the
 * row of values because both ask valueRow for its place.
 */
#include "OrvaneLayers/GraphStories/ParadigmGroups.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/PictureKit.h"
#include "OrvaneModel/Scenes/ParadigmPlan.h"

namespace Orvane::ParadigmDemo {

using namespace PictureKit;
using namespace ParadigmPlan;

namespace {

/// A stripe across `room` that begins `depth` of its height below the top.
CGRect stripe(const CGRect& room, double depth, double height)
{
    // The origin is the lower edge, so the height is subtracted too: in a room from 0 to 100, a
    // depth of 0.24 and a height of 34 give a stripe from 42 to 76.
    return {room.minX(), room.maxY() - depth * room.height() - height, room.width(), height};
}

CGRect valueRow(const Layout& layout)
{
    // Lowered by 1.3 label sizes to make space for the caption that valueGroup writes above the
    // row. codeGroup measures from the same row, so a change here moves its panel as well.
    return stripe(layout.right, 0, 0.16 * layout.right.height()).offset(0, -1.3 * layout.labelSize);
}

/// A dot for each node of the graph, with those of the display list strewn among them.
void addNodeDots(const Canvas& canvas, const CGRect& panel)
{
    // The integer division fits a node count that is a multiple of 21. With a remainder, the last,
    // partly filled row would lie beyond the height shared out among the rows.
    constexpr int columns = 21, rows = graphNodeCount / columns;
    std::array<bool, graphNodeCount> isDisplayed{};
    // Steps of 11 scatter the marks: 3, 14, 25 and so on, wrapping round at the node count. The
    // marks fall on different dots as long as the node count is not a multiple of 11 and there are
    // no more marks than nodes.
    for (int k = 0; k < displayListNodeCount; ++k)
        isDisplayed[(3 + 11 * k) % graphNodeCount] = true;

    canvas.add(box(panel, {screenPaint.fill, green.withAlpha(0.6)}, 10));
    const double margin = 0.05 * panel.height();
    const CGSize cell{(panel.width() - 2 * margin) / columns, (panel.height() - 2 * margin) / rows};
    for (int i = 0; i < graphNodeCount; ++i) {
        const CGPoint place{margin + (i % columns + 0.5) * cell.width, margin + (i / columns + 0.5) * cell.height};
        canvas.add(disc(panel.origin + place, 0.62 * std::min(cell.width, cell.height),
            isDisplayed[i] ? purple : green.withAlpha(0.75)));
    }
}

}

Layout::Layout(const CGRect& scene, double scale)
    : scale(scale)
    , titleSize(std::clamp(0.075 * scene.height(), 14.0, 24.0))
    , labelSize(std::clamp(0.085 * scene.height(), 15.0, 26.0))
    , leftPanel(column(scene, 0, 2, 0.03 * scene.width()))
    , rightPanel(column(scene, 1, 2, 0.03 * scene.width()))
{
    const auto inside = [&](const CGRect& panel) {
        // The bottom margin is 4% and the top one 2.2 title sizes: a panel 250 high with a title
        // of 18.75 leaves 240 - 41.25 = 198.75. The floor of 1 keeps the height positive in a very
        // low panel, where the title would take more than there is.
        return CGRect{panel.minX() + 0.04 * panel.width(), panel.minY() + 0.04 * panel.height(), 0.92 * panel.width(),
            std::max(0.96 * panel.height() - 2.2 * titleSize, 1.0)};
    };
    left = inside(leftPanel);
    right = inside(rightPanel);
}

CALayerPtr oneViewGroup(const Layout& layout)
{
    const Canvas canvas{layout.scale};
    const CGRect& room = layout.left;
    const double size = layout.labelSize;
    const CGRect pair = stripe(room, 0.24, 0.34 * room.height()).inset(0.02 * room.width(), 0);
    const double gap = 0.28 * room.width();
    const CGRect view = column(pair, 0, 2, gap), layer = column(pair, 1, 2, gap);
    canvas.labelledBox("UIView", size, {blue}, view);
    canvas.labelledBox("CALayer", size, {purple}, layer);

    // The two arrows run in opposite directions through the gap between the boxes, 0.16 of the box
    // height above and below the middle. Their words go on the outer sides, so that neither lies
    // between the arrows.
    const double upper = pair.midY() + 0.16 * pair.height(), lower = pair.midY() - 0.16 * pair.height();
    canvas.add(arrowLayer({view.maxX() + 6, upper}, {layer.minX() - 6, upper}));
    canvas.add(arrowLayer({layer.minX() - 6, lower}, {view.maxX() + 6, lower}));
    canvas.text("layer", 0.85 * size, white, {view.maxX(), upper + 5, gap, 1.2 * size});
    canvas.text("delegate", 0.85 * size, white, {view.maxX(), lower - 5 - 1.2 * size, gap, 1.2 * size});

    const CGRect lifetime{pair.minX(), pair.minY() - 0.18 * room.height(), pair.width(), 10};
    canvas.add(pill(lifetime, green));
    canvas.text("one lifetime", size, green, {room.minX(), lifetime.minY() - 1.6 * size, room.width(), 1.3 * size});
    canvas.text("1 view : 1 layer", 1.05 * size, white, stripe(room, 0.03, 1.4 * size));
    return canvas.layer;
}

CALayerPtr treeGroup(const Layout& layout)
{
    struct Node {
        double offset;
        int depth;
        int parent;
    };
    // Offset counts in steps of 1.15 box widths, depth in levels, and parent is an index into this
    // table, with -1 for the root. The box at offset -0.5 begins at about 0.046 of the room's
    // width and the one at 0.5 ends at about 0.454, so the copy half a room to the right does not
    // touch the first tree.
    constexpr Node nodes[]{{0, 0, -1}, {-0.5, 1, 0}, {0.5, 1, 0}, {-0.5, 2, 1}};
    const Canvas canvas{layout.scale};
    const CGRect& room = layout.left;
    const CGSize size{0.19 * room.width(), 0.15 * room.height()};
    const CGPoint toLayers{0.5 * room.width(), 0}, half{0, size.height / 2};
    const auto viewCenter = [&](const Node& node) {
        return CGPoint{room.minX() + 0.25 * room.width() + 1.15 * node.offset * size.width,
            room.maxY() - (0.13 + 0.27 * node.depth) * room.height()};
    };

    CGPath branches, ties;
    for (const Node& node : nodes) {
        // A branch runs from the top edge of the child to the bottom edge of its parent, as y
        // points up.
        if (node.parent >= 0)
            branches.moveTo(viewCenter(node) + half).lineTo(viewCenter(nodes[node.parent]) - half);
        // Two on one level share a line, so they are set apart.
        const CGPoint start = viewCenter(node) + half * (node.depth == 1 ? 0.8 * node.offset : 0);
        // The ties of the two middle nodes start 0.4 of half a box below and above the centre,
        // which puts them 0.06 of the room's height apart.
        ties.moveTo(start).lineTo(start + toLayers);
    }
    const LineStyle branch{.width = 3, .cap = LineCap::round};
    canvas.add(stroked(branches, blue.withAlpha(0.8), branch));
    canvas.add(
        stroked(branches.transformed(CGAffineTransform::translation(toLayers.x, 0)), purple.withAlpha(0.8), branch));
    canvas.add(stroked(ties, white.withAlpha(0.7), {.width = 2.5, .cap = LineCap::round, .dashes = {8, 6}}));
    // The boxes come after the lines and cover them, since the ties run from centre to centre and
    // pass behind other boxes on the way.
    for (const Node& node : nodes) {
        canvas.labelledBox("view", 0.8 * layout.labelSize, {blue}, CGRect::around(viewCenter(node), size));
        canvas.labelledBox(
            "layer", 0.8 * layout.labelSize, {purple}, CGRect::around(viewCenter(node) + toLayers, size));
    }
    canvas.text(
        "4 views : 4 layers", 1.05 * layout.labelSize, white, {room.origin, {room.width(), 1.4 * layout.labelSize}});
    return canvas.layer;
}

CALayerPtr valueGroup(const Layout& layout)
{
    constexpr std::array names{"Content", "VStack", "HStack", "Color", "Text"};
    const Canvas canvas{layout.scale};
    const CGRect values = valueRow(layout);
    for (int i = 0; i < std::ssize(names); ++i) {
        // Each box starts to dim a sixth of the loop after the one before it. The third, with i =
        // 2, starts at 0.33, is faintest at 0.41 and is back at 0.53. Key times must not decrease
        // or pass 1, and the last box ends at 0.87, so more names need a smaller step.
        const double turn = i / 6.0;
        canvas
            .labelledBox(
                names[i], 0.72 * layout.labelSize, valuePaint, column(values, i, names.size(), 0.027 * values.width()))
            ->add(CAKeyframeAnimation{.keyPath = "opacity",
                      .values = {1, 1, 0.08, 1, 1},
                      .keyTimes = {0, turn, turn + 0.08, turn + 0.2, 1},
                      .timing = looping(3)},
                "again");
    }
    canvas.text("values: made again", 0.9 * layout.labelSize, green,
        {values.minX(), values.maxY() + 0.25 * layout.labelSize, values.width(), 1.2 * layout.labelSize});
    return canvas.layer;
}

CALayerPtr codeGroup(const Layout& layout)
{
    const QString code = "struct ContentView: View {\n"
                         "    var body: some View {\n"
                         "        VStack { ... }\n"
                         "    }\n"
                         "}";
    const Canvas canvas{layout.scale};
    const CGRect& room = layout.right;
    const double size = layout.labelSize;
    // Fills what is left between the caption at the bottom of the room and the row of values, with
    // which it shares a beat.
    const CGRect panel = CGRect::between({room.minX() + 0.04 * room.width(), room.minY() + 1.35 * size},
        {room.maxX() - 0.04 * room.width(), valueRow(layout).minY() - 0.05 * room.height()});
    canvas.add(box(panel, screenPaint, 12));
    canvas.add(fittedLabel({layout.scale}, code, Face::codeBold, 0.85 * size, green,
        panel.inset(0.04 * panel.width(), 0.07 * panel.height()), Platform::TextAlignment::left));
    canvas.text("a value, not an object", 0.9 * size, white, {room.origin, {room.width(), 1.2 * size}});
    return canvas.layer;
}

CALayerPtr graphGroup(const Layout& layout)
{
    const Canvas canvas{layout.scale};
    const CGRect& room = layout.right;
    const double size = 0.85 * layout.labelSize, lineHeight = 1.25 * size, gap = 0.014 * room.height();
    double top = room.maxY() + 2 * gap;
    const auto next = [&](double height) {
        // Hands out strips from the top down, so the order of the calls is the order on screen.
        // The cursor starts two gaps above the room, and the first strip therefore reaches one gap
        // over its top edge.
        top -= height + gap;
        return CGRect{room.minX(), top, room.width(), height};
    };
    // Dividing the width by 13.5 leaves space between up to 13 squares in a row. The gap computed
    // below takes up the rest of the width, and needs at least two views.
    const double side = std::min(0.085 * room.height(), room.width() / 13.5), layerHeight = 0.13 * room.height();

    canvas.text(QString("%1 views").arg(treeViewCount), size, green, next(lineHeight));
    const CGRect views = next(side);
    const double viewGap = (room.width() - treeViewCount * side) / (treeViewCount - 1);
    for (int i = 0; i < treeViewCount; ++i)
        canvas.add(box(column(views, i, treeViewCount, viewGap), {valuePaint.fill, green}, 0.2 * side));

    top -= 2 * gap;
    canvas.text(
        QString("graph: %1 nodes, %2 subgraphs").arg(graphNodeCount).arg(subgraphCount), size, green, next(lineHeight));
    // The dots get the height that the later strips do not need. The five gaps are one each for
    // the dots, the line and the layers, and two for the extra step below, so the layers end
    // exactly on the bottom of the room unless the floor of 1 applies.
    addNodeDots(canvas, next(std::max(top - room.minY() - lineHeight - layerHeight - 5 * gap, 1.0)));

    top -= 2 * gap;
    canvas.text(QString("%1 display list nodes (violet), %2 layers").arg(displayListNodeCount).arg(treeLayerCount),
        size, purple, next(lineHeight));
    const CGRect layers = next(layerHeight);
    for (int i = 0; i < treeLayerCount; ++i)
        canvas.labelledBox(
            "layer", 0.78 * layout.labelSize, {purple}, column(layers, i, treeLayerCount, 0.04 * room.width()));
    return canvas.layer;
}

CALayerPtr countGroup(const Layout& layout)
{
    const Canvas canvas{layout.scale};
    const double size = layout.labelSize;
    // Both columns use the same depths in rooms of equal height, so the counts to be compared
    // stand level.
    const auto addColumn = [&](const CGRect& room, const char* name, int views, int layers, const CGColor& color) {
        canvas.text(name, 1.1 * size, white, stripe(room, 0.1, 1.43 * size));
        canvas.text(QString("%1 views").arg(views), 2 * size, color, stripe(room, 0.32, 2.6 * size));
        canvas.text(QString("%1 layers").arg(layers), 2 * size, color, stripe(room, 0.6, 2.6 * size));
    };
    addColumn(layout.left, "AppKit", appKitViewCount, appKitLayerCount, blue);
    addColumn(layout.right, "SwiftUI", swiftUIViewCount, swiftUILayerCount, green);
    return canvas.layer;
}

}
