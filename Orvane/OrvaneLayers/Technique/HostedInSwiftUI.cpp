/*
 * Builds a stepped demonstration in which a clipped box, holding the running Replicator scene,
 * flies along a curve into the empty well of a drawn window. makeLayout turns the size of the area
 * into frames, the make functions build layers from them, and makeDemo stacks the layers and hands
 * a show function to captionedSteps. That function sets what is visible from the step number
 * alone, and reads the opacity of the carrier and the pills to tell whether their entrances have
 * yet to run. The scene inside is started and taken to its last step before the outer
 * demonstration starts.
 */
#include "OrvaneLayers/Technique/HostedInSwiftUI.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Technique/Replicator.h"

#include <array>

namespace Orvane::HostedInSwiftUI {

namespace {

constexpr CGColor windowDark = CGColor::rgb(0.13, 0.14, 0.19);
constexpr double wellRadius = 12;
constexpr double eyeDistance = 900;
// Also the delay of the border pulse in Flight::fly, so that window and carrier light up on
// landing.
constexpr double flightTime = 1.7;

// The index of a caption is the step number that show tests in makeDemo, so inserting or moving
// one shifts what the steps reveal.
const QStringList captions{
    "A SwiftUI view. Three lines of code, and a place for content.",
    "A tree of Core Animation layers comes in. Every layer here is moving.",
    "A representable view lets SwiftUI host the layers.",
    "This presentation is an app, written in Core Animation, hosted in SwiftUI.",
};

constexpr const char* code[]{
    "struct DeckHost: View {",
    "    var body: some View {",
    "        DeckSurface(controller: controller)",
};

struct Device {
    const char* platform;
    CGRect outline; ///< in heights of the icon
};
// In the order of Layout::platformPills, since makeDemo walks both with one index.
constexpr Device devices[]{
    {"macOS", {0, 0.12, 1.35, 0.8}},
    {"iOS", {0.32, 0, 0.5, 1}},
    {"iPadOS", {0.12, 0.04, 0.9, 0.92}},
};

struct Layout {
    CGRect window;
    CGRect titleBar;
    std::array<CGRect, 3> codeLines;
    CGRect bridgeLine;
    CGRect well;
    std::array<CGRect, 3> platformPills;
    double codeSize;
};

Layout makeLayout(CGSize size)
{
    const auto [width, height] = size;
    const CGRect window{0.03 * width, 0.11 * height, 0.62 * width, 0.86 * height};
    const double margin = 0.04 * window.width();
    const double lineHeight = 0.08 * window.height();
    const double barHeight = 0.09 * window.height();
    const CGRect titleBar{window.minX(), window.maxY() - barHeight, window.width(), barHeight};
    const auto line = [&](int index) {
        return CGRect(window.minX() + margin, titleBar.minY() - 0.4 * margin - (index + 1) * lineHeight,
            window.width() - 2 * margin, lineHeight);
    };
    const auto platformPill = [&size](int index) {
        return CGRect(0.725 * size.width, (0.75 - 0.26 * index) * size.height, 0.24 * size.width, 0.2 * size.height);
    };
    const CGPoint wellOrigin = window.origin + CGPoint{margin, 0.7 * margin};
    return {
        .window = window,
        .titleBar = titleBar,
        .codeLines = {line(0), line(1), line(2)},
        .bridgeLine = line(3),
        .well = CGRect::between(wellOrigin, {line(3).maxX(), line(3).minY()}),
        .platformPills = {platformPill(0), platformPill(1), platformPill(2)},
        .codeSize = 0.66 * lineHeight,
    };
}

CALayerPtr makeWindow(const CGRect& frame, double radius)
{
    return shadowed(bordered(plainLayer(frame, windowDark, radius), 2, Hue::violet.withAlpha(0.7)), 0.55, 22, 10);
}

CALayerPtr makeTitleBar(const DemoContext& context, const CGRect& frame, double radius)
{
    constexpr CGColor lights[]{
        CGColor::rgb(1, 0.37, 0.34), CGColor::rgb(1, 0.74, 0.18), CGColor::rgb(0.16, 0.79, 0.25)};
    const double height = frame.height();
    const double light = 0.34 * height;
    auto bar = plainLayer(frame, CGColor::rgb(0.2, 0.21, 0.27), radius);
    // With y upwards these are the two top corners; the bottom edge stays square where the code
    // begins.
    bar->setMaskedCorners(minXMaxY | maxXMaxY);
    for (int i = 0; i < 3; ++i)
        bar->addSublayer(disc({(1.5 * i + 1.6) * light, height / 2}, light, lights[i]));
    bar->addSublayer(Labels{context.scale}.centered(
        "SwiftUI", Face::medium, 0.52 * height, context.palette.secondary, bar->bounds()));
    return bar;
}

/// The light behind the third line of code, and the names of the bridge below it.
CALayerPtr makeBridge(const Labels& label, const Layout& layout)
{
    // An empty frame at the origin does not clip, so the children can use the frames of the layout
    // as they are, and one opacity fades both of them.
    auto bridge = plainLayer({});
    bridge->addSublayer(tintedBox(Hue::violet, layout.codeLines[2].inset(-0.4 * layout.codeSize, 0), 8, 0.28));
    bridge->addSublayer(fittedLabel(label, "NSViewRepresentable on the Mac, UIViewRepresentable on iOS and iPadOS",
        Face::bold, 0.9 * layout.codeSize, Hue::violet, layout.bridgeLine, Platform::TextAlignment::left));
    return bridge;
}

CALayerPtr makePlatformPill(const DemoContext& context, const Device& device, const CGRect& frame)
{
    const auto [width, height] = frame.size;
    const double unit = designUnit(context);
    const double icon = 0.5 * height;
    auto box = plainLayer(frame, windowDark, 18 * unit);
    box->setBorder(2, Hue::violet.withAlpha(0.8));

    // Scales the outline from icon heights to points. In a pill 180 points high the icon is 90, so
    // the Mac outline becomes 121.5 by 72. The offset of a quarter of the height centres the icon
    // vertically.
    const CGRect outline{
        device.outline.origin * icon + CGPoint{0.08 * width, 0.25 * height}, device.outline.size * icon};
    addTo(*box, stroked(CGPath::roundedRect(outline, 6 * unit), Hue::violet, {.width = 2}))
        ->setFill(Hue::violet.withAlpha(0.25));
    // The text starts 1.7 icon heights after the margin, clear of the widest outline, which is
    // 1.35.
    box->addSublayer(fittedLabel({context.scale}, device.platform, Face::bold, 0.32 * height, context.palette.title,
        {1.7 * icon + 0.08 * width, 0, 0.6 * width, height}, Platform::TextAlignment::left));
    return box;
}

/// The replicator's scene without its caption, to run in the well.
DemoLayer makeGuest(const DemoContext& context, CGSize size)
{
    const CGRect area{{}, size};
    DemoLayer guest
        = Replicator::makeDemo({.area = area, .scale = context.scale, .palette = context.palette, .slide = area});
    guest.layer->removeSublayers([](const CALayer& layer) { return layer.name() == "caption"; });
    return guest;
}

CALayerPtr makeCarrier(const Labels& label, const Layout& layout, const CALayerPtr& guest)
{
    auto carrier = plainLayer(layout.well, CGColor::rgb(0.07, 0.07, 0.1), wellRadius);
    carrier->setName("carrier");
    // The guest is as large as the well but sits 7 per cent lower, so its bottom strip has to be
    // cut off here.
    carrier->setMasksToBounds(true);
    carrier->setBorder(2, Hue::violet);
    guest->setFrame(carrier->bounds().offset(0, -0.07 * layout.well.height())); // clear of the label
    carrier->addSublayer(guest);
    const double size = 0.7 * layout.codeSize;
    carrier->addSublayer(
        label.hanging("CALayer tree", Face::codeBold, size, Hue::violet, {10, layout.well.height() - 0.4 * size}));
    return carrier;
}

/// The way of the carrier into the well: from the lower right, turned away, in an arc over the top.
struct Flight {
    CALayerPtr window;
    CALayerPtr carrier; ///< its model stands in the well
    CALayerPtr ghost; ///< the outline that the trail is copied from; seen only through its animations
    // It has to end at the carrier's own position: once the animation is over the layer shows its
    // model again, and a different end would make it jump.
    CGPath way;

    // Back to the state before the flight. The ghost needs no reset beyond losing its animations,
    // as its own opacity stays 0, while the carrier's 0 is what lets show launch it again.
    void park() const
    {
        for (const CALayerPtr& layer : {window, carrier, ghost})
            layer->removeAllAnimations();
        jump(*carrier, CALayer::opacityKey, 0);
    }

    // Position and transform are animated without touching the model, which already stands upright
    // in the well. Carrier and ghost get the same two animations, so that the trail follows the
    // carrier's way exactly.
    void fly() const
    {
        const CAMediaTiming eased{.duration = flightTime, .timingFunction = CAMediaTimingFunction::easeInEaseOut()};
        // Four fifths of the size, and turned by 1.1 radians, about 63 degrees, round an almost
        // upright axis.
        const CATransform3D parked = CATransform3D::scale(0.8, 0.8).then(CATransform3D::rotation(-1.1, 0.2, 1, 0));
        for (const CALayerPtr& layer : {carrier, ghost}) {
            layer->add(CAKeyframeAnimation{.keyPath = "position", .path = way, .timing = eased}, "move");
            layer->add(CABasicAnimation{"transform", parked, CATransform3D(), {}, eased}, "turn");
        }
        fadeTo(*carrier, 1, {.key = "appear"});
        // The ghost appears within the first 0.17 s, holds until 1.36 s and is gone at 1.7 s, so
        // no outline is left round the well.
        ghost->add(CAKeyframeAnimation{.keyPath = "opacity",
                       .values = {0, 0.7, 0.7, 0},
                       .keyTimes = {0, 0.1, 0.8, 1},
                       .timing = {.duration = flightTime}},
            "ghost");
        for (const CALayerPtr& layer : {window, carrier})
            changeFrom(*layer, "borderColor", Hue::orange, {.duration = 0.9, .delay = flightTime, .key = "pulse"});
    }
};

/// Lets `carrier` and the trail behind it turn in the same perspective, and returns the trail's ghost.
CALayerPtr addInSpace(CALayer& root, const CALayerPtr& carrier, double unit)
{
    auto ghost = stroked(CGPath::roundedRect(carrier->bounds(), wellRadius), Hue::violet, {.width = 3});
    // The same frame gives the ghost the same position as the carrier, which lets one path serve
    // both.
    ghost->setFrame(carrier->frame());
    ghost->setOpacity(0);
    // Seven copies, each 0.055 s later and 0.12 fainter than the one before: the last runs 0.33 s
    // behind at an alpha of 0.28.
    auto trail = replicatorLayer(root.bounds(), 7, {}, 0.055);
    trail->setInstanceOffsets(0, 0, 0, -0.12);
    trail->addSublayer(ghost);

    auto space = plainLayer(root.bounds());
    space->addSublayer(carrier);
    // A sublayer transform acts on the children of its layer, so both holders need it. Their
    // bounds are equal, which gives carrier and trail the same vanishing point.
    for (const CALayerPtr& holder : {space, CALayerPtr(trail)})
        addTo(root, holder)->setSublayerTransform(CATransform3D::perspective(eyeDistance * unit));
    return ghost;
}

// The opacity is raised at once, without motion, and the two animations then lead up to the final
// state from a small and clear pill.
void popIn(CALayer& pill, double delay)
{
    jump(pill, CALayer::opacityKey, 1);
    springFrom(pill, "transform.scale", 0.3, {.mass = 0.9, .damping = 11, .delay = delay, .key = "pop"});
    changeFrom(pill, CALayer::opacityKey, 0, {.duration = 0.3, .delay = delay, .key = "fade"});
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const Labels label{context.scale};
    const Palette& palette = context.palette;
    const auto [width, height] = context.area.size;
    const Layout layout = makeLayout(context.area.size);
    const double unit = designUnit(context);

    auto root = plainLayer(context.area);
    auto window = addTo(*root, makeWindow(layout.window, 16 * unit));
    // Inset and offset together leave the bottom edge in place and lower the top by 2 points, so
    // the window's border of 2 stays visible at the top and sides. The radius shrinks by the same
    // 2 to keep the corners concentric.
    root->addSublayer(makeTitleBar(context, layout.titleBar.inset(2, 1).offset(0, -1), 16 * unit - 2));
    // Added before the code, so that the light lies behind the text of the third line.
    auto bridge = addTo(*root, makeBridge(label, layout));
    for (int i = 0; i < 3; ++i) {
        root->addSublayer(fittedLabel(label, code[i], Face::code, layout.codeSize,
            i == 2 ? palette.title : palette.secondary, layout.codeLines[i], Platform::TextAlignment::left));
    }
    auto outline = addTo(*root,
        stroked(CGPath::roundedRect(layout.well, wellRadius), palette.secondary.withAlpha(0.6),
            {.width = 2, .dashes = {10, 8}}));

    const DemoLayer guest = makeGuest(context, layout.well.size);
    auto carrier = makeCarrier(label, layout, guest.layer);
    // The path begins beyond the right edge, at 1.1 of the width, and ends at the centre of the
    // well, where makeCarrier has placed the carrier.
    const Flight flight{window, carrier, addInSpace(*root, carrier, unit),
        CGPath()
            .moveTo({1.1 * width, 0.2 * height})
            .cubicTo({0.85 * width, height}, {0.5 * width, 0.95 * height}, layout.well.center())};

    std::array<CALayerPtr, 3> pills;
    for (int i = 0; i < 3; ++i)
        pills[i] = addTo(*root, makePlatformPill(context, devices[i], layout.platformPills[i]));

    // May be called for the steps in whatever order. The flight starts on leaving step 0, also
    // when steps are skipped, and a carrier that has landed is left alone on later steps.
    const auto show = [=](int step, double duration) {
        const Motion fade{.duration = duration, .key = "fade"};
        if (step == 0)
            flight.park();
        else if (carrier->opacity() == 0)
            flight.fly();
        fadeTo(*outline, step == 0, fade);
        fadeTo(*bridge, step == 2, fade);
        for (int i = 0; i < 3; ++i) {
            // Below step 3 the pills fade out. At step 3 a pill pops in if its opacity is 0, so
            // showing the step again does not repeat the entrance. The delays are 0, 0.22 and 0.44
            // s.
            if (step < 3)
                fadeTo(*pills[i], 0, fade);
            else if (pills[i]->opacity() == 0)
                popIn(*pills[i], 0.22 * i);
        }
    };
    DemoLayer demo = captionedSteps(context, root, captions, 0.5, show, {.margin = 0.03});
    // The capture copies the old start before the member is replaced. Holding the guest by value
    // keeps it available for as long as this function lives. At its last step the ring, the wave
    // and the reflection are visible together.
    demo.start = [guest, start = demo.start] {
        guest.start();
        guest.go(guest.steps - 1, false);
        start();
    };
    return demo;
}

}
