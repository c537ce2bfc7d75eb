/*
 * Paints a town at dusk inside an arched window, from the sky forward to the roofs. Clouds and
 * ridges are made by helpers that take the view's size and fractions of it, and the town is added
 * last, in front of the hills. The reveal slides the clouds in to their resting places and makes
 * the beacon flicker.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "VireruzuDaduRuvodu/Pieces/Window.h"

namespace VireruzuDaduRuvodu {

namespace {

/// Three puffs that drift across the view in `seconds`, at `y` of its height.
CALayerPtr cloud(CGSize view, double y, double seconds)
{
    const auto [width, height] = view;
    // The puffs overlap: each is 0.26 of the width and the step is 0.09, so a cloud is 0.44 wide.
    auto cloud = replicatorLayer({0, y * height, width, 0.1 * height}, 3, CATransform3D::translation(0.09 * width, 3));
    cloud->addSublayer(ellipseLayer({0, 0, 0.26 * width, 0.07 * height}, {0.75, 0.72, 0.85, 0.5}));
    Kit::ambient(*cloud, Kit::basic("position.x", -0.1 * width, 1.1 * width, seconds));
    return cloud;
}

/// `edge` is its height at both sides and `peak` that of its first summit, in parts of the view's.
CALayerPtr ridge(CGSize view, double edge, double peak, const CGColor& color)
{
    // The outline is drawn in a unit square and scaled afterwards. With edge 0.22 and peak 0.4 the
    // heights run 0.22, 0.4, 0.35, 0.44, 0.22, so the second summit is the highest.
    const CGPath outline
        = Kit::polygon({{0, 0}, {0, edge}, {0.3, peak}, {0.55, peak - 0.05}, {0.85, peak + 0.04}, {1, edge}, {1, 0}});
    return filled(outline.transformed(CGAffineTransform::scale(view.width, view.height)), color);
}

void addTown(CALayer& view)
{
    constexpr CGColor tiles{0.4, 0.14, 0.16};
    const auto [width, height] = view.bounds().size;
    const double house = width / 6.4;
    auto roofs = addTo(view, replicatorLayer({0, 0, width, 0.2 * height}, 6, CATransform3D::translation(house, 0)));
    // Each roof has 0.05 less red than its left neighbour, so the sixth keeps 0.75 of it.
    roofs->setInstanceOffsets(-0.05, 0, 0, 0);
    roofs->addSublayer(filled(Kit::polygon({{2, 0}, {width / 12, 0.1 * height}, {house - 2, 0}}), tiles));
    for (const double x : {0.32 * width, 0.42 * width}) {
        const CGPath spire = Kit::polygon(
            {{x - 2, 0.3 * height}, {x + 0.02 * width, 0.42 * height}, {x + 0.06 * width, 0.3 * height}});
        view.addSublayer(plainLayer({x, 0.1 * height, 0.04 * width, 0.2 * height}, CGColor{0.86, 0.82, 0.7}));
        view.addSublayer(filled(spire, tiles));
    }
}

}

/// Dusk over an inland town: clouds, hills, a mast with a beacon, roofs and two towers.
Piece Pieces::windowTressil(const Slot& slot)
{
    const Palette& palette = slot.palette;
    const Slot::Container container = slot.container(Kit::archPath);
    const CALayerPtr view = addArchedWindow(*container.face, palette);
    const CGSize size = view->bounds().size;
    // The back ridge rises to 0.55 + 0.04 = 0.59 near this x, so the foot stands a little below
    // its crest and no sky shows under the mast.
    const CGPoint mastFoot{0.84 * size.width, 0.55 * size.height};

    const std::array clouds{cloud(size, 0.78, 40), cloud(size, 0.62, 57)};
    auto beacon = ellipseLayer({mastFoot.x - 2, 0.74 * size.height, 6, 6}, palette.red);
    Kit::ambient(*beacon, Kit::easedKeyframes("opacity", {1, 0.1, 1}, {}, 1.4));
    // The order is back to front. The ridges' peaks fall from 0.55 to 0.4 to 0.26, so each shows
    // above the next.
    Kit::addAll(*view,
        {Kit::downward({palette.skyTop, palette.skyBottom}, view->bounds()), clouds[0], clouds[1],
            ridge(size, 0.34, 0.55, palette.hillC), plainLayer({mastFoot, {2, 0.2 * size.height}}, palette.steelLight),
            beacon, ridge(size, 0.22, 0.4, palette.hillB), ridge(size, 0.12, 0.26, palette.hillA)});
    addTown(*view);

    const auto reveal = [=] {
        for (const CALayerPtr& cloud : clouds) {
            // The resting position, which the ambient drift leaves unchanged; the slide ends
            // there.
            const double x = cloud->position().x;
            Kit::reveal(*cloud, Kit::basic("position.x", x - 0.4 * size.width, x, 1.6));
        }
        Kit::reveal(*beacon, Kit::keyframes("opacity", {1, 0, 1, 0, 1, 0, 1}, {}, 1.2));
    };
    return {slot.item.id, container.outer, reveal};
}

}
