/*
 * Reads the living layer tree into a flat list, gives each entry a row and a column, and draws the
 * list as boxes joined by curves. The list, the rows and the frames share one index, and a parent
 * always comes before its children; the layout and the order of appearance both rest on this. The
 * drawing is itself part of the tree it shows, so the old one is cleared before the walk, and the
 * walk does not open it.
 */
#include "OrvaneLayers/Closing/LayerTreeReveal.h"

#include "Layers/Commit/LayerNode.h"
#include "OrvaneLayers/Kit/Fitting.h"

#include <map>

namespace Orvane::LayerTreeReveal {

namespace {

constexpr int depthLimit = 6;
constexpr std::size_t namedKinds = 6;
constexpr double beat = 0.09; // seconds from one box to the next
constexpr double captionPart = 0.14; // of the scene's height

int countDescendants(const CALayer& layer)
{
    int count = 0;
    for (const CALayerPtr& child : layer.sublayers())
        count += 1 + countDescendants(*child);
    return count;
}

// Parents are named by index and not by reference, because the list may move in memory as it
// grows. A layer at the depth limit is listed, but what lies below it is neither listed nor
// counted.
void walk(const CALayer& layer, const CALayer& drawing, std::optional<int> parent, std::vector<LayerNode>& nodes)
{
    const int index = int(nodes.size());
    const int depth = parent ? nodes[*parent].depth + 1 : 0;
    // The drawing is known by its address and the notes by their name. Both keep a single box with
    // the number of layers inside.
    const bool folds = &layer == &drawing || layer.name() == "notes";
    nodes.push_back({layer.kind().name, layer.name(), depth, parent, folds ? countDescendants(layer) : 0});
    if (folds || depth >= depthLimit)
        return;
    for (const CALayerPtr& child : layer.sublayers())
        walk(*child, drawing, index, nodes);
}

// Children are placed before their parent, and leaves take the next free row in list order. If a
// root has a child with two leaves and then a leaf, the leaves get rows 0, 1 and 2, the inner
// child 0.5, and the root (0.5 + 2) / 2 = 1.25.
double layout(int index, const std::vector<LayerNode>& nodes, std::vector<double>& rows, double& nextRow)
{
    std::vector<double> childRows;
    for (int i = index + 1; i < std::ssize(nodes); ++i) {
        if (nodes[i].parent == index)
            childRows.push_back(layout(i, nodes, rows, nextRow));
    }
    return rows[index] = childRows.empty() ? nextRow++ : (childRows.front() + childRows.back()) / 2;
}

/// The commonest first, and equally common ones by name.
std::vector<std::pair<QString, int>> kindCounts(const std::vector<LayerNode>& nodes)
{
    std::map<QString, int> counts;
    // Folded layers count towards the kind of the layer that holds them: one with 12 inside adds
    // 13.
    for (const LayerNode& node : nodes)
        counts[node.kind] += 1 + node.folded;
    std::vector<std::pair<QString, int>> sorted(counts.begin(), counts.end());
    // The map has already sorted the kinds by name, and a stable sort keeps that order among equal
    // counts.
    std::ranges::stable_sort(sorted, std::greater(), &std::pair<QString, int>::second);
    return sorted;
}

QString title(const LayerNode& node)
{
    QString text = node.kind;
    // A node of kind "CALayer" named "slide:intro" with 3 layers folded reads "CALayer  intro +3".
    // The name is copied first, because remove changes the string in place.
    if (!node.name.isEmpty())
        text += "  " + QString(node.name).remove("slide:");
    if (node.folded > 0)
        text += " +" + QString::number(node.folded);
    return text;
}

/// A column for each depth, and no box higher than its row.
std::vector<CGRect> boxFrames(const std::vector<LayerNode>& nodes, const CGRect& room)
{
    const std::vector<double> rows = LayerTreeReveal::layout(nodes);
    // The list must not be empty here; walk always puts in at least the root.
    const int columns = std::ranges::max(nodes, {}, &LayerNode::depth).depth + 1;
    const double leaves = std::ranges::max(rows) + 1;
    // A tree with fewer than four leaves is spaced as if it had four, so two leaves in a height of
    // 600 get rows of 150 and not 300.
    const double rowHeight = room.height() / std::max(leaves, 4.0);
    const CGSize size{std::min(0.8 * room.width() / columns, 250.0), std::min(0.8 * rowHeight, 0.16 * room.height())};
    // The first column touches the left edge and the last one the right. With a single column the
    // divisor stays 1.
    const double columnStep = (room.width() - size.width) / std::max(1, columns - 1);

    std::vector<CGRect> frames;
    for (int i = 0; i < std::ssize(nodes); ++i) {
        // Row 0 is at the top and the rows are centred: with three leaves they lie one row height
        // above the middle, on it, and one below. The x counts from 0, so the room must begin
        // there.
        const CGPoint center{
            nodes[i].depth * columnStep + size.width / 2, room.midY() + (leaves / 2 - rows[i] - 0.5) * rowHeight};
        frames.push_back(CGRect::around(center, size));
    }
    return frames;
}

CALayerPtr connector(const CGRect& parent, const CGRect& child, const CGColor& color, double delay)
{
    const CGPoint start{parent.maxX(), parent.midY()}, end{child.minX(), child.midY()};
    // Both control points lie level with their ends, so the curve leaves the parent and reaches
    // the child horizontally.
    const CGPoint pull{0.7 * (end.x - start.x), 0};
    auto line = stroked(CGPath().moveTo(start).cubicTo(start + pull, end - pull, end), color, {.width = 2});
    changeFrom(*line, CAShapeLayer::strokeEndKey, 0, {.duration = 0.4, .delay = delay, .key = "draw"});
    return line;
}

CALayerPtr box(const LayerNode& node, const CGRect& frame, const Labels& label, const CGColor& accent, double delay)
{
    auto box = plainLayer(frame, CGColor::rgb(0.16, 0.18, 0.28), std::min(8.0, frame.height() / 4));
    box->setBorder(1.5, accent);
    box->addSublayer(fittedLabel(label, title(node), Face::medium, 0.1 * frame.width(), CGColor::white(),
        box->bounds().inset(0.055 * frame.width(), 0), Platform::TextAlignment::left));
    springFrom(*box, "transform.scale", 0.4, {.stiffness = 170, .damping = 12, .delay = delay, .key = "pop"});
    changeFrom(*box, CALayer::opacityKey, 0, {.duration = 0.25, .delay = delay, .key = "fade"});
    return box;
}

void draw(
    const std::vector<LayerNode>& nodes, CALayer& layer, CALayer& caption, const Labels& label, const Palette& palette)
{
    const auto [width, height] = layer.bounds().size;
    const std::vector<CGRect> frames = boxFrames(nodes, {0, captionPart * height, width, (1 - captionPart) * height});
    for (int i = 0; i < std::ssize(nodes); ++i) {
        // The parent has a smaller index, so its box has begun to appear before the line leaves
        // it.
        if (const auto parent = nodes[i].parent)
            layer.addSublayer(connector(frames[*parent], frames[i], palette.secondary.withAlpha(0.7), beat * i));
        layer.addSublayer(box(nodes[i], frames[i], label, palette.accent, beat * i));
    }
    caption.addSublayer(fittedLabel(label, summary(nodes), Face::medium, 0.022 * width, palette.secondary,
        {0, 0, width, 0.7 * captionPart * height}, Platform::TextAlignment::left));
    // Comes 0.3 s after the turn of the last box: with 40 nodes at 3.9 s.
    changeFrom(caption, CALayer::opacityKey, 0, {.duration = 0.6, .delay = beat * nodes.size() + 0.3, .key = "show"});
}

}

std::vector<LayerNode> walk(const CALayer& root, const CALayer& drawing)
{
    std::vector<LayerNode> nodes;
    walk(root, drawing, {}, nodes);
    return nodes;
}

std::vector<double> layout(const std::vector<LayerNode>& nodes)
{
    std::vector<double> rows(nodes.size());
    double nextRow = 0;
    // Starts at the root and writes its row, so the list needs at least one node.
    layout(0, nodes, rows, nextRow);
    return rows;
}

QString summary(const std::vector<LayerNode>& nodes)
{
    int total = 0;
    QStringList kinds;
    for (const auto& [kind, count] : kindCounts(nodes)) {
        // Every kind adds to the total, also those beyond the six that are named.
        total += count;
        if (std::size_t(kinds.size()) < namedKinds)
            kinds << QString::number(count) + ' ' + kind;
    }
    return QString::number(total) + " layers on screen right now.   " + kinds.join("   ");
}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto root = plainLayer(context.area);
    root->setName("reveal");
    // It is there from the start, for those who hide captions.
    const auto caption = addTo(*root, plainLayer({}));
    caption->setName("caption");

    // The weak pointer keeps this closure from holding the whole deck alive.
    const auto reveal = [caption, deckRoot = std::weak_ptr(context.deckRoot), label = Labels{context.scale},
                            palette = context.palette](CALayer& layer) {
        // Without a deck root the layer two levels up serves as the top. If that is missing too,
        // the slide stays as it is.
        CALayerPtr top = deckRoot.lock();
        if (!top && layer.superlayer())
            top = layer.superlayer()->superlayer();
        if (!top)
            return;
        // Clearing comes before the walk, so that a second showing neither counts the old boxes
        // nor draws over them. The caption goes too, and is put back last, above the boxes.
        layer.removeAllSublayers();
        caption->removeAllSublayers();
        draw(walk(*top, layer), layer, *caption, label, palette);
        layer.addSublayer(caption);
    };
    // A turn later, when the presenter has put up the notes of this slide.
    return {.layer = root, .start = [=] { after(root, 0, reveal); }};
}

}
