#pragma once

#include "Graphics/CGPath.h"
#include "Layers/Painting/PixelRect.h"

#include <vector>

namespace Platform {

/// Where a list of things to paint lies on a picture: points of the list times `scale`, plus (x, y).
struct Placement {
    double x = 0;
    double y = 0;
    double scale = 1;

    bool operator==(const Placement&) const = default;
    Placement moved(double dx, double dy) const { return {x + dx * scale, y + dy * scale, scale}; }
    QTransform toList() const { return {1 / scale, 0, 0, 1 / scale, -x / scale, -y / scale}; }
    /// The smallest whole pixels around a box of the list.
    PixelRect pixels(const CGRect& box) const;
    /// Whether a box of the list reaches into some pixels.
    bool touches(const CGRect& box, const PixelRect& area) const
    {
        return box.minY() * scale + y < area.bottom && box.maxY() * scale + y > area.top
            && box.minX() * scale + x < area.right && box.maxX() * scale + x > area.left;
    }
};

/// An area as straight edges in pixels, y down, ready to be filled. Every outline counts as closed.
struct Outline {
    struct Edge {
        float x0, y0, x1, y1;
        bool operator==(const Edge&) const = default;
    };
    std::vector<Edge> edges{};
    FillRule rule = FillRule::winding;
    CGRect box = CGRect::null();

    Outline() = default;
    /// `path` as it appears through `toPixels`. What lies behind the eye of a perspective is cut off, and so
    /// is what lies far outside `window`, where an edge would lose its precision.
    Outline(const CGPath& path, const QTransform& toPixels, FillRule rule = FillRule::winding,
        const CGRect& window = CGRect::null());

    bool operator==(const Outline&) const = default;
    bool isUprightRectangle() const;
    /// Whether it is an upright rectangle between whole pixels.
    bool isOnWholePixels(const Placement& placement) const;
};

}
