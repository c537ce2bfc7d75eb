#pragma once

#include "Layers/CALayer.h"

#include <array>
#include <string_view>

namespace VireruzuDaduRuvodu {

/// Where the painted portrait is painted, back to front. Paths and frames are in parts of the portrait's side, with y
/// up; the widths of lines are in points.
struct Easel {
    CALayerPtr canvas;
    double side;

    /// From SVG path data.
    static CGPath path(std::string_view data);
    /// `path`, and its mirror image on the other side of the portrait.
    static std::array<CGPath, 2> bothSides(const CGPath& path);
    CGPath inPoints(const CGPath& path) const;

    CALayerPtr fill(const CGPath& path, const CGColor& color) const;
    /// `colors` run from top to bottom of a square half as large again as the portrait. The layer turns about its
    /// middle.
    CALayerPtr wash(const CGPath& path, std::vector<CGColor> colors) const;
    /// `colors` run outward from `center`.
    void roundWash(const CGPath& path, std::vector<CGColor> colors, CGPoint center, double radius) const;
    void stroke(const CGPath& path, const CGColor& color, double width) const;
    /// Fades to nothing at the edge of `frame`.
    void spot(const CGRect& frame, const CGColor& color) const;
};

}
