#pragma once

#include "Graphics/CGGeometry.h"

#include <QTransform>

/// Maps (x, y) to (a·x + c·y + tx, b·x + d·y + ty).
struct CGAffineTransform {
    double a = 1;
    double b = 0;
    double c = 0;
    double d = 1;
    double tx = 0;
    double ty = 0;

    static CGAffineTransform translation(double x, double y) { return {1, 0, 0, 1, x, y}; }
    static CGAffineTransform scale(double x, double y) { return {x, 0, 0, y, 0, 0}; }
    static CGAffineTransform rotation(double angle)
    {
        return {std::cos(angle), std::sin(angle), -std::sin(angle), std::cos(angle), 0, 0};
    }

    bool operator==(const CGAffineTransform&) const = default;
    bool isIdentity() const { return *this == CGAffineTransform(); }

    /// First this one, then `next`.
    CGAffineTransform then(const CGAffineTransform& next) const;
    /// The change happens before this transform: in the coordinates that it maps from.
    CGAffineTransform translated(double x, double y) const { return translation(x, y).then(*this); }
    CGAffineTransform scaled(double x, double y) const { return scale(x, y).then(*this); }
    CGAffineTransform rotated(double angle) const { return rotation(angle).then(*this); }
    /// The identity when there is no inverse.
    CGAffineTransform inverted() const;

    CGPoint apply(CGPoint p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// The box around the mapped rectangle.
    CGRect apply(const CGRect& rect) const;
    operator QTransform() const { return QTransform(a, b, c, d, tx, ty); }
};
