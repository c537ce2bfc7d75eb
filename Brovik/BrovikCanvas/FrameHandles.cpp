/*
 * Works out what part of a frame a point hits, and what a drag from one point to another does to
 * the frame. FrameHit::test answers the first in view coordinates; FrameDrag and MoveDrag answer
 * the second as scale factors about a pivot, an angle or an offset. Nothing is remembered between
 * calls. Handles are numbered clockwise from the top left, and the sign tables and opposite depend
 * on that order.
 */
#include "BrovikCanvas/FrameHandles.h"

#include <QtMath>

namespace BrovikKit::CanvasValues {

using enum FrameHandle;

namespace {

constexpr int handleCount = allFrameHandles.size();

/// The nearest within `reach`; in a tie, a corner. A short side has no handle in its middle.
std::optional<FrameHandle> handleNear(CGPoint point, const CGRect& frame, double reach)
{
    const auto hasRoom = [&](FrameHandle handle) {
        const bool isAcross = xSign(handle) == 0;
        const double length = isAcross ? frame.width() : frame.height(),
                     depth = isAcross ? frame.height() : frame.width();
        // Corners at both ends and a middle handle need reach + 2 * reach + reach side by side.
        // With a reach of 7 that is 28, so a side of 20 has corners alone.
        return isCorner(handle) || (length >= 4 * reach && depth > 0);
    };
    const auto distance = [&](FrameHandle handle) { return point.distance(position(handle, frame)); };
    std::optional<FrameHandle> found;
    for (const FrameHandle handle : {topLeft, topRight, bottomRight, bottomLeft, top, right, bottom, left}) {
        // The first has to be within reach, and a later one strictly nearer; with the corners
        // listed first, they win ties.
        if (hasRoom(handle) && (found ? distance(handle) < distance(*found) : distance(handle) <= reach))
            found = handle;
    }
    return found;
}

/// The edges of a small frame reach less far, so that its body can still be hit.
std::optional<FrameHandle> edgeNear(CGPoint point, const CGRect& frame, double reach)
{
    // With a reach of 6, a frame 16 high gets 4 at each edge, which leaves 8 for the body; one 100
    // high gets the full 6.
    const auto tolerance = [reach](double length) { return std::min(length / 4, reach); };
    const auto isNear = [&](double place, double edge, double depth) {
        return tolerance(depth) > 0 && std::abs(place - edge) <= tolerance(depth);
    };
    // How far past its ends an edge can still be hit.
    const double band = tolerance(std::max(frame.width(), frame.height()));
    if (frame.minX() - band <= point.x && point.x <= frame.maxX() + band) {
        for (const FrameHandle handle : {top, bottom})
            if (isNear(point.y, position(handle, frame).y, frame.height()))
                return handle;
    }
    if (frame.minY() - band <= point.y && point.y <= frame.maxY() + band) {
        for (const FrameHandle handle : {left, right})
            if (isNear(point.x, position(handle, frame).x, frame.width()))
                return handle;
    }
    return {};
}

double limited(std::optional<double> factor, bool noFlip)
{
    const auto [lower, upper] = FrameDrag::scaleLimits;
    // No factor means that the handle does not move this axis, or that the side has no length: it
    // keeps its size.
    if (!factor)
        return 1;
    // Below zero the frame is mirrored, so the limits are mirrored too; with noFlip it stops at
    // the smallest size instead.
    if (*factor < 0)
        return noFlip ? lower : std::clamp(*factor, -upper, -lower);
    return std::clamp(*factor, lower, upper);
}

}

std::optional<FrameHandle> frameHandleFromRawValue(int value)
{
    // Tested before the cast, since the sign tables are indexed by the handle without a check.
    return value >= 0 && value < handleCount ? std::optional(FrameHandle(value)) : std::nullopt;
}

FrameHandle opposite(FrameHandle handle)
{
    // Half way round: 0, the top left, gives 4, the bottom right; 7, the left, gives 11 % 8 = 3,
    // the right.
    return FrameHandle((int(handle) + handleCount / 2) % handleCount);
}

int xSign(FrameHandle handle)
{
    return std::array{-1, 0, 1, 1, 1, 0, -1, -1}[int(handle)];
}

int ySign(FrameHandle handle)
{
    // Y grows downwards, so the top is -1.
    return std::array{-1, -1, -1, 0, 1, 1, 1, 0}[int(handle)];
}

bool isCorner(FrameHandle handle)
{
    return xSign(handle) != 0 && ySign(handle) != 0;
}

CGPoint position(FrameHandle handle, const CGRect& frame)
{
    // Half the size from the centre: on a frame of 100 by 60 at the origin, the right handle is at
    // (50 + 50, 30).
    return frame.center() + CGPoint{frame.width() * xSign(handle), frame.height() * ySign(handle)} * 0.5;
}

Cursor cursor(FrameHandle handle)
{
    // Equal signs are the top left and bottom right, on the falling diagonal.
    if (isCorner(handle))
        return xSign(handle) == ySign(handle) ? Cursor::resizeDiagonalDown : Cursor::resizeDiagonalUp;
    return xSign(handle) == 0 ? Cursor::resizeVertical : Cursor::resizeHorizontal;
}

FrameReach FrameReach::of(Device device)
{
    switch (device) {
    case Device::touch:
        return {22, 44, 16};
    case Device::pencil:
        return {11, 28, 8};
    default:
        return {7, 22, 6};
    }
}

CGPoint FrameReach::knob(const CGRect& frame) const
{
    constexpr double aboveHandle = 17;
    return {frame.midX(), frame.minY() - handle - aboveHandle};
}

FrameHit FrameHit::test(CGPoint point, const CGRect& frame, const CAControls::Canvas::Viewport& viewport, Device device)
{
    const FrameReach reach = FrameReach::of(device);
    // Tested as shown in the view, so the reach stays the same at any zoom.
    const CGRect shown(viewport.viewPoint(frame.origin), frame.size * viewport.scale);
    // The areas overlap and the first match wins, so the order of these tests matters. Turning by
    // a corner comes last and thus works outside the body only.
    if (const auto handle = handleNear(point, shown, reach.handle))
        return *handle;
    if (point.distance(reach.knob(shown)) <= reach.handle + 1)
        return FrameArea::rotate;
    if (const auto edge = edgeNear(point, shown, reach.edge))
        return *edge;
    if (shown.contains(point))
        return FrameArea::body;
    const auto turns = [&](FrameHandle handle) {
        return isCorner(handle) && point.distance(position(handle, shown)) <= reach.rotate;
    };
    return std::ranges::any_of(allFrameHandles, turns) ? FrameArea::rotate : FrameArea::none;
}

FrameConstraint FrameConstraint::of(Modifiers modifiers)
{
    return {.keepAspect = modifiers.testFlag(Modifier::shift), .fromCenter = modifiers.testFlag(Modifier::option)};
}

CGPoint FrameScaling::mirrorOffset(const CGRect& rect) const
{
    // On a flipped axis, the way from the centre scaled without its sign to the centre scaled with
    // it. With sx -2 and an arm of 50 these are at 100 and -100 from the pivot, so the offset is
    // -200.
    const CGPoint arm = rect.center() - pivot;
    return {flipsX() ? 2 * sx * arm.x : 0, flipsY() ? 2 * sy * arm.y : 0};
}

FrameScaling FrameDrag::scaling(
    FrameHandle handle, FrameConstraint constraint, const CGRect& frame, CGPoint from, CGPoint to)
{
    // The far side moves as much the other way: 10 outwards on a width of 100 makes it 120.
    const CGPoint way = (to - from) * (constraint.fromCenter ? 2 : 1);
    const auto factor = [](int sign, double way, double length) {
        // The sign makes outward positive: the left handle dragged by -10 on a width of 100 gives
        // (10 + 100) / 100 = 1.1.
        return sign != 0 && length > 0 ? std::optional((sign * way + length) / length) : std::nullopt;
    };
    std::optional<double> sx = factor(xSign(handle), way.x, frame.width());
    std::optional<double> sy = factor(ySign(handle), way.y, frame.height());
    if (constraint.keepAspect) {
        // The factor farther from zero rules both axes, with its sign: 1.2 and 1.5 become 1.5
        // twice. A side handle has one factor, which the other axis takes over.
        if (!sx || (sy && std::abs(*sy) > std::abs(*sx)))
            sx = sy;
        sy = sx;
    }
    return {limited(sx, constraint.noFlip), limited(sy, constraint.noFlip),
        constraint.fromCenter ? frame.center() : position(opposite(handle), frame)};
}

double FrameDrag::rotation(CGPoint center, CGPoint from, CGPoint to, std::optional<double> snap)
{
    // A point on the centre has no direction.
    if (from == center || to == center)
        return 0;
    const auto direction = [center](CGPoint point) { return std::atan2(point.y - center.y, point.x - center.x); };
    double degrees = (direction(to) - direction(from)) * 180 / std::numbers::pi;
    // Takes the short way round: from 170 to -170 degrees is -340, which becomes 20. With the next
    // step the result is above -180 and at most 180.
    degrees -= std::round(degrees / 360) * 360;
    if (degrees <= -180)
        degrees += 360;
    // An empty optional compares less than any number, so neither none nor 0 gets to the division.
    // With a snap of 15, 52 becomes 45.
    if (snap > 0.0)
        degrees = std::round(degrees / *snap) * *snap;
    return degrees == 0 ? 0 : degrees; // never −0
}

CGAffineTransform FrameDrag::rotationTransform(double degrees, CGPoint about)
{
    // A point is first moved so that about is the origin, then turned, then moved back; about
    // itself stays in place.
    return CGAffineTransform::translation(about.x, about.y)
        .rotated(qDegreesToRadians(degrees))
        .translated(-about.x, -about.y);
}

CGPoint MoveDrag::constrained(CGPoint delta, bool lockAxis)
{
    if (!lockAxis)
        return delta;
    // The longer way wins, and a tie stays horizontal: (3, -8) gives (0, -8), and (3, 3) gives (3,
    // 0).
    return std::abs(delta.y) > std::abs(delta.x) ? CGPoint{0, delta.y} : CGPoint{delta.x, 0};
}

}
