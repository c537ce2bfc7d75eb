#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

namespace {

/// A piece of dark metal in the shape of `outline`, with an edge of `trim`. Its shading runs down `frame`.
void addIronwork(CALayer& parent, const CGPath& outline, const CGRect& frame, const CGColor& trim, double edgeWidth)
{
    const auto metal = Kit::shadedShape(outline, {rgb(0.3, 0.26, 0.3), rgb(0.07, 0.05, 0.08)}, frame);
    Kit::addAll(parent, {metal, Kit::outline(outline, trim, edgeWidth)});
}

CALayerPtr makeRays(double d, const CGColor& trim)
{
    const auto rays = replicatorLayer({0, 0, d, d}, 8, CATransform3D::rotation(pi / 4));
    const CGPath ray = Kit::polygon({{0.44 * d, 0.94 * d}, {0.56 * d, 0.94 * d}, {0.5 * d, 1.17 * d}});
    addIronwork(*rays, ray, {0, 0.9 * d, d, 0.3 * d}, trim.withAlpha(0.8), 0.9);
    return rays;
}

/// Red glass, with a fire in it.
CALayerPtr makeBall(const CGRect& frame)
{
    const CGGradient ruby{
        {rgb(1, 0.52, 0.46), rgb(0.72, 0.06, 0.14), rgb(0.22, 0, 0.07), rgb(0.05, 0, 0.03)}, {0, 0.3, 0.72, 1}};
    const auto ball = Kit::shadedBall(frame, ruby, {0.38, 0.64}, {1.05, 0});
    const auto core = addTo(*ball,
        Kit::radialGlow({rgb(1, 0.6, 0.22, 0.95), rgb(1, 0.18, 0.1, 0)}, ball->bounds().inset(frame.width() / 4)));
    Kit::ambient(*core, Kit::sway("opacity", 0.35, 1, 1.5));
    Kit::ambient(*core, Kit::sway("transform.scale", 0.85, 1.15, 2.1));
    return ball;
}

/// A circle that seems to turn about its upright axis, as its width is squeezed.
CALayerPtr makeOrbit(const CGRect& frame, const CGColor& trim, double phase)
{
    constexpr int steps = 36;
    constexpr double edgeOn = 0.04;
    std::vector<LayerValue> widths;
    for (int i = 0; i <= steps; ++i)
        widths.push_back(std::max(std::abs(std::cos(2 * pi * i / steps + phase)), edgeOn));
    const auto orbit = Kit::outline(CGPath::ellipse(frame), trim, 1.7);
    orbit->setFrame(frame);
    Kit::ambient(*orbit, Kit::keyframes("transform.scale.x", widths, {}, 9));
    return orbit;
}

/// A cap with a loop above, and a brass drop below.
void addFittings(CALayer& bob, const Palette& palette, double d)
{
    const CGRect cap{0.33 * d, 0.86 * d, 0.34 * d, 0.34 * d};
    addIronwork(bob, Kit::archPath(cap), cap, palette.trim, 1.4);
    bob.addSublayer(Kit::outline(CGPath::circle({0.5 * d, 1.22 * d}, 0.06 * d), palette.trim, 1.8));
    CGPath drop;
    drop.moveTo({0.5, -0.26})
        .cubicTo({0.62, -0.12}, {0.56, 0}, {0.5, 0.02})
        .cubicTo({0.44, 0}, {0.38, -0.12}, {0.5, -0.26});
    bob.addSublayer(
        Kit::outline(drop.transformed(CGAffineTransform::scale(d, d)), palette.brassDark, 1.2, palette.brassLight));
}

CALayerPtr springBob(const Palette& palette, double d)
{
    constexpr CGColor clear = CGColor::clear();
    const CGRect box{0, 0, d, d};
    const auto bob = plainLayer(box);
    Kit::addAll(*bob, {makeRays(d, palette.trim), makeBall(box)});
    for (const double phase : {0.0, pi / 3, 2 * pi / 3})
        bob->addSublayer(makeOrbit(box, palette.trim, phase));
    const CGPath equator = CGPath::ellipse(box.inset(0, 0.43 * d));
    Kit::addAll(*bob,
        {
            Kit::outline(equator, rgb(0.05, 0.02, 0.04), 3.4),
            Kit::outline(equator, palette.trim, 1.8),
            Kit::shadedBall(box, {{clear, clear, rgb(0.04, 0, 0.06, 0.55)}, {0, 0.62, 1}}),
            Kit::radialGlow({rgb(1, 0.92, 0.9, 0.55), clear}, {0.12 * d, 0.55 * d, 0.36 * d, 0.28 * d}),
            ellipseLayer({0.24 * d, 0.68 * d, 0.09 * d, 0.06 * d}, CGColor::white(0.9)),
        });
    addFittings(*bob, palette, d);
    Kit::glow(*bob, rgb(1, 0.1, 0.18), 10, 0.75);
    Kit::ambient(*bob, Kit::sway("shadowRadius", 6, 18, 1.7));
    return bob;
}

/// From the middle of the top edge to that of the bottom edge.
CGPath coilPath(double width, double length)
{
    constexpr double zigzags = 10;
    const auto level = [&](double zigzag) { return length * (1 - zigzag / zigzags); };
    CGPath coil = CGPath().moveTo({width / 2, length});
    for (int i = 0; i < zigzags; ++i)
        coil.lineTo({(i % 2 ? 0.12 : 0.88) * width, level(i + 0.5)}).lineTo({width / 2, level(i + 1)});
    return coil;
}

}

/// A coil that hangs from the ceiling, with a glowing bob at its end.
Piece Pieces::spring(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container();
    const double diameter = 0.62 * w;
    const double length = std::max(0.0, h - diameter - 2);
    // Coil and bob always move in the same time, and the bob by as much as the coil's end, so they never part.
    const auto bobLevel = [=, top = h](double stretch) { return top - stretch * length - diameter / 2; };

    const auto coil = addTo(*face, Kit::anchoredLayer({w, length}, {0.5, 1}, {w / 2, h}));
    coil->addSublayer(Kit::outline(coilPath(w, length), slot.palette.steelLight, 3));
    const auto bob = addTo(*face, springBob(slot.palette, diameter));
    bob->setPosition({w / 2, bobLevel(1)});

    constexpr double breath = 1.06;
    Kit::ambient(*coil, Kit::sway("transform.scale.y", 1, breath, 1.8));
    Kit::ambient(*bob, Kit::sway("position.y", bobLevel(1), bobLevel(breath), 1.8));

    const auto springReveal = [=] {
        constexpr double pull = 1.5, stiffness = 40, damping = 1.5;
        Kit::reveal(*coil, Kit::spring("transform.scale.y", pull, 1, stiffness, damping));
        Kit::reveal(*bob, Kit::spring("position.y", bobLevel(pull), bobLevel(1), stiffness, damping));
    };
    return {slot.item.id, outer, springReveal};
}

}
