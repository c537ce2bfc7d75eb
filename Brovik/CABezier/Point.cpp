/*
 * Picks the curve point that a location hits, measuring all four in a fixed order.
 */
#include "CABezier/Point.h"

namespace CAControls::Bezier {

std::optional<Point> HitTest::nearest(CGPoint location, std::span<const CGPoint> points, double tolerance)
{
    if (points.size() != allPoints.size())
        return {};
    const auto distance = [&](Point point) { return location.distance(points[int(point)]); };
    std::optional<Point> found;
    for (const Point point : {Point::startControl, Point::endControl, Point::start, Point::end}) {
        // Only the first find is held to the tolerance; later ones must be strictly nearer, so
        // ties keep the control point.
        if (found ? distance(point) < distance(*found) : distance(point) <= tolerance)
            found = point;
    }
    return found;
}

}
