#pragma once

#include "Graphics/CGAffineTransform.h"

/// A 4 × 4 transform of row vectors: (x y z 1) · M. `m34` gives perspective: −1 / distance of the eye.
struct CATransform3D {
    double m11 = 1, m12 = 0, m13 = 0, m14 = 0;
    double m21 = 0, m22 = 1, m23 = 0, m24 = 0;
    double m31 = 0, m32 = 0, m33 = 1, m34 = 0;
    double m41 = 0, m42 = 0, m43 = 0, m44 = 1;

    CATransform3D() = default;
    CATransform3D(const CGAffineTransform& flat);

    static CATransform3D translation(double x, double y, double z = 0);
    static CATransform3D scale(double x, double y, double z = 1);
    /// Counter-clockwise about the axis (x, y, z) as seen with the axis pointing at the eye and y up.
    static CATransform3D rotation(double angle, double x = 0, double y = 0, double z = 1);
    static CATransform3D perspective(double distance);

    bool operator==(const CATransform3D&) const = default;
    bool isIdentity() const { return *this == CATransform3D(); }
    /// Whether it maps the plane z = 0 onto itself without perspective.
    bool isAffine() const;
    CGAffineTransform affine() const { return {m11, m12, m21, m22, m41, m42}; }

    /// First this one, then `next`.
    CATransform3D then(const CATransform3D& next) const;
    /// The change happens before this transform: in the coordinates that it maps from.
    CATransform3D translated(double x, double y, double z = 0) const { return translation(x, y, z).then(*this); }
    CATransform3D scaled(double x, double y, double z = 1) const { return scale(x, y, z).then(*this); }
    CATransform3D rotated(double angle, double x = 0, double y = 0, double z = 1) const
    {
        return rotation(angle, x, y, z).then(*this);
    }
    /// The identity when there is no inverse.
    CATransform3D inverted() const;

    /// Where a point of the plane z = 0 appears.
    CGPoint apply(CGPoint p) const;
    /// What the plane z = 0 sees of it.
    QTransform projected() const;
};
