#pragma once

#include "Graphics/CATransform3D.h"

#include <array>

namespace Platform {

/// A transform taken apart, so that one component can change while the others stay. Applied in this order: scale and
/// shear, rotation about x, y and z, translation, perspective. A matrix scaled to 0 has lost its rotation; parts have
/// not.
struct TransformParts {
    struct Vector {
        double x = 0;
        double y = 0;
        double z = 0;
        bool operator==(const Vector&) const = default;
    };
    /// A rotation by `2 · acos(w)` about (x, y, z).
    struct Quaternion {
        double x = 0;
        double y = 0;
        double z = 0;
        double w = 1;
    };

    Vector scale{1, 1, 1};
    Vector shear{}; ///< of y along x, of z along x, of z along y
    Vector rotation{}; ///< angles about x, y and z
    Vector translation{};
    std::array<double, 4> perspective{0, 0, 0, 1};

    TransformParts() = default;
    explicit TransformParts(const CATransform3D& transform);
    CATransform3D joined() const;

    Quaternion quaternion() const;
    void setQuaternion(const Quaternion& quaternion);
    /// `part` of the way to `other`, each component for itself and the rotation by the shorter way round. Goes on
    /// beyond 0…1.
    TransformParts mixed(const TransformParts& other, double part) const;
};

}
