/*
 * Solves for the perspective that takes a rectangle's corners to four given points: first for the
 * unit square, then divided by the size, so that it takes the layer's own coordinates.
 */
#include "VireruzuDaduRuvodu/QuadTransform.h"

namespace VireruzuDaduRuvodu {

CATransform3D quadTransform(const Quad& corners, CGSize size)
{
    const auto& [p0, p1, p2, p3] = corners;
    const auto cross = [](CGPoint a, CGPoint b) { return a.x * b.y - b.x * a.y; };

    // The projective map of the unit square; g and h stay 0 for a parallelogram.
    const CGPoint skew = p0 - p1 + p2 - p3;
    double g = 0;
    double h = 0;
    if (std::abs(skew.x) > 1e-12 || std::abs(skew.y) > 1e-12) {
        // Not 0 as long as p1, p2 and p3 are not in line. For (0, 0), (2, 0), (1, 1), (0, 1) the
        // skew is (-1, 0), `area` -1, g 0 and h 1.
        const double area = cross(p1 - p2, p3 - p2);
        g = cross(skew, p3 - p2) / area;
        h = cross(p1 - p2, skew) / area;
    }
    const CGPoint across = p1 - p0 + p1 * g;
    const CGPoint up = p3 - p0 + p3 * h;

    CATransform3D transform = CATransform3D::translation(p0.x, p0.y);
    transform.m11 = across.x / size.width;
    transform.m12 = across.y / size.width;
    transform.m14 = g / size.width;
    transform.m21 = up.x / size.height;
    transform.m22 = up.y / size.height;
    transform.m24 = h / size.height;
    return transform;
}

}
