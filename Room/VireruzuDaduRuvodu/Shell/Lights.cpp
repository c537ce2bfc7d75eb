/*
 * Builds candles and the two kinds of stand that carry them. Both stands go through addCandle,
 * which sets a stick and a makeFlame on top of it into a holder layer. The holders are as large as
 * the world, so that positions can be given in world points throughout. The delay handed to a
 * stand is passed down to its flames.
 */
#include "VireruzuDaduRuvodu/Shell/Lights.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Shell/Shell.h"

namespace VireruzuDaduRuvodu {

static void addCandle(CALayer& holder, const Palette& palette, CGPoint foot, double height, double delay)
{
    holder.addSublayer(plainLayer({foot.x - 4, foot.y, 8, height}, CGColor{0.93, 0.88, 0.76}, 1));
    holder.addSublayer(makeFlame(palette.amber, {foot.x, foot.y + height}, 20, delay));
}

static CALayerPtr smoke(CGPoint source)
{
    // Alpha falls from 0.18 by 0.045 a second and reaches zero exactly at the end of the 4
    // seconds, so no puff vanishes abruptly. Change the two together.
    auto smoke = emitterLayer(worldBounds,
        {{.contents = softDot(32),
            .color = {0.85, 0.82, 0.88, 0.18},
            .birthRate = 1.5,
            .lifetime = 4,
            .velocity = 16,
            .velocityRange = 6,
            .emissionLongitude = pi,
            .emissionRange = pi / 10,
            .xAcceleration = 2,
            .scale = 0.25,
            .scaleSpeed = 0.18,
            .alphaSpeed = -0.045}});
    smoke->setEmitter(EmitterShape::line, source, {68, 1});
    return smoke;
}

CALayerPtr makeFlame(const CGColor& color, CGPoint foot, double height, double delay)
{
    const double width = 0.45 * height;
    // Drawn in a unit square with the tip at the top, then scaled to the flame's size below.
    const CGPath drop = CGPath()
                            .moveTo({0.5, 1})
                            .cubicTo({1.05, 0.45}, {0.95, 0}, {0.5, 0})
                            .cubicTo({0.05, 0}, {-0.05, 0.45}, {0.5, 1});
    // Anchored at the middle of its bottom edge, so the scale animations stretch the flame upwards
    // and sideways while its foot stays on the wick.
    auto flame = Kit::anchoredLayer({width, height}, {0.5, 0}, foot);
    // The blurred shadow of so small a shape would be too faint to see.
    flame->addSublayer(radialGradientLayer(CGRect::around(flame->bounds().center(), {4 * height, 4 * height}),
        {{color.withAlpha(0.4), color.withAlpha(0.12), color.withAlpha(0)}, {0, 0.4, 1}}));
    flame->addSublayer(filled(drop.transformed(CGAffineTransform::scale(width, height)), color));
    flame->addSublayer(ellipseLayer({0.3 * width, 0.08 * height, 0.4 * width, 0.4 * height}, {1, 0.97, 0.85}));

    // Three periods, so that the flicker does not seem to repeat.
    Kit::ambient(*flame,
        Kit::easedKeyframes(
            "transform.scale.y", {1, 1.14, 0.92, 1.08, 0.96, 1}, {0, 0.2, 0.45, 0.65, 0.85, 1}, 1.7, delay));
    Kit::ambient(
        *flame, Kit::easedKeyframes("transform.scale.x", {1, 0.9, 1.08, 0.94, 1}, {0, 0.3, 0.55, 0.8, 1}, 1.3, delay));
    Kit::ambient(*flame, Kit::easedKeyframes("opacity", {1, 0.8, 1, 0.9, 1}, {}, 0.9, delay));
    return flame;
}

CALayerPtr makeChandelier(const Palette& palette, CGPoint center, double delay)
{
    const auto [x, y] = center;
    auto candles = replicatorLayer(worldBounds, 5, CATransform3D::translation(40, 0), 0.21);
    // Only the leftmost candle is built; the replicator repeats it every 40 points, from x - 80 to
    // x + 80, which keeps all five within the ring's 90.
    addCandle(*candles, palette, {x - 80, y + 14}, 22, delay);
    auto chandelier = plainLayer(worldBounds);
    Kit::addAll(*chandelier,
        {plainLayer({x - 1.5, y + 10, 3, worldBounds.height() - y}, palette.brassDark),
            Kit::outline(CGPath::ellipse({x - 90, y - 4, 180, 22}), palette.brassDark, 5), candles});
    return chandelier;
}

CALayerPtr makeCandelabrum(const Palette& palette, CGPoint foot, double height, double delay)
{
    const auto [x, y] = foot;
    constexpr double reach = 34;
    auto stem = plainLayer({x - 3, y, 6, 0.96 * height}, palette.woodDark);
    stem->setBorder(1, palette.brassDark);
    const CGPath arms
        = CGPath().moveTo({x - reach, y + 0.8 * height}).quadTo({x, y + 0.62 * height}, {x + reach, y + 0.8 * height});
    auto candelabrum = plainLayer(worldBounds);
    Kit::addAll(*candelabrum,
        {Kit::contactShadow({x - 40, y - 10, 80, 22}, 0.5),
            Kit::outline(CGPath::ellipse({x - 22, y - 4, 44, 12}), palette.brassDark, 1.5, palette.woodDark), stem,
            Kit::outline(arms, palette.brassDark, 4)});
    // The middle candle stands on top of the stem and the outer two just above the ends of the
    // arms. For a height of 150 that is 144 and 123, with the arms ending at 120.
    for (int i = 0; i < 3; ++i)
        addCandle(
            *candelabrum, palette, {x + (i - 1) * reach, y + height * (i == 1 ? 0.96 : 0.82)}, 26, delay + 0.37 * i);
    // For a height of 150 this is 178 above the foot, between the tips of the outer flames at 169
    // and of the middle one at 190.
    candelabrum->addSublayer(smoke({x, y + 0.92 * height + 40}));
    return candelabrum;
}

}
