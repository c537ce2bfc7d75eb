/*
 * Builds the window that scenes are painted in: a wooden arch, an empty masked view, a sheen, bars
 * and a round stained-glass window. The view is returned for the caller to fill, and what is added
 * to it stays clipped to the arch and behind the sheen and bars.
 */
#include "VireruzuDaduRuvodu/Pieces/Window.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"

namespace VireruzuDaduRuvodu::Pieces {

CALayerPtr addArchedWindow(CALayer& face, const Palette& palette)
{
    constexpr double jamb = 7;
    const auto [width, height] = face.bounds().size;
    const CGRect opening = face.bounds().inset(jamb);
    // The arch starts at zero because a mask is placed in its layer's own coordinates, not in the
    // face's.
    const CGPath arch = Kit::archPath({{}, opening.size});
    auto view = maskedBy(arch, plainLayer(opening));
    Kit::addAll(face,
        {
            Kit::outline(Kit::archPath(face.bounds()), palette.trim, 3, palette.woodDark),
            view,
            maskedBy(arch, gradientLayer(opening, {{CGColor::white(0.12), CGColor::white(0)}}, {0, 1}, {1, 0.4})),
            plainLayer({0.5 * width - 2, jamb, 4, 0.7 * height - jamb}, palette.trim),
            plainLayer({jamb, 0.4 * height, opening.width(), 3}, palette.trim),
            roseWindow(palette, {0.33 * width, 0.7 * height, 0.34 * width, 0.34 * width}),
        });
    return view;
}

CALayerPtr roseWindow(const Palette& palette, const CGRect& frame)
{
    auto window = plainLayer(frame);
    const CGRect area = window->bounds();
    const double radius = area.width() / 2;
    const double hub = 0.28 * radius;
    CGPath tracery;
    // Eight spokes, 45 degrees apart, run from the hub's edge to the rim; spoke 2 has direction
    // (0, 1), straight up.
    for (int spoke = 0; spoke < 8; ++spoke) {
        const CGPoint direction{std::cos(spoke * pi / 4), std::sin(spoke * pi / 4)};
        tracery.moveTo(area.center() + direction * hub).lineTo(area.center() + direction * radius);
    }
    tracery.add(CGPath::circle(area.center(), hub));

    const CGPath rim = CGPath::ellipse(area);
    auto glass = maskedBy(rim, pictureLayer(area, Kit::stainedGlassImage(256)));
    Kit::ambient(*glass, Kit::sway("opacity", 0.75, 1, 3.7));
    Kit::addAll(*window, {glass, Kit::outline(tracery, palette.woodDark, 1.6), Kit::outline(rim, palette.trim, 3)});
    return window;
}

}
