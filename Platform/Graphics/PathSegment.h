#pragma once

#include "Graphics/CGGeometry.h"

#include <array>
#include <utility>

namespace Platform {

/// A line, quadratic or cubic curve with its start: two, three or four points. `t` runs from 0 to 1 along it.
struct PathSegment {
    int count = 2;
    std::array<CGPoint, 4> points{};

    CGPoint start() const { return points[0]; }
    CGPoint end() const { return points[count - 1]; }
    bool isLine() const { return count == 2; }

    CGPoint at(double t) const;
    /// Two points on the tangent at `t`, in its direction. They are one when a control point lies on an end.
    std::pair<CGPoint, CGPoint> tangent(double t) const;
    /// The stretches before and after `t`.
    std::pair<PathSegment, PathSegment> split(double t) const;
    PathSegment part(double from, double to) const;

    double length() const;
    /// The `t` up to which it is `distance` long.
    double parameterAt(double distance) const;
    /// Into how many lines it has to be cut to stay within `tolerance`.
    int lineCount(double tolerance) const;
    /// Widens the box from `low` to `high` so that it holds the curve.
    void extend(CGPoint& low, CGPoint& high) const;
    /// How often a ray from `p` toward +x crosses it upward, less the crossings downward.
    int crossings(CGPoint p) const;
};

}
