/*
 * Builds, joins, inverts and applies 4 by 4 transforms. Points are rows multiplied from the left,
 * so shifts sit in the fourth row and the fourth column yields the divisor `w` for perspective. A
 * default transform is the identity, from which the builders change single members. `apply` and
 * `projected` treat the plane at z = 0, where the third row has no effect.
 */
#include "Graphics/CATransform3D.h"

#include <array>
#include <bit>

namespace {

using Rows = std::array<std::array<double, 4>, 4>;

Rows rows(const CATransform3D& transform)
{
    // Relies on the members lying row by row, m11, m12 and so on; the cast checks the size but not
    // the order.
    return std::bit_cast<Rows>(transform);
}

}

CATransform3D::CATransform3D(const CGAffineTransform& flat)
    : m11(flat.a)
    , m12(flat.b)
    , m21(flat.c)
    , m22(flat.d)
    , m41(flat.tx)
    , m42(flat.ty)
{
}

CATransform3D CATransform3D::translation(double x, double y, double z)
{
    CATransform3D result;
    result.m41 = x;
    result.m42 = y;
    result.m43 = z;
    return result;
}

CATransform3D CATransform3D::scale(double x, double y, double z)
{
    CATransform3D result;
    result.m11 = x;
    result.m22 = y;
    result.m33 = z;
    return result;
}

CATransform3D CATransform3D::rotation(double angle, double x, double y, double z)
{
    const double length = std::hypot(x, y, z);
    // An axis without length has no direction, and dividing by it would give NaN, so nothing
    // turns.
    if (length == 0)
        return {};
    x /= length;
    y /= length;
    z /= length;
    const double c = std::cos(angle);
    const double s = std::sin(angle);
    const double rest = 1 - c;
    CATransform3D result;
    result.m11 = c + x * x * rest;
    // About the z axis by 90 degrees m12 is 1 and m21 is -1, which takes (1, 0) to (0, 1).
    result.m12 = x * y * rest + z * s;
    result.m13 = x * z * rest - y * s;
    result.m21 = x * y * rest - z * s;
    result.m22 = c + y * y * rest;
    result.m23 = y * z * rest + x * s;
    result.m31 = x * z * rest + y * s;
    result.m32 = y * z * rest - x * s;
    result.m33 = c + z * z * rest;
    return result;
}

CATransform3D CATransform3D::perspective(double distance)
{
    CATransform3D result;
    // Makes `w` equal 1 - z / distance. After a shift of z = 100, a distance of 500 gives 0.8, and
    // x = 40 lands at 50.
    result.m34 = -1 / distance;
    return result;
}

bool CATransform3D::isAffine() const
{
    // Looks only at what a flat point can feel: a scale in z passes, a shift in z does not. The
    // comparisons are exact.
    return m13 == 0 && m23 == 0 && m43 == 0 && m14 == 0 && m24 == 0 && m44 == 1;
}

CATransform3D CATransform3D::then(const CATransform3D& next) const
{
    const Rows first = rows(*this);
    const Rows second = rows(next);
    Rows result{};
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            for (int k = 0; k < 4; ++k)
                result[row][column] += first[row][k] * second[k][column];
    return std::bit_cast<CATransform3D>(result);
}

CATransform3D CATransform3D::inverted() const
{
    // Gauss and Jordan: what turns the left side into the identity turns the right side into the inverse.
    Rows left = rows(*this);
    Rows right = rows({});
    for (int column = 0; column < 4; ++column) {
        // The largest entry left in the column becomes the divisor, which avoids zeros on the
        // diagonal and keeps rounding errors small.
        int pivot = column;
        for (int row = column + 1; row < 4; ++row)
            if (std::abs(left[row][column]) > std::abs(left[pivot][column]))
                pivot = row;
        std::swap(left[column], left[pivot]);
        std::swap(right[column], right[pivot]);
        const double factor = left[column][column];
        // No inverse exists or the numbers overflowed; the answer is then the identity, which
        // callers can't tell from a real result.
        if (factor == 0 || !std::isfinite(factor))
            return {};
        for (int k = 0; k < 4; ++k) {
            left[column][k] /= factor;
            right[column][k] /= factor;
        }
        for (int row = 0; row < 4; ++row) {
            // Copied first, because the loop clears this entry halfway. The pivot row gets 0, or
            // it would subtract itself away.
            const double share = row == column ? 0 : left[row][column];
            for (int k = 0; k < 4; ++k) {
                left[row][k] -= share * left[column][k];
                right[row][k] -= share * right[column][k];
            }
        }
    }
    return std::bit_cast<CATransform3D>(right);
}

CGPoint CATransform3D::apply(CGPoint p) const
{
    const double w = p.x * m14 + p.y * m24 + m44;
    return {(p.x * m11 + p.y * m21 + m41) / w, (p.x * m12 + p.y * m22 + m42) / w};
}

QTransform CATransform3D::projected() const
{
    // Drops the third row and column; QTransform takes the divisor's column last, so it maps
    // points as `apply` does.
    return QTransform(m11, m12, m14, m21, m22, m24, m41, m42, m44);
}
