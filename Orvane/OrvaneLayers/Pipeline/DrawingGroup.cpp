/*
 * Compares a view of ten labels drawn as many layers with the same view flattened into one
 * picture, then lists what other frameworks offer. makeDemo picks one of two stages: one built
 * around screenshots, with diagrams of the layer trees beside them, or one drawn entirely from
 * shapes when the screenshots are missing. Both go through the same five steps, numbered by
 * `Step`, and end on the panel from makeFrameworksPanel. All looks are built in advance, and a
 * step only changes which of them are visible.
 */
#include "OrvaneLayers/Pipeline/DrawingGroup.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Showing.h"
#include "OrvaneModel/Scenes/DrawingGroupLabels.h"

namespace Orvane::DrawingGroup {

namespace {

using enum Platform::TextAlignment;

// The values serve as indices into both caption lists and into the looks of the drawn stage, and
// they are compared by order too. A new step needs its place in all of these.
enum Step { plain, flattened, plainCloseUp, flattenedCloseUp, otherFrameworks };

constexpr CGColor accent = Hue::violet;

constexpr char lastCaption[] = "The same idea: AppKit has canDrawSubviewsIntoLayer. UIKit does not.";
const QStringList screenshotCaptions{
    "Plain: eleven layers. The ten labels, and the view's own.",
    "With .drawingGroup(): three layers. The labels are one picture.",
    "Close up, plain: every label is a layer of its own, a CGDrawingLayer.",
    "Close up, with drawingGroup: one RBDrawingLayer holds all ten labels.",
    lastCaption,
};
const QStringList drawnCaptions{
    "Ten labels in a VStack: 11 layers on the Mac, the view's own and one for each label.",
    "With .drawingGroup(): the subtree is flattened into one image. On the Mac, 3 layers.",
    "Plain again, in the X-ray: every label is a layer of its own, a CGDrawingLayer.",
    "With .drawingGroup() again: one RBDrawingLayer holds all ten labels.",
    lastCaption,
};

constexpr char diagramSource[]
    = "My Halvorn demo app, macOS 27.2, 6 November 2026. The boxes are a diagram: one per layer.";
constexpr char closeUpSource[] = "My Halvorn demo app, the X-ray view, macOS 27.2, 6 November 2026.";

constexpr std::tuple<const char*, const char*, CGColor> frameworks[]{
    {"SwiftUI", "drawingGroup, since 2019: many layers become one picture.", accent},
    {"AppKit",
        "NSView.canDrawSubviewsIntoLayer, since macOS 10.9: the parent draws its subviews into its own layer. Ten "
        "plain views: 22 layers became 3 (measured).",
        CGColor::rgb(0.35, 0.85, 0.6)},
    {"UIKit", "No such property in the iOS SDK. The nearest: shouldRasterize, a cache that keeps the layers.",
        Hue::orange},
};

/// In the largest type that its frame has room for.
CALayerPtr makeFrameworksPanel(const DemoContext& context, const CGRect& frame)
{
    constexpr double titleHeight = 1.5, gap = 0.8; // in sizes of the type
    // The height of all the blocks at a given size. It starts one gap below zero because the loop
    // adds a gap for every entry, and three entries have only two between them. The titles and
    // gaps come to 6.1 sizes, and the wrapped text is added to that.
    const auto heightAt = [&](double size) {
        double height = -gap * size;
        for (const auto& [title, body, color] : frameworks)
            height += (titleHeight + gap) * size + TextLayer::measure(body, Face::regular, size, frame.width()).height;
        return height;
    };
    double size = 0.07 * frame.height();
    // Shrinks by a twentieth at a time and measures again, since smaller type also wraps into
    // fewer lines and the height can't simply be scaled. It gives up at a size of 2.
    while (size > 2 && heightAt(size) > frame.height())
        size *= 0.95;

    const Labels label{context.scale};
    auto panel = plainLayer(frame);
    // Centres the blocks, with y pointing up: 300 of text in a frame of 400 starts at 350 and ends
    // at 50.
    double top = (frame.height() + heightAt(size)) / 2;
    for (const auto& [title, body, color] : frameworks) {
        panel->addSublayer(label.hanging(title, Face::bold, 1.2 * size, color, {0, top}));
        const auto text = label.hanging(
            body, Face::regular, size, context.palette.title, {0, top - titleHeight * size}, frame.width());
        // The next block hangs from where this text really ended, however many lines it took.
        top = addTo(*panel, text)->frame().minY() - gap * size;
    }
    return panel;
}

/// One layer in the diagram of a tree.
struct Node {
    // 0 for the host. The list runs from parent to child, and a node may be at most one level
    // deeper than the one before it, since makeDiagram finds the parent that way.
    int depth;
    QString name{};
};

/// A box for each layer, from the host down, joined to the one that holds it.
CALayerPtr makeDiagram(const DemoContext& context, const CGRect& frame, const std::vector<Node>& nodes)
{
    constexpr CGColor ink = CGColor::rgb(0.05, 0.06, 0.09);
    const auto [width, height] = frame.size;
    const double boxHeight = height / 15;
    // Spreads the boxes over the height whatever their number. At a height of 300 a box is 20
    // high, and eleven nodes are about 25.5 apart. With more than 14 nodes the boxes would
    // overlap.
    const double pitch = (height - boxHeight) / double(nodes.size());
    const double indent = 0.14 * width;
    auto diagram = plainLayer(frame);
    CGPath connectors;
    std::vector<CGRect> holders; // the last box at each depth
    for (int i = 0; const auto& [depth, name] : nodes) {
        // Two levels of indent plus the box come to exactly the full width, so a depth of 3 would
        // stick out of the frame.
        const CGRect box{depth * indent, height - boxHeight - i++ * pitch, 0.72 * width, boxHeight};
        // Cuts the list back to the ancestors of this box, so that its last entry is the parent.
        // For the second of two siblings at depth 1, the first is dropped and the host is left.
        holders.resize(depth);
        if (depth > 0) {
            const double x = box.minX() - indent / 2;
            // Down from the parent's lower edge, then across to the middle of the box's left side.
            connectors.moveTo({x, holders.back().minY()}).lineTo({x, box.midY()}).lineTo({box.minX(), box.midY()});
        }
        holders.push_back(box);
        diagram->addSublayer(plainLayer(box, depth > 0 ? accent : context.palette.title, boxHeight / 4));
        if (!name.isEmpty()) {
            diagram->addSublayer(fittedLabel(
                Labels{context.scale}, name, Face::medium, 0.75 * boxHeight, ink, box.inset(0.04 * width, 0), left));
        }
    }
    // All the lines are one shape, put at the bottom so that the boxes cover them.
    diagram->insertSublayer(stroked(connectors, accent, {.width = 1.5}), 0);
    return diagram;
}

CALayerPtr makePlainDiagram(const DemoContext& context, const CGRect& frame)
{
    std::vector<Node> nodes{{0, "host"}};
    // One nameless child for each label; makeDiagram draws such a node as a bare box.
    nodes.insert(nodes.end(), drawingGroupLabels.size(), {1});
    return makeDiagram(context, frame, nodes);
}

CALayerPtr makeFlattenedDiagram(const DemoContext& context, const CGRect& frame)
{
    return makeDiagram(context, frame, {{0, "host"}, {1, "drawing layer"}, {2, "picture layer"}});
}

/// Where the flattened app will stand.
CALayerPtr makePlaceholder(const DemoContext& context, const CGRect& frame)
{
    auto outline = stroked(CGPath::roundedRect(frame, 8), accent.withAlpha(0.6), {.width = 2, .dashes = {8, 6}});
    outline->addSublayer(fittedLabel(Labels{context.scale}, ".drawingGroup()", Face::codeBold,
        1.4 * captionSize(context), accent, frame.inset(0.05 * frame.width(), 0)));
    return outline;
}

/// `pictures` are the flattened app and the two close-ups, which may be missing.
DemoLayer makeScreenshotStage(const DemoContext& context, const std::vector<CGImage>& pictures)
{
    constexpr double diagramWidth = 0.34; // of a screenshot's
    constexpr double diagramGap = 8;
    const auto [width, height] = context.area.size;
    const double size = captionSize(context);
    const CGRect stage{0.04 * width, 3.2 * size, 0.92 * width, height - 3.2 * size};
    const double gap = 0.03 * width;
    // Needs a picture with a height; makeDemo comes here only when there is one.
    const double ratio = double(context.picture.width()) / context.picture.height();
    // Half the width has to hold a screenshot, the gap and a diagram. At a width of 1600 each side
    // has 776, which gives a screenshot 768 / 1.34, or about 573. A tall picture is limited by the
    // height of the stage instead.
    const double shotWidth = std::min(((width - gap) / 2 - diagramGap) / (1 + diagramWidth), stage.height() * ratio);
    const CGSize shot{shotWidth, shotWidth / ratio};
    const CGSize group{(1 + diagramWidth) * shotWidth + diagramGap, shot.height};
    // The two groups lie on either side of the stage's centre, with `gap` between them.
    const CGRect leftSide = CGRect::around(stage.center(), group).offset(-(group.width + gap) / 2, 0);
    const CGRect rightSide = leftSide.offset(group.width + gap, 0);

    auto root = plainLayer(context.area);
    const auto addPicture = [](CALayer& parent, const CGImage& picture, const CGRect& frame) {
        return addTo(parent, pictureLayer(frame, picture, ContentsGravity::resizeAspect));
    };
    // Puts a screenshot and its diagram in one layer, so that a single fade moves both. The frames
    // inside are relative to that layer.
    const auto addGroup = [&](const CGRect& frame, const CGImage& picture, auto makeTree) {
        auto both = addTo(*root, plainLayer(frame));
        auto screenshot = addPicture(*both, picture, {{}, shot});
        screenshot->setCornerRadius(8);
        screenshot->setMasksToBounds(true);
        both->addSublayer(makeTree(context, {shotWidth + diagramGap, 0, diagramWidth * shotWidth, shot.height}));
        return both;
    };
    auto placeholder = addTo(*root, makePlaceholder(context, rightSide));
    auto plainGroup = addGroup(leftSide, context.picture, makePlainDiagram);
    auto flattenedGroup = addGroup(rightSide, pictures[0], makeFlattenedDiagram);
    auto many = addPicture(*root, pictures[1], stage);
    auto flat = addPicture(*root, pictures[2], stage);
    // The close-up again in the left half, to leave room for the frameworks panel.
    auto half = addPicture(*root, pictures[2], column(stage, 0, 2, 0));
    auto panel = addTo(*root, makeFrameworksPanel(context, {0.54 * width, stage.minY(), 0.42 * width, stage.height()}));

    auto source = addTo(*root,
        fittedLabel(Labels{context.scale}, diagramSource, Face::regular, 0.8 * size,
            context.palette.secondary.withAlpha(0.7), {0, 0.25 * size, width, 1.2 * size}));

    const auto show = [=](int step, double fadeTime) {
        const Motion fade{.duration = fadeTime, .key = "fade"};
        source->setText(step < plainCloseUp ? diagramSource : closeUpSource);
        // Without its close-up, a step falls back to the screenshot of the same variant. This
        // changes the local `step` alone, not the caption list's index.
        if (step == plainCloseUp && !many->contents())
            step = plain;
        if (step == flattenedCloseUp && !flat->contents())
            step = flattened;
        fadeTo(*placeholder, step == plain, fade);
        // The plain group stays for the second step, so that both variants can be compared. The
        // placeholder keeps the right side filled until then.
        fadeTo(*plainGroup, step == plain || step == flattened, fade);
        fadeTo(*flattenedGroup, step == flattened, fade);
        fadeTo(*many, step == plainCloseUp, fade);
        fadeTo(*flat, step == flattenedCloseUp, fade);
        fadeTo(*half, step == otherFrameworks, fade);
        fadeTo(*panel, step == otherFrameworks, fade);
    };
    const DemoLayer demo = captionedSteps(context, root, screenshotCaptions, 0.7, show, {.alignment = center});
    // The caption can be found by name only once captionedSteps has added it, so it is moved
    // afterwards.
    const auto caption = root->named("caption");
    caption->setFrame(caption->frame().offset(0, 1.2 * size)); // above the source
    return demo;
}

/// A layer as an X-ray shows it: its edges and its class, and nothing of what it draws.
CALayerPtr makeXRay(const Labels& label, const QString& kind, double size, const CGRect& frame)
{
    auto edges = stroked(CGPath::rect(frame), Hue::teal, {.width = 2.5});
    edges->setFill(Hue::teal.withAlpha(0.08));
    edges->addSublayer(fittedLabel(label, kind, Face::codeBold, size, Hue::teal, frame.inset(0.05 * frame.width(), 0)));
    return edges;
}

// The same steps without any screenshots. Each step has a layer of its own, as large as the root,
// and exactly one of them is meant to be seen at a time.
DemoLayer makeDrawnStage(const DemoContext& context)
{
    constexpr int count = int(drawingGroupLabels.size());
    const Labels label{context.scale};
    const auto [width, height] = context.area.size;
    const CGRect stage = aboveCaption(context).inset(0.2 * width, 0.04 * height);
    const double gap = 0.03 * height;
    const double size = std::min(0.03 * width, 0.08 * stage.height());
    auto root = plainLayer(context.area);
    std::vector<CALayerPtr> looks; // by step
    // Adds the four looks before the last in the order of `Step`, and the frameworks panel follows
    // as the fifth, so that `looks[step]` is right for each.
    for (int step = plain; step < otherFrameworks; ++step)
        looks.push_back(addTo(*root, plainLayer(root->bounds())));
    looks.push_back(addTo(*root, makeFrameworksPanel(context, stage.inset(-0.1 * width, 0))));

    for (int i = 0; i < count; ++i) {
        // Two columns, filled row by row: label 3 goes into row 1, column 1. The number of labels
        // has to be even, or the last one would fall below the rows.
        const CGRect box = column(row(stage, i / 2, count / 2, gap), i % 2, 2, gap);
        looks[plain]->addSublayer(tintedBox(accent, box, 8, 0.22));
        looks[plain]->addSublayer(
            fittedLabel(label, drawingGroupLabels[i], Face::medium, size, context.palette.title, box));
        looks[plainCloseUp]->addSublayer(makeXRay(label, "CGDrawingLayer", size, box));
    }
    looks[flattened]->addSublayer(tintedBox(accent, stage, 12, 0.3, 2));
    looks[flattened]->addSublayer(
        fittedLabel(label, "one image", Face::bold, 1.6 * size, context.palette.title, stage));
    looks[flattenedCloseUp]->addSublayer(makeXRay(label, "RBDrawingLayer", 1.6 * size, stage));
    // Drawn a little outside the stage, so that it frames the labels' layers in one look and the
    // single layer in the other.
    for (const Step step : {plainCloseUp, flattenedCloseUp}) { // the view's own layer
        looks[step]->addSublayer(
            stroked(CGPath::rect(stage.inset(-0.8 * gap)), Hue::teal.withAlpha(0.6), {.width = 1.5, .dashes = {8, 6}}));
    }
    // showOnly is bound to a copy of the finished list, so this has to come after the looks are in
    // place.
    return captionedSteps(context, root, drawnCaptions, 0.6, std::bind_front(showOnly, looks), {.alignment = center});
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    std::vector<CGImage> pictures = context.extraPictures;
    // Makes three entries certain, with empty images for the missing ones, as the screenshot stage
    // reads all three by index.
    pictures.resize(3);
    // The plain and the flattened screenshot are both required. The two close-ups are not, as the
    // stage has a fallback for them.
    return context.picture && pictures[0] ? makeScreenshotStage(context, pictures) : makeDrawnStage(context);
}

}
