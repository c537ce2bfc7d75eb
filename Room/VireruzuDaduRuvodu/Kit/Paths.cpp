/*
 * Computes outlines as plain geometry, with y growing upwards, and returns each as a `CGPath`. The
 * cracks come from `SeededRandom`: `cracksPath` draws a start, a heading and a length for each
 * crack, then `crackBranch` goes on drawing from the same generator as it walks. One draw more or
 * fewer therefore changes all that follows it.
 */
#include "VireruzuDaduRuvodu/Kit/Paths.h"

#include <numbers>

namespace VireruzuDaduRuvodu::Kit {

using std::numbers::pi;

constexpr std::uint64_t goldenGamma = 0x9E3779B97F4A7C15;

CGPath polygon(std::initializer_list<CGPoint> corners)
{
    return CGPath::lines(corners, true);
}

CGPath straightened(const CGPath& path, double tolerance)
{
    // Closes each chain, even one that was open, so the result suits filling and not stroking.
    CGPath polygons;
    for (const std::vector<CGPoint>& chain : path.flattened(tolerance))
        polygons.add(CGPath::lines(chain, true));
    return polygons;
}

CGPath archPath(const CGRect& rect)
{
    // The arch springs 0.62 widths below the top, so `rect` should be at least that high. The
    // inner control points lie a little under the tip, 7.4 points for a width of 100, which makes
    // the two curves meet at an angle.
    const double rise = 0.62 * rect.width();
    const double shoulder = 0.2 * rect.width();
    const double left = rect.minX();
    const double right = rect.maxX();
    const double top = rect.maxY();
    return CGPath()
        .moveTo(rect.origin)
        .lineTo({left, top - rise})
        .cubicTo({left, top - 0.4 * rise}, {rect.midX() - shoulder, top - 0.12 * rise}, {rect.midX(), top})
        .cubicTo({rect.midX() + shoulder, top - 0.12 * rise}, {right, top - 0.4 * rise}, {right, top - rise})
        .lineTo({right, rect.minY()})
        .close();
}

CGPath webPath(CGPoint corner, double radius, double widthFactor)
{
    constexpr int gaps = 6;
    constexpr int rings = 4;
    const auto onSpoke = [&](int spoke, double part) {
        // Spoke 0 runs level and spoke 6 straight down.
        const double angle = pi / 2 * spoke / gaps;
        return corner + CGPoint{widthFactor * std::cos(angle), -std::sin(angle)} * (radius * part);
    };
    CGPath web;
    for (int spoke = 0; spoke <= gaps; ++spoke)
        web.moveTo(corner).lineTo(onSpoke(spoke, 1));
    for (int ring = 1; ring <= rings; ++ring) {
        const double part = double(ring) / rings;
        const CGPoint sag{0, (1 - 0.4 * part) * 0.03 * radius};
        for (int spoke = 1; spoke <= gaps; ++spoke) {
            const CGPoint from = onSpoke(spoke - 1, part);
            const CGPoint to = onSpoke(spoke, part);
            const CGPoint middle = (from + to) * 0.5 + sag;
            web.moveTo(from).quadTo(middle + (corner - middle) * 0.075, to);
        }
    }
    return web;
}

SeededRandom::SeededRandom(std::uint64_t seed)
    : m_state(seed + goldenGamma)
{
}

std::uint64_t SeededRandom::next()
{
    // Unsigned overflow wraps, which the generator needs. The state is stepped before it is mixed,
    // so the first number already lies two steps from the seed.
    std::uint64_t z = m_state += goldenGamma; // SplitMix64
    z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
    z = (z ^ z >> 27) * 0x94D049BB133111EB;
    return z ^ z >> 31;
}

/// The order in which numbers are drawn is part of the pattern.
static void crackBranch(
    int steps, bool mayBranch, CGPath& path, SeededRandom& random, CGPoint point, double heading, double stride)
{
    path.moveTo(point);
    for (int step = 0; step < steps; ++step) {
        heading += (random.unit() - 0.5) * 1.3;
        point = point + CGPoint{std::cos(heading), std::sin(heading)} * stride;
        path.lineTo(point);
        // `mayBranch` is tested first, so a side branch draws no number here. It also keeps
        // branches from branching again.
        if (mayBranch && random.unit() < 0.18) {
            const double side = random.unit() < 0.5 ? 1 : -1;
            const double turn = side * (0.6 + 0.6 * random.unit());
            crackBranch(steps / 2, false, path, random, point, heading + turn, stride);
            // The branch left the path at its own tip; without this the main crack would go on
            // from there.
            path.moveTo(point);
        }
    }
}

CGPath cracksPath(std::uint64_t seed, int count, CGSize size)
{
    SeededRandom random(seed);
    CGPath cracks;
    for (int crack = 0; crack < count; ++crack) {
        // Braces fix the order of the draws, x before y; a call with parentheses would not.
        const CGPoint start{random.unit() * size.width, random.unit() * size.height};
        const double heading = random.unit() * 2 * pi;
        // From 5 to 12 steps.
        const int steps = 5 + int(random.unit() * 8);
        crackBranch(steps, true, cracks, random, start, heading, 0.03 * size.width);
    }
    return cracks;
}

}
