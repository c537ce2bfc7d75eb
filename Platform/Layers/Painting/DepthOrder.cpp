/*
 * Decides which of two rectangles in space is painted first. The constructor projects the corners
 * and finds a normal, distances measures corners against that plane, and isBehind compares the two
 * planes from both sides.
 */
#include "Layers/Painting/DepthOrder.h"

namespace Platform {

StandingPlane::StandingPlane(const CGRect& rect, const CATransform3D& t)
{
    // A layer without a size still has a direction.
    const CGRect area = CGRect::around(rect.center(), {std::max(1.0, rect.width()), std::max(1.0, rect.height())});
    const CGPoint corners[]{
        area.origin, {area.maxX(), area.minY()}, {area.maxX(), area.maxY()}, {area.minX(), area.maxY()}};
    for (int i = 0; i < 4; ++i) {
        const auto [x, y] = corners[i];
        // Dividing by w applies the perspective, so the corners are as the eye sees them.
        const double w = x * t.m14 + y * t.m24 + t.m44;
        m_corners[i] = {(x * t.m11 + y * t.m21 + t.m41) / w, (x * t.m12 + y * t.m22 + t.m42) / w,
            (x * t.m13 + y * t.m23 + t.m43) / w};
    }
    const auto [a, b, c, d] = m_corners;
    const Vector u{b.x - a.x, b.y - a.y, b.z - a.z}, v{d.x - a.x, d.y - a.y, d.z - a.z};
    const Vector normal{u.y * v.z - u.z * v.y, u.z * v.x - u.x * v.z, u.x * v.y - u.y * v.x};
    // A negative length turns the normal around, so that its z is not negative and larger
    // distances are nearer to the eye. Corners on one line give length 0, and the normal then
    // points straight at the eye.
    const double length = std::hypot(normal.x, normal.y, normal.z) * (normal.z < 0 ? -1 : 1);
    m_normal = length != 0 ? Vector{normal.x / length, normal.y / length, normal.z / length} : Vector{0, 0, 1};
}

std::array<double, 2> StandingPlane::distances(const StandingPlane& other) const
{
    const Vector& n = m_normal;
    const Vector& from = m_corners[0];
    std::array<double, 4> all;
    std::transform(other.m_corners.begin(), other.m_corners.end(), all.begin(),
        [&](const Vector& p) { return (p.x - from.x) * n.x + (p.y - from.y) * n.y + (p.z - from.z) * n.z; });
    const auto [low, high] = std::minmax_element(all.begin(), all.end());
    return {*low, *high};
}

bool StandingPlane::isBehind(const StandingPlane& other) const
{
    constexpr double same = 0.01;
    // These are the distances of this plane's corners from the other plane; below 0 is behind it.
    const auto [low, high] = other.distances(*this);
    if (low > -same && high < same)
        return false;
    if (high < same || low > -same)
        return high < same;
    // This one reaches through the plane of the other one, which may still lie on one side of this.
    const auto [otherLow, otherHigh] = distances(other);
    // Here the roles are swapped: if the other one lies wholly in front of this plane, this one is
    // behind.
    if (otherLow > -same || otherHigh < same)
        return otherLow > -same;
    // Both cut through each other, so the longer reach decides: -3 and 1 give -2, which is behind,
    // while -2 and 2 keep the order.
    return low + high < -same;
}

}
