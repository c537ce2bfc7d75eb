/*
 * Measures, cuts and bounds single lines and Bézier curves. Most of it rests on repeated
 * interpolation between neighbouring control points: `tangent` stops one step early, `at` takes
 * the last step, and `split` keeps the points passed on the way. `length` and `parameterAt` share
 * the same chain of lines, so that distances along a curve agree with its length.
 */
#include "Graphics/PathSegment.h"

namespace Platform {

namespace {

CGPoint between(CGPoint a, CGPoint b, double part)
{
    return a + (b - a) * part;
}

/// Calls visit(length, t at the end) for the lines with which a segment is measured, until it returns false.
template <typename Visit> void measureLines(const PathSegment& segment, Visit visit)
{
    const auto& p = segment.points;
    if (segment.isLine()) {
        visit(p[0].distance(p[1]), 1.0);
        return;
    }
    // The curve without its start, as a·t³ + b·t² + c·t.
    const bool isCubic = segment.count == 4;
    const CGPoint a = isCubic ? p[3] - p[0] + (p[1] - p[2]) * 3 : CGPoint{};
    const CGPoint b = (p[2] - p[1] * 2 + p[0]) * (isCubic ? 3 : 1);
    const CGPoint c = (p[1] - p[0]) * (isCubic ? 3 : 2);
    constexpr int lines = 32;
    // Starts at the origin because the polynomial leaves out the start point.
    CGPoint last;
    for (int i = 1; i <= lines; ++i) {
        const double t = double(i) / lines;
        const CGPoint next = ((a * t + b) * t + c) * t;
        const CGPoint line = next - last;
        if (!visit(std::sqrt(line.x * line.x + line.y * line.y), t))
            return;
        last = next;
    }
}

int crossingsOf(const PathSegment& segment, CGPoint p, int depth)
{
    const CGPoint a = segment.start();
    const CGPoint b = segment.points[1];
    const CGPoint c = segment.points[segment.count - 2];
    const CGPoint d = segment.end();
    const auto [low, high] = std::minmax({a.y, b.y, c.y, d.y});
    const auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
    // The range of heights includes its lower end but not its upper one, so a joint of two rising
    // segments counts once and not twice. The depth limit ends the halving where the point lies
    // practically on the curve.
    if (p.y < low || p.y >= high || p.x >= right || depth == 40)
        return 0;
    // With all control points to the right, only the heights of the ends matter, as detours cancel
    // out. For p.y = 5, a curve from y = 0 to 10 gives 1 − 0 = 1, and the reverse gives −1.
    if (p.x < left)
        return int(a.y <= p.y) - int(d.y <= p.y);
    const auto [before, after] = segment.split(0.5);
    return crossingsOf(before, p, depth + 1) + crossingsOf(after, p, depth + 1);
}

}

std::pair<CGPoint, CGPoint> PathSegment::tangent(double t) const
{
    std::array<CGPoint, 4> p = points;
    for (int left = count - 1; left > 1; --left)
        for (int i = 0; i < left; ++i)
            p[i] = between(p[i], p[i + 1], t);
    return {p[0], p[1]};
}

CGPoint PathSegment::at(double t) const
{
    const auto [a, b] = tangent(t);
    return between(a, b, t);
}

std::pair<PathSegment, PathSegment> PathSegment::split(double t) const
{
    PathSegment before{count};
    PathSegment after{count, points};
    // Each round gives `before` its next point and shortens the row in `after`, whose last points
    // are then already final. A line from 0 to 10 split at 0.5 becomes 0, 5 and 5, 10.
    for (int i = 0; i < count; ++i) {
        before.points[i] = after.points[0];
        for (int k = 0; k < count - 1 - i; ++k)
            after.points[k] = between(after.points[k], after.points[k + 1], t);
    }
    return {before, after};
}

PathSegment PathSegment::part(double from, double to) const
{
    const PathSegment start = to < 1 ? split(to).first : *this;
    // The first cut rescales `t`, so `from` has to follow: for 0.25 to 0.5, the first half is
    // split again at 0.5.
    return from > 0 ? start.split(from / to).second : start;
}

double PathSegment::length() const
{
    double sum = 0;
    measureLines(*this, [&](double length, double) { return sum += length, true; });
    return sum;
}

double PathSegment::parameterAt(double distance) const
{
    double result = 1;
    double last = 0;
    measureLines(*this, [&](double length, double t) {
        // Interpolates within the line where the distance runs out; a distance beyond the end
        // leaves the result at 1. The strict comparison also keeps lines of no length out of the
        // division.
        if (distance < length) {
            result = last + (t - last) * distance / length;
            return false;
        }
        distance -= length;
        last = t;
        return true;
    });
    return result;
}

int PathSegment::lineCount(double tolerance) const
{
    double bend = 0; // the largest second difference of the control points
    for (int i = 2; i < count; ++i) {
        const CGPoint difference = points[i] - points[i - 1] * 2 + points[i - 2];
        bend = std::max(bend, std::hypot(difference.x, difference.y));
    }
    // A cubic with a bend of 10 and a tolerance of 0.1 gives √(10·3·2 / 0.8) ≈ 8.7, so 9 lines. A
    // straight segment has no bend and is raised to 1.
    const double lines = std::sqrt(bend * (count - 1) * (count - 2) / (8 * tolerance));
    return int(std::clamp(std::ceil(lines), 1.0, 1000.0));
}

void PathSegment::extend(CGPoint& low, CGPoint& high) const
{
    const auto include = [&](CGPoint p) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    };
    include(start());
    include(end());
    for (double CGPoint::*axis : {&CGPoint::x, &CGPoint::y}) {
        const auto isInside = [&](CGPoint p) { return low.*axis <= p.*axis && p.*axis <= high.*axis; };
        // A curve stays within the hull of its control points, so it cannot leave a box that holds
        // them all.
        if (isLine() || (isInside(points[1]) && isInside(points[count - 2])))
            continue;
        // The curve turns where its derivative a·t² + b·t + d1 is zero.
        const double d1 = points[1].*axis - points[0].*axis;
        const double d2 = points[2].*axis - points[1].*axis;
        const double d3 = points[3].*axis - points[2].*axis;
        const double a = count == 4 ? d1 - 2 * d2 + d3 : 0;
        const double b = count == 4 ? 2 * (d2 - d1) : d2 - d1;
        // A negative value means no turn; zero in its place is harmless, as any `t` found still
        // gives a point of the curve.
        const double root = std::sqrt(std::max(0.0, b * b - 4 * a * d1));
        // This form avoids subtracting nearly equal numbers. With a = 0 the first quotient is
        // infinite or NaN and fails the range test, while the second solves the linear case: 0,
        // 10, 0 gives q = 20 and t = 0.5.
        const double q = -(b + std::copysign(root, b)) / 2;
        for (const double t : {q / a, d1 / q})
            if (t > 0 && t < 1)
                include(at(t));
    }
}

int PathSegment::crossings(CGPoint p) const
{
    return crossingsOf(*this, p, 0);
}

}
