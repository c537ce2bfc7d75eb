#pragma once

#include "Graphics/CGAffineTransform.h"

#include <QPainterPath>
#include <memory>
#include <span>
#include <vector>

enum class FillRule { winding, evenOdd };
enum class LineCap { butt, round, square };
enum class LineJoin { miter, round, bevel };

/// How an outline is made of a line.
struct LineStyle {
    double width = 1;
    LineCap cap = LineCap::butt;
    LineJoin join = LineJoin::miter;
    double miterLimit = 10;
    std::vector<double> dashes{}; ///< lengths on and off in points; empty for a whole line
    double dashPhase = 0;

    /// Whether there are dashes, and lengths that make sense.
    bool isDashed() const;
    bool operator==(const LineStyle&) const = default;
};

/// An outline of moves, lines, curves and closes, in the order and of the kinds in which they were added. Copies are
/// cheap: they share the elements until one changes.
class CGPath {
public:
    enum class Verb : std::uint8_t { move, line, quad, cubic, close };

    /// One element: `points` are its control points and its end (1, 1, 2, 3 and 0 of them).
    struct Element {
        Verb verb;
        std::span<const CGPoint> points;
    };

    CGPath();
    static CGPath rect(const CGRect& rect);
    static CGPath ellipse(const CGRect& rect);
    static CGPath circle(CGPoint center, double radius);
    /// The radius is reduced to what fits. Equal numbers of elements whatever the radius, so that one morphs into
    /// another.
    static CGPath roundedRect(const CGRect& rect, double radius) { return roundedRect(rect, radius, radius); }
    static CGPath roundedRect(const CGRect& rect, double radiusX, double radiusY);
    static CGPath lines(std::span<const CGPoint> points, bool closed = false);
    static CGPath line(CGPoint from, CGPoint to);

    CGPath& moveTo(CGPoint p);
    CGPath& lineTo(CGPoint p);
    CGPath& quadTo(CGPoint control, CGPoint end);
    CGPath& cubicTo(CGPoint control1, CGPoint control2, CGPoint end);
    CGPath& close();
    /// Part of a circle, joined by a line to the current point if there is one. Angles run counter-clockwise from +x
    /// with y up; `clockwise` runs the other way round.
    CGPath& addArc(CGPoint center, double radius, double startAngle, double endAngle, bool clockwise = false);
    /// A line toward `corner`, then a rounding of `radius` in the direction of `end`.
    CGPath& addArcTo(CGPoint corner, CGPoint end, double radius);
    CGPath& add(const CGPath& other, const CGAffineTransform& transform = {});

    bool operator==(const CGPath& other) const;
    bool isEmpty() const;
    std::size_t count() const;
    Element element(std::size_t index) const;
    CGPoint currentPoint() const;

    /// The box of the outline itself, and the box of all its points, control points included. Null when empty.
    CGRect boundingBox() const;
    CGRect controlBox() const;
    bool contains(CGPoint p, FillRule rule = FillRule::winding) const;

    /// Lengths run over all subpaths in their order; the gaps between them count nothing.
    double length() const;
    /// The part from `start` to `end`, as fractions of the length, clamped to 0…1. Empty when start ≥ end.
    CGPath trimmed(double start, double end) const;
    /// Point and direction (an angle) at a fraction of the length.
    struct Spot {
        CGPoint point;
        double angle = 0;
    };
    Spot spotAt(double fraction) const;
    /// The outlines as chains of points, curves flattened to within `tolerance`; a closed one ends at its first point.
    std::vector<std::vector<CGPoint>> flattened(double tolerance = 0.1) const;

    CGPath transformed(const CGAffineTransform& transform) const;
    CGPath dashed(const std::vector<double>& dashes, double phase) const;
    /// The outline of the area that a line of this style covers.
    CGPath stroked(const LineStyle& style) const;
    /// Point by point between paths of the same elements; otherwise `to` as soon as `part` is at least a half.
    static CGPath mixed(const CGPath& from, const CGPath& to, double part);

    /// For painting: quads become cubics. Each call makes a new path that shares nothing with others.
    QPainterPath toQPainterPath(FillRule rule = FillRule::winding) const;

    /// Equal for copies that still share their elements; for caches.
    const void* identity() const { return m_data.get(); }

private:
    struct Data;
    Data& changed();
    std::shared_ptr<Data> m_data;
};
