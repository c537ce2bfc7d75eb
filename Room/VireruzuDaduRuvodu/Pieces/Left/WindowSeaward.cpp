/*
 * Paints a night sea inside an arched window. The helpers each build or add one part of the scene,
 * placed in fractions of the view and mostly measured from the shared horizon. The window's frame
 * and bars are already in the face when the scene goes into the view, and still lie in front of
 * it. The reveal sends the ferry across quickly, lifts the moon and brightens the water, each on
 * top of a slower ambient motion or a resting value.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "VireruzuDaduRuvodu/Pieces/Window.h"

namespace VireruzuDaduRuvodu {

namespace {

constexpr double horizon = 0.45; // of the view's height

// Both sides come from the width, so the moon stays round in a view of any shape.
CALayerPtr moon(double width, double height)
{
    auto moon = ellipseLayer({0.62 * width, (horizon + 0.12) * height, 0.2 * width, 0.2 * width}, {0.93, 0.95, 1});
    Kit::glow(*moon, {0.7, 0.8, 1}, 14);
    Kit::ambient(*moon, Kit::sway("shadowRadius", 8, 20, 2.6));
    return moon;
}

CALayerPtr glints(const CGRect& sea)
{
    // Each copy stands a seventh of the sea's height above the last and is 0.12 fainter, so the
    // sixth, nearest the horizon, keeps 1 - 5 * 0.12 = 0.4 of the alpha.
    auto glints = replicatorLayer(sea, 6, CATransform3D::translation(6, sea.height() / 7));
    glints->setInstanceOffsets(0, 0, 0, -0.12);
    auto bar = addTo(*glints, plainLayer({0, 6, 0.5 * sea.width(), 2}, CGColor::white(0.6), 1));
    // Moving this one bar moves all its copies.
    Kit::ambient(*bar, Kit::sway("position.x", 0.25 * sea.width(), 0.6 * sea.width(), 3.4));
    return glints;
}

// `start` is the ferry's centre, not its corner.
CALayerPtr ferry(const Palette& palette, CGPoint start, CGSize size)
{
    const auto [width, height] = size;
    const CGPath hull = Kit::polygon({{0.1 * width, 0}, {0.9 * width, 0}, {width, 0.5 * height}, {0, 0.5 * height}});
    auto ferry = plainLayer(CGRect::around(start, size));
    Kit::addAll(*ferry,
        {filled(hull, palette.paper), plainLayer({0.3 * width, 0.5 * height, 0.4 * width, 0.5 * height}, palette.red)});
    return ferry;
}

void addBellTower(CALayer& view, const Palette& palette)
{
    // The walls end at horizon + 0.3 = 0.75, where the roof begins. The roof's heights don't use
    // `horizon`, so they must be changed with it.
    const auto [width, height] = view.bounds().size;
    const CGPath roof
        = Kit::polygon({{0.07 * width, 0.75 * height}, {0.13 * width, 0.85 * height}, {0.19 * width, 0.75 * height}});
    view.addSublayer(plainLayer({0.08 * width, horizon * height, 0.1 * width, 0.3 * height}, CGColor{0.9, 0.84, 0.7}));
    view.addSublayer(filled(roof, palette.red));
}

void addPalms(CALayer& view, const Palette& palette)
{
    const auto [width, height] = view.bounds().size;
    for (const double x : {0.3, 0.42}) {
        view.addSublayer(plainLayer({x * width, horizon * height - 4, 3, 0.18 * height}, palette.woodDark));
        // The crown is 27 wide and starts 12 left of the trunk, which puts both centres at 1.5
        // past x * width.
        auto crown = addTo(view, ellipseLayer({x * width - 12, (horizon + 0.15) * height, 27, 12}, palette.hillB));
        Kit::ambient(*crown, Kit::sway("transform.rotation.z", -0.08, 0.08, 2.4, x));
    }
}

}

/// A night by the sea: the moon over an island, a bell tower, palms, and a ferry that crosses.
Piece Pieces::windowSeaward(const Slot& slot)
{
    const Palette& palette = slot.palette;
    const Slot::Container container = slot.container(Kit::archPath);
    const CALayerPtr view = addArchedWindow(*container.face, palette);
    const double width = view->bounds().width();
    const double height = view->bounds().height();
    const CGRect sea{0, 0, width, horizon * height};
    const CGPath island
        = Kit::polygon({{0, sea.maxY()}, {0.18 * width, sea.maxY() + 0.07 * height}, {0.5 * width, sea.maxY()}});

    auto fullMoon = moon(width, height);
    auto water = glints(sea);
    auto boat = ferry(palette, {-0.2 * width, 0.8 * sea.height()}, {0.34 * width, 0.07 * height});
    // The ferry is 0.34 of the width, so half of it is 0.17; with its centre at -0.2 or 1.2 it is
    // wholly out of view, and the jump back to the start can't be seen.
    const auto crossing
        = [width](double seconds) { return Kit::basic("position.x", -0.2 * width, 1.2 * width, seconds); };
    Kit::ambient(*boat, crossing(24));
    Kit::addAll(*view,
        {Kit::downward({palette.skyTop, palette.skyBottom}, {0, sea.maxY(), width, height - sea.maxY()}),
            Kit::downward({palette.seaTop, palette.seaBottom}, sea), fullMoon, filled(island, {0.3, 0.45, 0.5}), water,
            boat});
    addBellTower(*view, palette);
    addPalms(*view, palette);

    const auto reveal = [=] {
        const double y = fullMoon->position().y;
        Kit::reveal(*boat, crossing(3));
        Kit::reveal(*fullMoon, Kit::spring("position.y", y - 0.15 * height, y, 60, 4));
        // The middle value lets the sixth glint keep 0.8 of its alpha; the last is the resting
        // offset again.
        Kit::reveal(*water, Kit::keyframes("instanceAlphaOffset", {-0.12, -0.04, -0.12}, {}, 1.5));
    };
    return {slot.item.id, container.outer, reveal};
}

}
