/*
 * Builds language marks from polylines, quadratic curves and filled shapes. A mark is returned
 * either as one glyph, a set of paths that share a line width, or as a list of accents with a
 * colour each. Round outlines are sampled into points first and then joined by `line`; where a
 * mark contains letters, `lettering` writes them into a box inside the outline and its paths are
 * appended. Nothing is kept between calls, so each call builds its result anew.
 */
#include "BrovikIconsModel/Language/Glyphs.h"

#include <numbers>

namespace BrovikKit::Icons::Language::Glyphs {

namespace {

constexpr double pi = std::numbers::pi;

// Angle 0 lies to the right of the centre. Since y grows downward, positive angles turn clockwise:
// pi / 2 is the point below.
CGPoint around(CGPoint center, double radiusX, double radiusY, double angle)
{
    return center + CGPoint{radiusX * std::cos(angle), radiusY * std::sin(angle)};
}

Glyph::Path ellipse(CGPoint center, double radiusX, double radiusY)
{
    constexpr int sides = 28;
    std::vector<CGPoint> points;
    // 28 sides need 29 points. The remainder brings the last index back to 0, so the outline ends
    // exactly on its first point, without the rounding error of the sine of 2 pi.
    for (int i = 0; i <= sides; ++i)
        points.push_back(around(center, radiusX, radiusY, 2 * pi * (i % sides) / sides));
    return line(points);
}

Glyph::Path hexagon()
{
    std::vector<CGPoint> points;
    // The remainder is taken before the division, so the angles go from -pi / 2 in steps of pi /
    // 3: index 0 is the top corner (0.5, 0), and index 6 returns to it.
    for (int i = 0; i <= 6; ++i)
        points.push_back(around({0.5, 0.5}, 0.5, 0.5, (i % 6 / 3.0 - 0.5) * pi));
    return line(points);
}

Glyph::Path gear()
{
    constexpr int teeth = 16;
    // Each pair is a part of the way to the next tooth and the radius there: low up to 0.25, up
    // the flank to 0.3, along the top to 0.7 and down again by 0.75. The last quarter needs no
    // point, because the next tooth starts at the same low radius.
    constexpr std::pair<double, double> tooth[]{{0, 0.4}, {0.25, 0.4}, {0.3, 0.5}, {0.7, 0.5}, {0.75, 0.4}};
    std::vector<CGPoint> points;
    for (int i = 0; i < teeth; ++i) {
        for (const auto& [part, radius] : tooth)
            points.push_back(around({0.5, 0.5}, radius, radius, 2 * pi * (i + part) / teeth));
    }
    // The last tooth has no next one to lead to, so the first point is repeated as the 81st.
    points.push_back(points.front());
    return line(points);
}

}

Glyph::Path box(CGPoint corner, CGPoint opposite)
{
    return Glyph::Path::rectangle(CGRect::between(corner, opposite));
}

Glyph::Path filledBox(CGPoint corner, CGPoint opposite)
{
    return Glyph::Path::rectangle(CGRect::between(corner, opposite), true);
}

// The letter ends at x = 0.58, so marks have the strip to the right of that to themselves.
Glyph cFamily(const Paths& marks)
{
    return {lettering("C", {0.02, 0, 0.56, 1}) + marks, 0.11};
}

Paths plusMark(double x, double y, double half)
{
    return {line({{x - half, y}, {x + half, y}}), line({{x, y - half}, {x, y + half}})};
}

// The matrix takes (x, y) to (1 - x, 1 - y); the shift by 1 brings the negated points back into
// the unit square.
CGPath halfTurn(const CGPath& path)
{
    return path.transformed({-1, 0, 0, -1, 1, 1});
}

Glyph csharp()
{
    return {Paths{hexagon()} + lettering("C#", {0.24, 0.33, 0.52, 0.34}), 0.07};
}

Glyph rust()
{
    return {Paths{gear()} + lettering("R", {0.34, 0.3, 0.32, 0.4}), 0.06};
}

/// A planet and its moon.
Glyph lua()
{
    return {{ellipse({0.44, 0.56}, 0.4, 0.4), filledBox({0.8, 0.08}, {0.93, 0.21})}, 0.1};
}

/// A drum of two rings.
Glyph sql()
{
    // A quadratic curve goes half the way to its control point, so the rim sinks by 0.14, the
    // vertical radius of the ellipse on top. The two must change together.
    const auto rim = [](double y) {
        return Glyph::Path{CGPath().moveTo({0.08, y}).quadTo({0.5, y + 0.28}, {0.92, y})};
    };
    return {{ellipse({0.5, 0.2}, 0.42, 0.14), line({{0.08, 0.2}, {0.08, 0.8}}), line({{0.92, 0.2}, {0.92, 0.8}}),
                rim(0.8), rim(0.5)},
        0.09};
}

/// Blocks above a line of water.
Glyph dockerfile()
{
    Paths paths;
    // Each pair is a row, counted from the top, and its number of blocks. Steps of 0.31 leave gaps
    // of 0.07 between blocks 0.24 wide.
    for (const auto& [row, blocks] : {std::pair(0, 3), {1, 2}}) {
        for (int i = 0; i < blocks; ++i)
            paths.push_back(Glyph::Path::rectangle({0.06 + 0.31 * i, 0.12 + 0.3 * row, 0.24, 0.22}, true));
    }
    paths.push_back(line({{0, 0.8}, {1, 0.8}}));
    return {paths, 0.09};
}

Glyph php()
{
    return {Paths{ellipse({0.5, 0.5}, 0.5, 0.32)} + lettering("PHP", {0.18, 0.36, 0.64, 0.28}), 0.07};
}

/// A chip with three pins on each side.
Glyph assembly()
{
    Paths paths;
    // Each pass adds one pin to each of the four sides. The pins end at 0.25 and 0.75, where the
    // edges of the body lie.
    for (const double t : {0.32, 0.5, 0.68}) {
        paths = paths
            + Paths{line({{t, 0.05}, {t, 0.25}}), line({{t, 0.75}, {t, 0.95}}), line({{0.05, t}, {0.25, t}}),
                line({{0.75, t}, {0.95, t}})};
    }
    paths.push_back(box({0.25, 0.25}, {0.75, 0.75}));
    return {paths, 0.08};
}

Glyph graphql()
{
    const CGPoint top{0.5, 0.06}, right{0.94, 0.5}, bottom{0.5, 0.94}, left{0.06, 0.5};
    Paths paths{line({top, right, bottom, left, top}), line({top, bottom}), line({right, left})};
    for (const CGPoint node : {top, right, bottom, left})
        paths.push_back(Glyph::Path::rectangle(CGRect::around(node, {0.14, 0.14}), true));
    return {paths, 0.06};
}

/// The five that stands on the shield.
Glyph html()
{
    return {{line({{0.68, 0.24}, {0.36, 0.24}, {0.38, 0.47}, {0.66, 0.47}, {0.64, 0.69}, {0.5, 0.75}, {0.37, 0.69}})},
        0.09};
}

// The right half mirrors the left about x = 0.5, so (0.06, 0) becomes (0.94, 0) and both share the
// middle edge.
std::vector<Design::Accent> htmlShield()
{
    const std::vector<CGPoint> left{{0.06, 0}, {0.5, 0}, {0.5, 1}, {0.14, 0.88}};
    std::vector<CGPoint> right;
    for (const CGPoint& point : left)
        right.push_back({1 - point.x, point.y});
    return {{0xE34C26, {{{CGPath::lines(left, true), true}}, 0.13}},
        {0xF06529, {{{CGPath::lines(right, true), true}}, 0.13}}};
}

std::vector<Design::Accent> javaCup()
{
    const CGPath cup = CGPath()
                           .moveTo({0.12, 0.5})
                           .lineTo({0.74, 0.5})
                           .lineTo({0.7, 0.76})
                           .quadTo({0.68, 0.88}, {0.58, 0.88})
                           .lineTo({0.28, 0.88})
                           .quadTo({0.18, 0.88}, {0.16, 0.76})
                           .close();
    // The handle is an open stroke that ends at (0.7, 0.76), the point where the cup's side starts
    // to curve.
    const CGPath handle
        = CGPath().moveTo({0.74, 0.55}).quadTo({0.95, 0.52}, {0.93, 0.64}).quadTo({0.9, 0.76}, {0.7, 0.76});
    // The control points lie on opposite sides of x, which gives the wisp its S shape.
    const auto wisp = [](double x) {
        return Glyph::Path{
            CGPath().moveTo({x, 0.38}).quadTo({x - 0.12, 0.29}, {x, 0.21}).quadTo({x + 0.12, 0.13}, {x, 0.04})};
    };
    return {{0x5382A1, {{{cup, true}, {handle}}, 0.09}}, {0xF8981D, {{wisp(0.28), wisp(0.5)}, 0.08}}};
}

std::vector<Design::Accent> pythonSnakes()
{
    // The head lies at the top left; the body turns down along the left side and ends in front of the other snake.
    const CGPath upper = CGPath()
                             .moveTo({0.02, 0.18})
                             .quadTo({0.02, 0.04}, {0.16, 0.04})
                             .lineTo({0.56, 0.04})
                             .quadTo({0.7, 0.04}, {0.7, 0.18})
                             .lineTo({0.7, 0.33})
                             .quadTo({0.7, 0.47}, {0.56, 0.47})
                             .lineTo({0.42, 0.47})
                             .quadTo({0.28, 0.47}, {0.28, 0.6})
                             .lineTo({0.28, 0.7})
                             .lineTo({0.16, 0.7})
                             .quadTo({0.02, 0.7}, {0.02, 0.56})
                             .close();
    // Both snakes come from the same points, so moving one moves the other. They must stay clear
    // of each other: the head's lower edge at 0.47 turns into 0.53, and the body's inner side at
    // 0.28 faces the other's edge at 0.3.
    return {{0x3776AB, {{{upper, true}}, 0.13}}, {0xFFD43B, {{{halfTurn(upper), true}}, 0.13}}};
}

}
