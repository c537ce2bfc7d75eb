/*
 * Translates painting in parts of the portrait's side into layers measured in points on one shared
 * canvas. Each call that paints adds on top of what is there, so the order of calls is the order
 * of depth. Both kinds of wash use one oversized square, cut to the path by a mask.
 */
#include "VireruzuDaduRuvodu/Portraits/Easel.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Portraits/Common.h"
#include "VireruzuDaduRuvodu/SVG/Attributes.h"

namespace VireruzuDaduRuvodu {

namespace {

/// Washes reach beyond the portrait, as some outlines do.
constexpr double washMargin = 0.25;
constexpr double washSide = 1 + 2 * washMargin;

CALayerPtr addWash(const Easel& easel, const CGPath& path, const CALayerPtr& gradient)
{
    // The mask uses the square's own coordinates, which start at the margin. At side 200 the
    // square starts at -50, so x 0.1 becomes 70 inside it and 20 on the canvas.
    gradient->setFrame({CGPoint{-washMargin, -washMargin} * easel.side, CGSize{washSide, washSide} * easel.side});
    const CGPath outline = easel.inPoints(path.transformed(CGAffineTransform::translation(washMargin, washMargin)));
    return addTo(*easel.canvas, maskedBy(outline, gradient));
}

}

CGPath Easel::path(std::string_view data)
{
    return SVG::path(data).value();
}

std::array<CGPath, 2> Easel::bothSides(const CGPath& path)
{
    return {path, path.transformed(portraitMirror(1))};
}

CGPath Easel::inPoints(const CGPath& path) const
{
    return path.transformed(CGAffineTransform::scale(side, side));
}

CALayerPtr Easel::fill(const CGPath& path, const CGColor& color) const
{
    return addTo(*canvas, filled(inPoints(path), color));
}

// The colours follow height in the square, not in the path, so a small path shows just a slice of
// them.
CALayerPtr Easel::wash(const CGPath& path, std::vector<CGColor> colors) const
{
    return addWash(*this, path, Kit::downward(std::move(colors), {}));
}

void Easel::roundWash(const CGPath& path, std::vector<CGColor> colors, CGPoint center, double radius) const
{
    // Gradient points are fractions of the square: a centre of 0.5, 0.65 becomes 0.5, 0.6.
    const auto inWash = [&](double beyond) {
        return (center + CGPoint{1, 1} * (washMargin + beyond)) * (1 / washSide);
    };
    addWash(*this, path, radialGradientLayer({}, {std::move(colors)}, inWash(0), inWash(radius)));
}

void Easel::stroke(const CGPath& path, const CGColor& color, double width) const
{
    addStrokeLayer(*canvas, inPoints(path), color, width);
}

void Easel::spot(const CGRect& frame, const CGColor& color) const
{
    canvas->addSublayer(Kit::radialGlow({color, color.withAlpha(0)}, {frame.origin * side, frame.size * side}));
}

}
