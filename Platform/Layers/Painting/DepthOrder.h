#pragma once

#include "Graphics/CATransform3D.h"

#include <array>

namespace Platform {

/// A rectangle standing in space, as the eye sees it: x and y on the plane that it is looked at through, and z nearer
/// to the eye.
class StandingPlane {
public:
    /// `rect` of a layer, seen through `toPlane`.
    StandingPlane(const CGRect& rect, const CATransform3D& toPlane);

    /// Whether it has to be painted before `other`, which otherwise would come first. Planes that lie in each other, or
    /// cut through each other evenly, keep their order.
    bool isBehind(const StandingPlane& other) const;

private:
    struct Vector {
        double x, y, z;
    };
    /// By how much points lie in front of this plane: the smallest and the largest distance.
    std::array<double, 2> distances(const StandingPlane& other) const;

    std::array<Vector, 4> m_corners;
    Vector m_normal; ///< of length 1, towards the eye
};

}
