/*
 * Lays out four square panels in a row, each with a name below it and a small endless animation
 * inside. The table `panels` pairs a name and a tint with the function that fills the panel, and
 * makeDemo walks the table. A fill function gets a panel that already has its size, adds its
 * layers and starts their animations. After that nothing drives them, so the demo has no steps.
 */
#include "OrvaneLayers/Pipeline/CoreFour.h"

#include "Core/MediaClock.h"
#include "Layers/CATransformLayer.h"
#include "OrvaneLayers/Kit/Fitting.h"

#include <numbers>

namespace Orvane::CoreFour {

namespace {

/// Three cards, one behind the other, that swing from side to side.
void makeTurn(CALayer& panel, const CGColor& tint, const DemoContext&)
{
    const CGRect bounds = panel.bounds();
    // A transform layer does not flatten its sublayers, so the cards keep their own depths while
    // they turn. A plain layer would press them into one plane.
    auto space = addTo(panel, std::make_shared<CATransformLayer>());
    space->setFrame(bounds);
    // Set on the parent, so that the three cards share one perspective.
    space->setSublayerTransform(CATransform3D::perspective(400));
    for (int i = 0; i < 3; ++i) {
        // The cards lie at -0.15, 0 and 0.15 of the width, and their tints have alphas of 0.4, 0.6
        // and 0.8, so the nearest card is the strongest.
        const double depth = (i - 1) * 0.15 * bounds.width();
        const auto turned
            = [=](double angle) { return CATransform3D::rotation(angle, 0, 1, 0).translated(0, 0, depth); };
        auto card = addTo(*space, plainLayer(bounds.inset(bounds.width() / 4), tint.withAlpha(0.4 + 0.2 * i), 8));
        card->setBorder(1.5, CGColor::white(0.8));
        // Key frames, for between its two ends alone a card would take the straight way, and not an arc.
        card->add(CAKeyframeAnimation{.keyPath = CALayer::transformKey,
                      .values = {turned(-0.8), turned(-0.4), turned(0), turned(0.4), turned(0.8)},
                      .timing = swaying(1.8)},
            "turn");
    }
}

/// A curve that is drawn over and over, with its handles.
void makeDraw(CALayer& panel, const CGColor& tint, const DemoContext& context)
{
    const double side = panel.bounds().width();
    const CGPoint start = CGPoint{0.15, 0.25} * side, control1 = CGPoint{0.15, 0.95} * side;
    const CGPoint control2 = CGPoint{0.85, 0.05} * side, end = CGPoint{0.85, 0.75} * side;
    auto curve = addTo(panel,
        stroked(CGPath().moveTo(start).cubicTo(control1, control2, end), CGColor::white(0.95),
            {.width = 4, .cap = LineCap::round}));
    panel.addSublayer(stroked(CGPath::line(start, control1).add(CGPath::line(end, control2)), tint, {.width = 1.5}));
    for (const CGPoint point : {start, control1, control2, end})
        panel.addSublayer(disc(point, 8, tint));

    CAKeyframeAnimation draw = easedLoop(CAShapeLayer::strokeEndKey, {0, 1}, 2.2);
    if (context.offScreen)
        draw.timing.timeOffset = 1.7; // a page is drawn when the curve would hardly have begun
    curve->add(draw, "draw");
}

/// Letters that ride a wave.
void makeWave(CALayer& panel, const CGColor& tint, const DemoContext& context)
{
    const QString word = "Text";
    const CGRect bounds = panel.bounds();
    const double size = 0.26 * bounds.width();
    const CGRect line{0.1 * bounds.width(), bounds.midY() - 0.5 * size, 0.8 * bounds.width(), 1.4 * size};
    for (int i = 0; i < word.size(); ++i) {
        auto letter = addTo(panel,
            Labels{context.scale}(word[i], Face::bold, size, context.palette.title,
                column(line, i, int(word.size()), 0), Platform::TextAlignment::center));
        // The animation sets absolute positions, so its values are built around the place where
        // the letter rests. They begin and end there, which lets the loop repeat without a jump.
        const double y = letter->position().y;
        // Each letter starts 0.15 s after the one before it, which makes the wave: the fourth is
        // 0.45 s behind the first.
        letter->add(easedLoop("position.y", {y, y + 0.45 * size, y - 0.3 * size, y}, 1.6, {0, 0.3, 0.7, 1},
                        CACurrentMediaTime() + 0.15 * i),
            "wave");
    }
    panel.addSublayer(plainLayer({line.minX(), bounds.midY() - 0.55 * size, line.width(), 2}, tint));
}

// One colour for each phase. A channel is a cosine moved into the range 0 to 1, and the three
// channels are about a third of a turn apart. Phase 0.02 without a shift gives a red of about
// 0.996. A shift of 0.5 flips the sign of the cosine, so a channel c becomes 1 - c and that red
// falls to 0.004.
std::vector<CGColor> cycleColors(std::span<const double> phases, double shift)
{
    std::vector<CGColor> colors;
    for (const double phase : phases) {
        const auto channel
            = [&](double lead) { return 0.5 + 0.5 * std::cos(2 * std::numbers::pi * (phase + shift + lead)); };
        colors.push_back(CGColor::rgb(channel(0), channel(0.33), channel(0.67)));
    }
    return colors;
}

/// Colours that turn into their opposites and back, under a sheen.
void makeSweep(CALayer& panel, const CGColor&, const DemoContext&)
{
    constexpr double phases[]{0.02, 0.12, 0.35, 0.58, 0.8};
    const double side = panel.bounds().width();
    // By way of the hues in between: the straight way to its opposite takes every colour through grey.
    CAKeyframeAnimation hue{.keyPath = CAGradientLayer::colorsKey, .timing = looping(2, true)};
    // Five key frames, an eighth of a turn apart, from the colours themselves to their opposites.
    // Each holds as many colours as the gradient.
    for (const double shift : {0.0, 0.125, 0.25, 0.375, 0.5})
        hue.values.push_back(cycleColors(phases, shift));
    addTo(panel, gradientLayer(panel.bounds(), {cycleColors(phases, 0)}, {0, 0}, {1, 1}))->add(hue, "hue");
    // The sheen is 0.8 of the side wide, so at both ends of its swing it reaches a tenth of the
    // side past the panel, from -0.1 to 0.7 and from 0.3 to 1.1. The panel's mask cuts that off.
    addTo(panel, plainLayer(panel.bounds().inset(0.1 * side), CGColor::white(0.2), 12))
        ->add(
            CABasicAnimation{
                .keyPath = "position.x", .fromValue = 0.3 * side, .toValue = 0.7 * side, .timing = swaying(2)},
            "sweep");
}

struct Panel {
    const char* label;
    CGColor tint;
    // All the fill functions share this signature so that they fit in one table; a parameter that
    // one of them does not need is left unnamed.
    void (*fill)(CALayer& panel, const CGColor& tint, const DemoContext& context);
};

constexpr Panel panels[]{
    {"Core Animation", Hue::violet, makeTurn},
    {"Core Graphics", Hue::blue, makeDraw},
    {"Core Text", Hue::teal, makeWave},
    {"Core Image", Hue::orange, makeSweep},
};

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    for (int i = 0; const auto& [label, tint, fill] : panels) {
        const CGRect slot = column(root->bounds(), i++, int(std::size(panels)), 0);
        // The smaller limit wins. In an area of 800 by 300 a slot is 200 by 300, and the side is
        // the smaller of 210 and 124.
        const double side = std::min(0.7 * slot.height(), 0.62 * slot.width());
        const double size = std::max(11.0, 0.17 * side);
        const CGRect frame{slot.midX() - side / 2, slot.midY() - 0.35 * side, side, side};
        auto panel = addTo(*root, tintedBox(tint, frame, 0.14 * side, 0.16, 2));
        panel->setMasksToBounds(true);
        fill(*panel, tint, context);
        // Added to the root and not to the panel, which would clip it, since it lies below the
        // panel's frame.
        root->addSublayer(fittedLabel(Labels{context.scale}, label, Face::bold, size, context.palette.title,
            {slot.minX(), frame.minY() - 1.9 * size, slot.width(), 1.5 * size}));
    }
    return {.layer = root};
}

}
