#pragma once

#include <QPointF>
#include <QRectF>
#include <QSizeF>
#include <algorithm>
#include <cmath>
#include <limits>

struct CGPoint {
    double x = 0;
    double y = 0;

    bool operator==(const CGPoint&) const = default;
    CGPoint operator+(CGPoint other) const { return {x + other.x, y + other.y}; }
    CGPoint operator-(CGPoint other) const { return {x - other.x, y - other.y}; }
    CGPoint operator*(double factor) const { return {x * factor, y * factor}; }
    double distance(CGPoint other) const { return std::hypot(x - other.x, y - other.y); }
    operator QPointF() const { return {x, y}; }
};

struct CGSize {
    double width = 0;
    double height = 0;

    bool operator==(const CGSize&) const = default;
    CGSize operator*(double factor) const { return {width * factor, height * factor}; }
    bool isEmpty() const { return width <= 0 || height <= 0; }
    operator QSizeF() const { return {width, height}; }
};

/// A rectangle with its origin at the smallest x and y. The *null* rectangle is not the empty one: it is what holds
/// nothing yet, and the union with it is the other rectangle.
struct CGRect {
    CGPoint origin;
    CGSize size;

    constexpr CGRect() = default;
    constexpr CGRect(double x, double y, double width, double height)
        : origin{x, y}
        , size{width, height}
    {
    }
    constexpr CGRect(CGPoint origin, CGSize size)
        : origin(origin)
        , size(size)
    {
    }

    static CGRect null()
    {
        constexpr double far = std::numeric_limits<double>::infinity();
        return {far, far, 0, 0};
    }
    /// The smallest rectangle with both points at its edge.
    static CGRect between(CGPoint a, CGPoint b)
    {
        return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
    }
    static CGRect around(CGPoint center, CGSize size)
    {
        return {center.x - size.width / 2, center.y - size.height / 2, size.width, size.height};
    }

    bool operator==(const CGRect&) const = default;
    double minX() const { return origin.x; }
    double minY() const { return origin.y; }
    double midX() const { return origin.x + size.width / 2; }
    double midY() const { return origin.y + size.height / 2; }
    double maxX() const { return origin.x + size.width; }
    double maxY() const { return origin.y + size.height; }
    double width() const { return size.width; }
    double height() const { return size.height; }
    CGPoint center() const { return {midX(), midY()}; }

    bool isNull() const { return std::isinf(origin.x); }
    bool isEmpty() const { return isNull() || size.isEmpty(); }

    /// Smaller by `dx` and `dy` on each side; null when nothing is left.
    CGRect inset(double dx, double dy) const
    {
        if (isNull() || size.width < 2 * dx || size.height < 2 * dy)
            return null();
        return {origin.x + dx, origin.y + dy, size.width - 2 * dx, size.height - 2 * dy};
    }
    CGRect inset(double d) const { return inset(d, d); }
    CGRect offset(double dx, double dy) const { return {origin.x + dx, origin.y + dy, size.width, size.height}; }
    CGRect united(const CGRect& other) const
    {
        if (isNull() || other.isNull())
            return isNull() ? other : *this;
        return between({std::min(minX(), other.minX()), std::min(minY(), other.minY())},
            {std::max(maxX(), other.maxX()), std::max(maxY(), other.maxY())});
    }
    CGRect intersected(const CGRect& other) const
    {
        const CGPoint low{std::max(minX(), other.minX()), std::max(minY(), other.minY())};
        const CGPoint high{std::min(maxX(), other.maxX()), std::min(maxY(), other.maxY())};
        return isNull() || other.isNull() || high.x < low.x || high.y < low.y ? null() : between(low, high);
    }
    bool intersects(const CGRect& other) const { return !intersected(other).isEmpty(); }
    /// The edges at the smaller coordinates belong to the rectangle, the others do not.
    bool contains(CGPoint p) const { return minX() <= p.x && p.x < maxX() && minY() <= p.y && p.y < maxY(); }
    /// The other one may touch the edges. The null rectangle holds nothing, and lies nowhere.
    bool contains(const CGRect& other) const
    {
        return !isNull() && minX() <= other.minX() && other.maxX() <= maxX() && minY() <= other.minY()
            && other.maxY() <= maxY();
    }
    /// The smallest rectangle of whole coordinates around this one.
    CGRect integral() const
    {
        if (isNull())
            return *this;
        return between({std::floor(minX()), std::floor(minY())}, {std::ceil(maxX()), std::ceil(maxY())});
    }
    operator QRectF() const { return {origin.x, origin.y, size.width, size.height}; }
};
