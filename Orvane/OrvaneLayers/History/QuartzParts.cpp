/*
 * Builds a stack of three tinted boxes, with moving pictures in the lower two, streams of dots
 * down their right side and a bracket that joins those two as one name. The animations loop by
 * themselves from the moment they are added, so no step starts or stops them. A step changes only
 * the opacities of the boxes and the caption, which `captionedSteps` drives from the same table of
 * steps. Since the pictures are sublayers of their boxes, they dim with them, while the dots and
 * the bracket keep their strength.
 */
#include "OrvaneLayers/History/QuartzParts.h"

#include "Core/MediaClock.h"
#include "Layers/CAReplicatorLayer.h"
#include "OrvaneLayers/Kit/CaptionLine.h"

namespace Orvane::QuartzParts {

namespace {

// The boxes, the pixels and the square dots share these two colours, which ties each moving part
// to its box.
const CGColor blue = periodColor(Period::curves);
constexpr CGColor green = Hue::green;

/// From top to bottom.
enum Part { clients, rendering, services, partCount };

struct Words {
    const char* title;
    const char* detail;
};
// In the order of `Part`, like the box colours in `makeDemo` and the opacities of a step. A part
// added to the enum without an entry here would still compile, with null pointers for its texts.
constexpr Words words[partCount]{
    {"QuickDraw, QuickTime, OpenGL", "clients of Core Graphics Services"},
    {"Core Graphics Rendering", "a graphics library with a vector flavor, PDF inside"},
    {"Core Graphics Services", "events, compositing: a window server that draws nothing"},
};

struct Step {
    const char* caption;
    double opacities[partCount];
};
// Each entry is one step, so captions and opacities can't get out of number. The second, {0.3,
// 0.3, 1}, leaves only the services box at full strength.
constexpr Step steps[]{
    {"Quartz: two components, one on the other.", {0.5, 1, 1}},
    {"Core Graphics Services: events and compositing. A pixel pusher, not a graphics creator.", {0.3, 0.3, 1}},
    {"Core Graphics Rendering: vectors to pixels, with PDF inside.", {0.3, 1, 0.3}},
};

/// Dots that stream from one height down to another, for ever.
CALayerPtr makeFlow(const CGRect& area, const CGPath& dot, const CGColor& color, double x, double from, double to)
{
    constexpr double duration = 1.6;
    auto flow = std::make_shared<CAReplicatorLayer>();
    flow->setFrame(area);
    // The copies start 0, 0.45 and 0.9 seconds into a cycle of 1.6. The delays have to stay within
    // one cycle for the dots to keep following each other.
    flow->setInstanceCount(3);
    flow->setInstanceDelay(0.45);
    auto layer = filled(dot, color);
    layer->setPosition({x, from});
    // Hidden by its own value, so that the dot shows only through the animation, which also fades
    // it at both ends and so hides the jump back to `from`.
    layer->setOpacity(0);
    layer->add(
        CAAnimationGroup{
            .animations = {
                CABasicAnimation{.keyPath = "position.y", .fromValue = from, .toValue = to},
                CAKeyframeAnimation{.keyPath = "opacity", .values = {0, 1, 1, 0}, .keyTimes = {0, 0.15, 0.85, 1}},
            },
            .timing = looping(duration),
        },
        "flow");
    flow->addSublayer(layer);
    return flow;
}

/// Three windows that gather into a pile and spread out again.
CALayerPtr makeCompositing(const CGRect& frame)
{
    const auto [width, height] = frame.size;
    const CGColor colors[]{CGColor::rgb(0.55, 0.8, 1), CGColor::rgb(1, 0.8, 0.45), CGColor::rgb(0.78, 0.66, 1)};
    auto screen = plainLayer(frame);
    for (int i = 0; i < 3; ++i) {
        // For i = 0, 1, 2 the centres lie at 0.22, 0.5 and 0.78 of the width when apart, and at
        // 0.3, 0.44 and 0.58 when piled, each lower than the one before.
        const CGPoint apart{(0.22 + 0.28 * i) * width, 0.5 * height};
        const CGPoint piled{(0.3 + 0.14 * i) * width, (0.62 - 0.12 * i) * height};
        auto window = plainLayer(CGRect::around(apart, {0.5 * width, 0.7 * height}), colors[i].withAlpha(0.85), 5);
        window->setBorder(1, CGColor::white(0.6));
        CAMediaTiming timing = looping(3.2);
        // Each window runs 0.2 seconds behind the one before. Until its turn it rests at `apart`,
        // where its frame was set, so the late start doesn't show.
        timing.beginTime = CACurrentMediaTime() + 0.2 * i;
        timing.timingFunction = CAMediaTimingFunction::easeInEaseOut();
        window->add(
            CAKeyframeAnimation{
                .keyPath = CALayer::positionKey,
                .values = {apart, piled, piled, apart},
                .keyTimes = {0, 0.4, 0.65, 1},
                .timing = timing,
            },
            "compose");
        screen->addSublayer(window);
    }
    return screen;
}

/// A curve that is drawn over and over, and the pixels that come of it.
CALayerPtr makeDrawing(const CGRect& frame, const CGColor& ink, bool offScreen)
{
    CAMediaTiming timing = looping(2.5);
    if (offScreen)
        timing.timeOffset = 2.2; // a page is drawn after whole cycles, when nothing would show
    constexpr int side = 5;
    const auto [width, height] = frame.size;
    auto drawing = plainLayer(frame);
    auto curve = stroked(
        CGPath()
            .moveTo({4, 0.15 * height})
            .cubicTo({0.05 * width, 1.05 * height}, {0.4 * width, 0.05 * height}, {0.5 * width - 4, 0.85 * height}),
        ink, {.width = 3, .cap = LineCap::round});
    curve->add(
        CAKeyframeAnimation{
            .keyPath = "strokeEnd",
            .values = {0, 1},
            .timingFunctions = {CAMediaTimingFunction::easeInEaseOut()},
            .timing = timing,
        },
        "draw");
    drawing->addSublayer(curve);

    // The grid is square and takes the right half, so the cell follows from the smaller of the
    // height and half the width.
    const double cell = std::min(height, width / 2) / side;
    const CGRect grid{width / 2 + 6, height / 2 - side * cell / 2, side * cell, side * cell};
    for (int i = 0; i < side * side; ++i) {
        const CGRect place = column(row(grid, i / side, side, 0), i % side, side, 0);
        // Two points less than the cell, which leaves a gap between neighbours.
        auto pixel = plainLayer({place.origin, {cell - 2, cell - 2}}, blue);
        pixel->setOpacity(0);
        // Runs from 0 in the first corner to 1 in the opposite one, equal along each diagonal, so
        // the pixels light up as a wave. Row 2, column 2 gives 4 / 8 = 0.5 and fades in from 0.35
        // to 0.45 of the cycle. The last pixel is full at 0.7, which keeps the key times ascending
        // before 0.9.
        const double part = (i / side + i % side) / (2.0 * (side - 1)); // of the way to the last corner
        pixel->add(
            CAKeyframeAnimation{
                .keyPath = CALayer::opacityKey,
                .values = {0, 0, 1, 1, 0},
                .keyTimes = {0, 0.5 * part + 0.1, 0.5 * part + 0.2, 0.9, 1},
                .timing = timing,
            },
            "blink");
        drawing->addSublayer(pixel);
    }
    return drawing;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const auto [width, height] = context.area.size;
    const double fontSize = std::max(11.0, 0.05 * height);
    const Labels label{context.scale};
    const Palette& palette = context.palette;

    const double captionHeight = 3 * fontSize;
    const double gap = 0.0475 * (height - captionHeight);
    // Starts above the room kept for the caption, with one gap below the pile and one above.
    const CGRect pile{0.02 * width, captionHeight + gap, 0.68 * width, height - captionHeight - 2 * gap};
    const CGColor colors[]{palette.secondary, blue, green};
    std::vector<CALayerPtr> boxes;
    for (int i = 0; i < partCount; ++i) {
        auto box = tintedBox(colors[i], row(pile, i, partCount, gap), 12, 0.22);
        const double top = box->bounds().maxY() - 0.85 * fontSize;
        const double textWidth = 0.68 * pile.width();
        const auto title
            = label.hanging(words[i].title, Face::bold, 1.35 * fontSize, palette.title, {14, top}, textWidth);
        box->addSublayer(title);
        // Hangs from the lower edge of the title, so a title that wraps pushes the detail down
        // instead of running into it.
        box->addSublayer(label.hanging(words[i].detail, Face::regular, 1.05 * fontSize, palette.secondary,
            {14, title->frame().minY()}, textWidth));
        root->addSublayer(box);
        boxes.push_back(box);
    }
    const CGRect box = boxes[rendering]->bounds();
    // In the coordinates of a box. The rows are equally high, so the one frame serves both boxes;
    // it starts at 0.72 of the width, beyond the text's 0.68.
    const CGRect picture{0.72 * box.width(), 0.12 * box.height(), 0.24 * box.width(), 0.76 * box.height()};
    boxes[rendering]->addSublayer(makeDrawing(picture, palette.title, context.offScreen));
    boxes[services]->addSublayer(makeCompositing(picture));

    // Frames, not bounds: the streams and the bracket are sublayers of `root` and need heights in
    // its coordinates.
    const CGRect upper = boxes[rendering]->frame();
    const CGRect lower = boxes[services]->frame();
    const double flowX = upper.maxX() + 0.025 * width;
    const double dot = std::max(6.0, 0.028 * height);
    const CGRect dotFrame = CGRect::around({}, {dot, dot});
    root->addSublayer(makeFlow(
        root->bounds(), CGPath::ellipse(dotFrame), palette.title, flowX, boxes[clients]->frame().midY(), upper.midY()));
    // Takes over at the height where the round dots end, so that circles seem to enter the
    // rendering box and squares to leave it.
    root->addSublayer(makeFlow(root->bounds(), CGPath::rect(dotFrame), green, flowX, upper.midY(), lower.midY()));

    const double bracketX = flowX + 0.03 * width;
    const CGPoint bracket[]{{bracketX, upper.maxY()}, {bracketX + 12, upper.maxY()}, {bracketX + 12, lower.minY()},
        {bracketX, lower.minY()}};
    root->addSublayer(stroked(CGPath::lines(bracket), palette.title, {.width = 3, .join = LineJoin::round}));
    root->addSublayer(label("Quartz", Face::bold, 1.6 * fontSize, palette.title,
        {bracketX + 26, (upper.maxY() + lower.minY()) / 2 - fontSize, 0.2 * width, 2.4 * fontSize}));

    QStringList captions;
    for (const Step& step : steps)
        captions += step.caption;
    // Sets every box at each step, so steps may come in any order. The copied vector keeps the
    // boxes alive; the index is in range because `captionedSteps` clamps it to the number of
    // captions.
    const auto show = [=](int step, double duration) {
        for (int i = 0; i < partCount; ++i)
            fadeTo(*boxes[i], steps[step].opacities[i], {.duration = duration});
    };
    return captionedSteps(context, root, captions, 0.5, show, {.alignment = Platform::TextAlignment::center});
}

}
