/*
 * Turns eight drawing functions into eight boards, one for each step. makeDemo gives each function
 * a fresh Board, which carries the content rectangle, the type unit and a layer of its own, and
 * gathers the layers in the order of `drawings`. That order is also the step number and the order
 * of `captions`, so they must stay in line. All boards are built at the start, and a step only
 * picks among them. The bouncing ball stands beside the boards and is lit on the last step alone.
 */
#include "OrvaneLayers/Pipeline/OffscreenPasses.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Showing.h"
#include "OrvaneLayers/Pipeline/BouncingBallPanel.h"

namespace Orvane::OffscreenPasses {

namespace {

using enum Platform::TextAlignment;
using Hue::blue, Hue::green, Hue::orange;
constexpr CGColor red = CGColor::rgb(0.95, 0.35, 0.35);

/// The part of `area` between two parts of its width.
CGRect slice(const CGRect& area, double from, double to)
{
    // `from` and `to` are fractions of the width: on an area 200 wide at x = 10, 0.54 to 1 gives x
    // = 118 and a width of 92. The height is kept.
    return {area.minX() + from * area.width(), area.minY(), (to - from) * area.width(), area.height()};
}

/// What one step shows, and the means to draw on it. Sizes of type are multiples of `unit`.
struct Board {
    const DemoContext& context;
    CGRect content;
    double unit;
    // As big as the whole area, so that `content` and what is cut from it can be used in it
    // unchanged. Constness stops at the pointer: the const methods below still add to the layer.
    CALayerPtr layer = plainLayer({{}, context.area.size});

    /// One of `count` rows from the top, `filled` of its height.
    CGRect row(int index, int count, double filled = 0.76) const
    {
        // Qualified, because this method hides the free function of the same name. What is not
        // filled is split evenly: 0.76 trims 12% off the top and 12% off the bottom, and 0 leaves
        // a line at mid-height.
        const CGRect whole = Orvane::row(content, index, count, 0);
        return whole.inset(0, (1 - filled) / 2 * whole.height());
    }

    CGRect below(const CGRect& frame) const
    {
        // y grows upwards: this frame is 1.6 units high, and its top lies 0.3 units under the
        // other.
        return {frame.minX(), frame.minY() - 1.9 * unit, frame.width(), 1.6 * unit};
    }

    void addLabel(const QString& text, double size, const CGColor& color, const CGRect& frame,
        Platform::TextAlignment alignment = center, const char* font = Face::medium) const
    {
        addTo(*layer, wrappedLabel({context.scale}, text, font, size * unit, color, frame))->setAlignment(alignment);
    }

    void addBox(const QString& text, double size, const CGColor& color, const CGRect& frame) const
    {
        layer->addSublayer(tintedBox(color, frame, 10, 0.22, 2));
        addLabel(text, size, context.palette.title, frame.inset(4, 0), center, Face::bold);
    }

    void addArrow(const CGColor& color, CGPoint from, CGPoint to) const
    {
        layer->addSublayer(stroked(arrow(from, to, 0.55 * unit), color, {.width = 2.5, .join = LineJoin::round}));
    }

    /// Boxes from one end of `row` to the other, with an arrow from each to the next.
    void addChain(const QStringList& names, const CGColor& color, const CGRect& row) const
    {
        // Each box gets 22% of the row and the gaps share the rest: 56% for the one gap between
        // two boxes, 17% for each of the two between three. A single name would divide by zero,
        // and five would make the gap negative, so pass two to four.
        const int count = int(names.size());
        const double gap = row.width() * (1 - 0.22 * count) / (count - 1);
        for (int i = 0; i < count; ++i) {
            const CGRect box = column(row, i, count, gap);
            addBox(names[i], 1.25, color, box);
            // The first box has none before it. The arrow keeps 4 points away from the box at
            // either end.
            if (i > 0)
                addArrow(color, {box.minX() - gap + 4, row.midY()}, {box.minX() - 4, row.midY()});
        }
    }
};

void drawRules(const Board& board)
{
    const CGRect wish = slice(board.row(0, 3, 0.7), 0, 0.4);
    board.addBox("What would be nice to have", 1.2, red, wish);
    const CGRect corners = wish.inset(3); // they are round
    board.layer->addSublayer(
        stroked(CGPath::line(corners.origin, {corners.maxX(), corners.maxY()}), red, {.width = 3}));

    const CGRect platform = board.row(1, 3, 0.7);
    for (int i = 0; const char* name : {"Its rules", "Its capabilities", "Its limits"})
        board.addBox(name, 1.35, blue, column(platform, i++, 3, 0.04 * platform.width()));

    const CGRect work = slice(board.row(2, 3, 0.7), 0.15, 0.85);
    board.addArrow(green, {work.midX(), platform.minY()}, {work.midX(), work.maxY() + 2});
    board.addBox("Your work, accommodated to it: in harmony", 1.35, green, work);
}

void drawCosts(const Board& board)
{
    constexpr std::tuple<const char*, const char*, CGColor> costs[]{
        {"Read", "how many source pixels?", blue},
        {"Write", "how many destination pixels?", blue},
        {"Passes", "how many buffers to render into?", orange},
    };
    const CGRect band = board.row(0, 1, 0.6);
    for (int i = 0; const auto& [name, question, color] : costs) {
        const CGRect box = column(band, i++, 3, 0.03 * band.width());
        board.addBox(name, 2.1, color, box);
        // The lowest third of the box, to stay clear of the name in the middle.
        board.addLabel(question, 1, board.context.palette.secondary, row(box, 2, 3, 0).inset(4, 0));
    }
}

void drawOffscreenBuffer(const Board& board)
{
    const CGRect direct = board.row(0, 2, 0.5);
    board.addChain({"Layer", "Screen"}, green, direct);
    // The gap between two boxes runs from 22% to 78% of the row, so 25% to 75% is free, and the
    // upper half keeps the words off the arrow at mid-height.
    board.addLabel("one pass", 1.2, green, row(slice(direct, 0.25, 0.75), 0, 2, 0));

    // Raised by one unit to make room for the label that hangs below it.
    const CGRect detour = board.row(1, 2, 0.5).offset(0, board.unit);
    board.addChain({"Layer", "Offscreen buffer", "Screen"}, red, detour);
    board.addLabel("a mask or a shadow: a second pass", 1.2, red, board.below(detour));
}

void drawBlending(const Board& board)
{
    // Bound to the height or the width, whichever is tighter. Five squares and their gaps take 4 *
    // 1.15 + 1 = 5.6 sides, and the text starts at 6 sides, at most 54% of the way across.
    const double side = std::min(0.3 * board.content.height(), 0.09 * board.content.width());
    const auto addRow = [&](int index, const CGColor& color, double alpha, double deepening, const char* text) {
        const CGRect row = board.row(index, 2);
        for (int i = 0; i < 5; ++i) {
            const CGRect square{row.minX() + 1.15 * side * i, row.midY() - side / 2, side, side};
            // The squares do not overlap. Their own alpha rises instead, from 0.35 to 0.83 in the
            // red row, to stand for more layers; the green row has a step of 0 and stays at 0.85.
            board.layer->addSublayer(plainLayer(square, color.withAlpha(alpha + i * deepening), 6));
        }
        board.addLabel(text, 1.25, color, slice(row, 6 * side / row.width(), 1), left);
    };
    addRow(0, green, 0.85, 0, "opaque: written once. Color Blended Layers shows green.");
    addRow(1, red, 0.35, 0.12, "blended: the pixel below, then the blend. It shows red, deeper with every layer.");
}

void drawShadows(const Board& board)
{
    const auto addRow = [&](int index, const CGColor& color, const QStringList& names, const char* text) {
        const CGRect row = board.row(index, 2, 0.5).offset(0, board.unit);
        board.addChain(names, color, row);
        board.addLabel(text, 1.2, color, board.below(row), left);
    };
    addRow(0, red, {"Layer", "Blur its alpha", "Composite"}, "no path: every frame");
    addRow(1, green, {"shadowPath", "Blur once", "Cached bitmap"}, "a path: reused from frame to frame");
}

void drawMasks(const Board& board)
{
    constexpr std::tuple<const char*, const char*, CGColor> ways[]{
        {"cornerRadius + masksToBounds", "a mask: an extra pass", red},
        {"Core Graphics clip path", "drawn once into the layer", green},
        {"cornerRadius + cornerCurve", "no mask (2020, iOS 13)", green},
    };
    for (int i = 0; const auto& [way, note, color] : ways) {
        const CGRect row = board.row(i++, 3);
        board.addBox(way, 1.3, color, slice(row, 0, 0.5));
        board.addLabel(note, 1.3, color, slice(row, 0.54, 1), left);
    }
}

void drawYears(const Board& board)
{
    constexpr std::tuple<const char*, const char*, CGColor> lessons[]{
        {"2009", "Avoid off-screen rendering", orange},
        {"2010", "One rendering pass per frame", orange},
        {"2011", "Read, write, passes", orange},
        {"2012", "Measure first", green},
        {"2014", "Offscreen passes are expensive", orange},
        {"2020", "Four kinds of offscreen pass", orange},
    };
    const Palette& palette = board.context.palette;
    const double unit = board.unit;
    // A row of height 0, so that the negative insets below grow bands evenly around it: 1.5 up and
    // down makes a bar 3 thick.
    const CGRect line = board.row(0, 1, 0).offset(0, 0.5 * unit);
    board.layer->addSublayer(plainLayer(line.inset(0, -1.5), palette.secondary.withAlpha(0.5)));
    for (int i = 0; const auto& [year, lesson, color] : lessons) {
        const CGRect place = column(line, i++, int(std::size(lessons)), 1.2 * unit);
        board.addLabel(year, 2, color, place.inset(0, -1.4 * unit).offset(0, 2 * unit), center, Face::bold);
        // 4.8 units high, from 0.9 to 5.7 units under the line; the year stands 0.6 to 3.4 units
        // above it.
        const CGRect beneath = place.inset(0, -2.4 * unit).offset(0, -3.3 * unit);
        board.layer->addSublayer(Labels{board.context.scale}(lesson, Face::medium,
            fittingSize(lesson, Face::medium, 1.15 * unit, beneath.size), palette.title, beneath, center));
    }
}

void drawSwiftUI(const Board& board)
{
    constexpr std::pair<const char*, const char*> facts[]{
        {"2019: a native view for every element", "now: layers, only for what draws"},
        {"drawingGroup: flatten, render once with Metal", "2019"},
        {"A spring is the default animation", "2023"},
    };
    for (int i = 0; const auto& [fact, aside] : facts) {
        const CGRect row = board.row(i++, 3); // its right end is the ball's
        board.addBox(fact, 1.2, blue, slice(row, 0, 0.58));
        board.addLabel(aside, 1.2, board.context.palette.secondary, slice(row, 0.61, 0.85), left);
    }
}

// The index is the step. A new board goes at the same place here and in `captions`; makeDemo
// counts this array only, and the ball belongs to its last entry.
constexpr std::array drawings{
    drawRules, drawCosts, drawOffscreenBuffer, drawBlending, drawShadows, drawMasks, drawYears, drawSwiftUI};

const QStringList captions{
    "Understand the platform: its rules, its capabilities, its limits. Then work in harmony with it.",
    "Every frame costs three things: pixels read, pixels written, and passes.",
    "A mask or a shadow adds a pass: the layer is rendered somewhere else, then copied back.",
    "Opaque pixels are written once. Transparent pixels are written twice.",
    "A shadow without a path is blurred again in an extra pass. With shadowPath it is cached.",
    "cornerRadius with masksToBounds is a mask. Draw it once, or use cornerCurve.",
    "2009 to 2020: the same lesson. Give Core Animation the facts it cannot compute, and measure.",
    "SwiftUI: layers only for what draws (2019: a native view for every element), and drawingGroup to flatten and "
    "render once.",
};

}

DemoLayer makeDemo(const DemoContext& context)
{
    constexpr int lastStep = int(drawings.size()) - 1;
    const auto [width, height] = context.area.size;
    const CGRect content = aboveCaption(context).inset(0.03 * width, 0.02 * height);
    auto root = plainLayer(context.area);
    std::vector<CALayerPtr> boards;
    for (const auto draw : drawings) {
        // Type shrinks with the height down to 220; under that the unit stays at 11.
        const Board board{context, content, std::max(11.0, 0.05 * height)};
        draw(board);
        boards.push_back(addTo(*root, board.layer));
    }
    // From 87.5% to 98% of the whole width, in the strip that drawSwiftUI leaves free by ending
    // its text at 85% of its rows.
    const CGRect ballFrame{
        0.875 * width, content.minY() + 0.05 * content.height(), 0.105 * width, 0.85 * content.height()};
    auto ball = addTo(*root, makeBouncingBallPanel(context, ballFrame));

    const auto show = [=](int step, double duration) {
        // Set on every step, so that going back from the last one hides the ball again.
        jump(*ball, CALayer::opacityKey, step == lastStep ? 1 : 0);
        showOnly(boards, step, duration);
    };
    return captionedSteps(context, root, captions, 0.5, show, {.alignment = center});
}

}
