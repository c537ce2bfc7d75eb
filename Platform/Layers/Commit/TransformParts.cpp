/*
 * Takes a matrix apart into scale, shear, rotation, translation and perspective, and builds one
 * from such parts again. The constructor makes the three upper rows square to each other one after
 * the other; `joined` goes the same steps backwards, so a change in one needs its counterpart in
 * the other. `mixed` blends two sets of parts and sends the rotation through `quaternion` and
 * `setQuaternion`. Points are row vectors here, so each row tells where an axis goes.
 */
#include "Layers/Commit/TransformParts.h"

#include <numbers>

namespace Platform {

namespace {

using Vector = TransformParts::Vector;
using Rows = std::array<Vector, 3>;

Vector operator+(const Vector& a, const Vector& b)
{
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}

Vector operator*(const Vector& a, double factor)
{
    return {a.x * factor, a.y * factor, a.z * factor};
}

double dot(const Vector& a, const Vector& b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

Vector cross(const Vector& a, const Vector& b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

Vector between(const Vector& a, const Vector& b, double part)
{
    return a * (1 - part) + b * part;
}

/// Takes `direction` out of `row`, and returns how much of it there was.
double removeShare(Vector& row, const Vector& direction)
{
    const double share = dot(row, direction);
    row = row + direction * -share;
    return share;
}

/// Makes `row` one long and returns its length. A row without length stays zero.
double normalize(Vector& row)
{
    const double length = std::sqrt(dot(row, row));
    if (length < 1e-12) {
        row = {};
        return 0;
    }
    row = row * (1 / length);
    return length;
}

// The determinant of the rows: below 0 when they mirror, near 0 when they are flat.
double volume(const Rows& rows)
{
    return dot(rows[0], cross(rows[1], rows[2]));
}

/// Directions that a scale of 0 has wiped out are chosen so that little is turned and nothing mirrored.
void fillMissing(Rows& rows)
{
    static constexpr Rows axes{{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}};
    Vector* filled = nullptr;
    for (std::size_t i = 0; i < 3; ++i) {
        if (rows[i] != Vector())
            continue;
        filled = &rows[i];
        // The row's own axis is tried first, so that an unturned matrix stays unturned. One axis
        // always passes the test below: with two rows standing, the squared lengths left of the
        // three axes add up to 1, so the longest is at least 0.57.
        for (const std::size_t choice : {i, (i + 1) % 3, (i + 2) % 3}) {
            Vector axis = axes[choice];
            for (const Vector& row : rows)
                removeShare(axis, row);
            if (normalize(axis) > 0.5) {
                *filled = axis;
                break;
            }
        }
    }
    // Rows (0, 1, 0) and (1, 0, 0) without a third get (0, 0, 1), which makes the volume -1.
    // Turned round, the filled row leaves a plain rotation.
    if (filled && volume(rows) < 0)
        *filled = *filled * -1;
}

// `anglesOf` reads its angles from these entries, and `quaternion` turns in the same order: the
// three have to agree.
Rows rotationRows(const Vector& angles)
{
    const double sx = std::sin(angles.x), cx = std::cos(angles.x);
    const double sy = std::sin(angles.y), cy = std::cos(angles.y);
    const double sz = std::sin(angles.z), cz = std::cos(angles.z);
    return {{
        {cy * cz, cy * sz, -sy},
        {sx * sy * cz - cx * sz, sx * sy * sz + cx * cz, sx * cy},
        {cx * sy * cz + sx * sz, cx * sy * sz - sx * cz, cx * cy},
    }};
}

Vector anglesOf(const Rows& rows)
{
    // Rounding can push the entry a little beyond 1, where asin would give NaN.
    const double y = std::asin(std::clamp(-rows[0].z, -1.0, 1.0));
    if (std::hypot(rows[0].x, rows[0].y) < 1e-9) // z turns about the same axis as x
        return {0, y, std::atan2(-rows[1].x, rows[1].y)};
    const Vector angles{std::atan2(rows[1].z, rows[2].z), y, std::atan2(rows[0].y, rows[0].x)};
    // Each rotation has a second triple of angles: half a turn about x and z, and the rest of one about y.
    const auto halfTurnOn = [](double angle) { return angle - std::copysign(std::numbers::pi, angle); };
    // For half a turn about y the first triple is (π, 0, π), of size 6.28, and this one (0, π, 0),
    // of size 3.14, so this one is taken. On a tie the first stays.
    const Vector others{halfTurnOn(angles.x), std::copysign(std::numbers::pi, y) - y, halfTurnOn(angles.z)};
    const auto size = [](const Vector& v) { return std::abs(v.x) + std::abs(v.y) + std::abs(v.z); };
    return size(others) < size(angles) - 1e-9 ? others : angles;
}

}

TransformParts::TransformParts(const CATransform3D& m)
    : translation{m.m41, m.m42, m.m43}
{
    Rows rows{{{m.m11, m.m12, m.m13}, {m.m21, m.m22, m.m23}, {m.m31, m.m32, m.m33}}};
    if (m.m14 != 0 || m.m24 != 0 || m.m34 != 0) {
        const double size = volume(rows);
        const Vector far{m.m14, m.m24, m.m34};
        // Solves dot(row, eye) = far for all three rows by Cramer's rule, which divides by the
        // volume. Flat rows have none, so there the column is taken as it stands.
        const Vector eye = std::abs(size) < 1e-12
            ? far
            : (cross(rows[1], rows[2]) * far.x + cross(rows[2], rows[0]) * far.y + cross(rows[0], rows[1]) * far.z)
                * (1 / size);
        // A shift of 100 along z before an eye of (0, 0, -0.002) gives m44 = 0.8; taking out their
        // product of -0.2 leaves 1.
        perspective = {eye.x, eye.y, eye.z, m.m44 - dot(translation, eye)};
    } else {
        perspective[3] = m.m44;
    }

    scale.x = normalize(rows[0]);
    // Shares are measured against rows already of length one, so the order matters. Rows (2, 0, 0)
    // and (3, 4, 0) give scale.x 2, a share of 3 and scale.y 4; divided by that scale below,
    // shear.x becomes 0.75.
    shear.x = removeShare(rows[1], rows[0]);
    scale.y = normalize(rows[1]);
    shear.y = removeShare(rows[2], rows[0]);
    shear.z = removeShare(rows[2], rows[1]);
    scale.z = normalize(rows[2]);
    shear.x = scale.y == 0 ? 0 : shear.x / scale.y;
    shear.y = scale.z == 0 ? 0 : shear.y / scale.z;
    shear.z = scale.z == 0 ? 0 : shear.z / scale.z;
    fillMissing(rows);

    if (volume(rows) < 0) { // a mirror: of the axis that leaves the least to turn
        // With diag(-1, 1, 1) the x axis is turned round: scale.x becomes -1 and no rotation is
        // left. Rows filled in above never get here with a mirror.
        const double diagonal[]{rows[0].x, rows[1].y, rows[2].z};
        const auto axis = std::ranges::min_element(diagonal) - diagonal;
        rows[axis] = rows[axis] * -1;
        (axis == 0 ? scale.x : axis == 1 ? scale.y : scale.z) *= -1;
        // The shears in which that axis takes part.
        shear = {axis == 2 ? shear.x : -shear.x, axis == 1 ? shear.y : -shear.y, axis == 0 ? shear.z : -shear.z};
    }
    rotation = anglesOf(rows);
}

CATransform3D TransformParts::joined() const
{
    Rows rows = rotationRows(rotation);
    // From the last row to the first, because each needs the rows before it still unscaled and
    // unsheared.
    rows[2] = (rows[2] + rows[0] * shear.y + rows[1] * shear.z) * scale.z;
    rows[1] = (rows[1] + rows[0] * shear.x) * scale.y;
    rows[0] = rows[0] * scale.x;

    CATransform3D m;
    const Vector eye{perspective[0], perspective[1], perspective[2]};
    m.m11 = rows[0].x, m.m12 = rows[0].y, m.m13 = rows[0].z, m.m14 = dot(rows[0], eye);
    m.m21 = rows[1].x, m.m22 = rows[1].y, m.m23 = rows[1].z, m.m24 = dot(rows[1], eye);
    m.m31 = rows[2].x, m.m32 = rows[2].y, m.m33 = rows[2].z, m.m34 = dot(rows[2], eye);
    m.m41 = translation.x, m.m42 = translation.y, m.m43 = translation.z;
    m.m44 = dot(translation, eye) + perspective[3];
    return m;
}

TransformParts::Quaternion TransformParts::quaternion() const
{
    const double sx = std::sin(rotation.x / 2), cx = std::cos(rotation.x / 2);
    const double sy = std::sin(rotation.y / 2), cy = std::cos(rotation.y / 2);
    const double sz = std::sin(rotation.z / 2), cz = std::cos(rotation.z / 2);
    return {sx * cy * cz - cx * sy * sz, cx * sy * cz + sx * cy * sz, cx * cy * sz - sx * sy * cz,
        cx * cy * cz + sx * sy * sz};
}

void TransformParts::setQuaternion(const Quaternion& q)
{
    // Holds for a quaternion of length one. Only the rotation is replaced, and whole turns are
    // lost: an angle of 2π comes back as 0.
    rotation = anglesOf({{
        {1 - 2 * (q.y * q.y + q.z * q.z), 2 * (q.x * q.y + q.w * q.z), 2 * (q.x * q.z - q.w * q.y)},
        {2 * (q.x * q.y - q.w * q.z), 1 - 2 * (q.x * q.x + q.z * q.z), 2 * (q.y * q.z + q.w * q.x)},
        {2 * (q.x * q.z + q.w * q.y), 2 * (q.y * q.z - q.w * q.x), 1 - 2 * (q.x * q.x + q.y * q.y)},
    }});
}

TransformParts TransformParts::mixed(const TransformParts& other, double part) const
{
    TransformParts result;
    result.scale = between(scale, other.scale, part);
    result.shear = between(shear, other.shear, part);
    result.translation = between(translation, other.translation, part);
    for (std::size_t i = 0; i < perspective.size(); ++i)
        result.perspective[i] = std::lerp(perspective[i], other.perspective[i], part);

    const Quaternion from = quaternion();
    const Quaternion to = other.quaternion();
    const double cosine = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    // Half the angle between the two rotations. A quaternion and its negative are the same
    // rotation, so the sign is dropped here and made good in `toShare`: from 170° to -170° about z
    // the cosine is -0.985, the angle 10°, and half-way lies 180°, not 0°.
    const double angle = std::acos(std::min(std::abs(cosine), 1.0));
    double fromShare = 1 - part;
    double toShare = part;
    // Below this the division by the sine breaks down, and plain shares are as good.
    if (angle > 1e-6) {
        fromShare = std::sin((1 - part) * angle) / std::sin(angle);
        toShare = std::sin(part * angle) / std::sin(angle);
    }
    if (cosine < 0)
        toShare = -toShare;
    result.setQuaternion({from.x * fromShare + to.x * toShare, from.y * fromShare + to.y * toShare,
        from.z * fromShare + to.z * toShare, from.w * fromShare + to.w * toShare});
    return result;
}

}
