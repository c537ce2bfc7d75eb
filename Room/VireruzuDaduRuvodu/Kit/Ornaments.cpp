/*
 * Draws the room's small decorations, either as pictures or as layers. The sparkle, note and
 * flourish are drawn in a unit square through `ornament`, which sets both colours first, so the
 * callbacks deal with shape alone; `side` only sets how many pixels they get. `addFlourishes` puts
 * one such picture in four corners, and `birdLayer` assembles a bird from plain shapes whose head
 * and eye move by themselves.
 */
#include "VireruzuDaduRuvodu/Kit/Ornaments.h"

#include "Graphics/CGContext.h"
#include "VireruzuDaduRuvodu/Kit/Kit.h"

namespace VireruzuDaduRuvodu::Kit {

namespace {

/// Draws into the unit square, in `color`.
CGImage ornament(int side, const CGColor& color, const std::function<void(CGContext&)>& draw)
{
    return CGContext::picture({1, 1}, side, [&](CGContext& context) {
        context.setFill(color);
        context.setStroke(color);
        draw(context);
    });
}

/// `path`, turned about its origin and put down at `place`.
CGPath turned(const CGPath& path, double angle, CGPoint place)
{
    return path.transformed(CGAffineTransform::translation(place.x, place.y).rotated(angle));
}

CGPath spiral(CGPoint center)
{
    // That is 2.3 turns. The radius shrinks evenly from 0.312 to 0.012, so the line ends inside
    // the dot of radius 0.022 that `flourishImage` puts in the middle.
    constexpr double sweep = 4.6 * pi;
    std::vector<CGPoint> points;
    for (double angle = 0; angle <= sweep; angle += 0.08)
        points.push_back(center - CGPoint{std::cos(angle), std::sin(angle)} * ((1 - angle / sweep) * 0.3 + 0.012));
    return CGPath::lines(points);
}

CALayerPtr birdHead(const CGColor& dark, const CGColor& eyeColor)
{
    // The anchor lies at (17.5, 8) within the head, low and towards the back, and the head turns
    // about it as on a neck.
    auto head = anchoredLayer({50, 40}, {0.35, 0.2}, {58, 44});
    auto eye = ellipseLayer({20, 20, 4, 4}, eyeColor);
    addAll(*head, {ellipseLayer({8, 6, 24, 24}, dark), filled(polygon({{28, 22}, {49, 15}, {28, 12}}), dark), eye});
    // A blink: the eye dims and returns between 0.8 and 0.88 of 6.3 seconds, about half a second.
    // The head's 11 seconds keep the two from falling into step.
    ambient(*eye, easedKeyframes("opacity", {1, 1, 0.1, 1, 1}, {0, 0.8, 0.84, 0.88, 1}, 6.3));
    ambient(*head,
        easedKeyframes("transform.rotation.z", {0, 0, 0.22, 0.22, -0.1, 0, 0}, {0, 0.4, 0.46, 0.6, 0.68, 0.74, 1}, 11));
    return head;
}

}

CGImage sparkleImage(int side)
{
    return ornament(side, CGColor::white(), [](CGContext& context) {
        // Puts the four inner corners 0.05 from the middle, at about 0.465 and 0.535, against 0.5
        // for the tips; this makes the points thin.
        constexpr double low = 0.5 - 0.05 / std::numbers::sqrt2;
        constexpr double high = 1 - low;
        context.fill(
            polygon({{0.5, 0}, {high, low}, {1, 0.5}, {high, high}, {0.5, 1}, {low, high}, {0, 0.5}, {low, low}}));
    });
}

CGImage noteImage(int side)
{
    return ornament(side, CGColor::white(), [](CGContext& context) {
        // The ellipse is centred on the origin, so it tilts about its own middle before it is
        // moved.
        context.fill(turned(CGPath::ellipse(CGRect::around({}, {0.38, 0.26})), 0.35, {0.36, 0.24}));
        context.setLine({.width = 0.07});
        context.strokeLine({0.52, 0.28}, {0.52, 0.86});
        context.stroke(CGPath().moveTo({0.52, 0.86}).cubicTo({0.6, 0.72}, {0.86, 0.66}, {0.8, 0.44}));
    });
}

CGImage flourishImage(int side, const CGColor& color)
{
    return ornament(side, color, [](CGContext& context) {
        constexpr CGPoint center{0.36, 0.36};
        constexpr double edge = 0.04;
        context.setLine({.width = 0.022, .cap = LineCap::round});
        context.stroke(spiral(center));
        context.fill(CGPath::circle(center, 0.022));
        context.setLine({.width = 0.03, .cap = LineCap::round});
        context.strokeLine({edge, edge}, {1 - edge, edge});
        context.strokeLine({edge, edge}, {edge, 1 - edge});
        for (int i = 1; i <= 5; ++i) {
            // Leaves shrink towards the tip: the first has length 0.07 at 0.29 along the stem, the
            // fifth 0.042 at 0.89.
            const double length = (1.1 - 0.1 * i) * 0.07;
            const double along = 0.14 + 0.15 * i;
            // Begins at x = 0, so that its end, not its middle, sits on the stem after the turn.
            const CGPath leaf = CGPath::ellipse({0, -0.3 * length, 1.8 * length, 0.6 * length});
            context.fill(turned(leaf, 0.2 * pi, {along, edge}));
            // The mirror image across the diagonal: the coordinates are swapped, and 0.3 pi is 0.5
            // pi - 0.2 pi.
            context.fill(turned(leaf, 0.3 * pi, {edge, along}));
        }
    });
}

void addFlourishes(CALayer& layer, double side, const CGColor& color, double opacity)
{
    // Drawn once and shared by the four layers.
    const CGImage picture = flourishImage(128, color);
    const CGSize size = layer.bounds().size;
    for (const auto& [x, y] : {CGPoint{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
        auto flourish = anchoredLayer({side, side}, {0, 0}, {x * size.width, y * size.height});
        // Mirrors the picture about its corner: at x = 1 the scale is -1, so it reaches back to
        // the left, into the layer.
        flourish->setTransform(CATransform3D::scale(1 - 2 * x, 1 - 2 * y));
        flourish->setContents(picture);
        flourish->setOpacity(opacity);
        layer.addSublayer(flourish);
    }
}

CGImage embossedText(
    const QString& text, const Platform::Font& font, double kern, const CGColor& ink, const CGColor& highlight)
{
    constexpr double margin = 4;
    constexpr double scale = 4; // still sharp when the camera is closest
    const auto line = [&](const CGColor& color) {
        return Platform::StyledText(text, Platform::TextStyle{.font = font, .color = color, .kern = kern});
    };
    const CGSize size = Platform::measureText(line(ink));
    return CGContext::picture({size.width + 2 * margin, size.height + 2 * margin}, scale, [&](CGContext& context) {
        // With y up, the descent lifts the baseline so that the letters' tails stay above the
        // margin.
        const CGPoint baseline{margin, margin + font.descent()};
        // The highlight goes first, slightly right and down, and the ink then covers all but its
        // rim.
        context.draw(line(highlight), baseline + CGPoint{0.8, -0.8});
        context.draw(line(ink), baseline);
    });
}

CALayerPtr birdLayer(const Palette& palette, CGPoint feet, double scale)
{
    constexpr CGColor dark{0.02, 0.02, 0.04};
    // The anchor is on the bottom edge, where the legs end at y = 0, so the bird stands on `feet`
    // at whatever `scale`.
    auto bird = anchoredLayer({92, 92}, {0.4, 0}, feet);
    bird->setTransform(CATransform3D::scale(scale, scale));
    // The first is at the back, so the head overlaps the body. The tail reaches x = -18, outside
    // the bounds, and would be cut if this layer clipped.
    addAll(*bird,
        {
            filled(turned(CGPath::ellipse(CGRect::around({}, {54, 32})), -0.4, {41, 34}), dark),
            filled(polygon({{20, 30}, {-14, 6}, {-10, 18}, {-18, 20}, {18, 42}}), dark),
            outline(CGPath::line({36, 20}, {36, 0}).add(CGPath::line({46, 20}, {46, 0})), dark, 3),
            ellipseLayer({18, 28, 36, 12}, {0.25, 0.2, 0.45, 0.5}),
            birdHead(dark, palette.steelLight),
        });
    return bird;
}

}
