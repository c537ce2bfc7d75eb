#pragma once

#include "BrovikCanvas/Input.h"
#include "CACanvas/Viewport.h"

// The arithmetic of the frame around a selection. y runs down, so the top is the side of the smaller y.
namespace BrovikKit::CanvasValues {

/// Clockwise.
enum class FrameHandle { topLeft, top, topRight, right, bottomRight, bottom, bottomLeft, left };
inline constexpr std::array allFrameHandles{FrameHandle::topLeft, FrameHandle::top, FrameHandle::topRight,
    FrameHandle::right, FrameHandle::bottomRight, FrameHandle::bottom, FrameHandle::bottomLeft, FrameHandle::left};

std::optional<FrameHandle> frameHandleFromRawValue(int value);
FrameHandle opposite(FrameHandle handle);
/// On which side of the middle it lies: −1, 0 or 1.
int xSign(FrameHandle handle);
int ySign(FrameHandle handle);
bool isCorner(FrameHandle handle);
CGPoint position(FrameHandle handle, const CGRect& frame);
/// For a frame that is not turned.
Cursor cursor(FrameHandle handle);

/// How near a device has to come, in points.
struct FrameReach {
    double handle;
    double rotate; ///< to a corner, from outside
    double edge;

    static FrameReach of(Device device);
    /// Where the knob for turning lies, above a frame in view space.
    CGPoint knob(const CGRect& frame) const;
};

enum class FrameArea { rotate, body, none };

/// What a point is on. An edge counts as the handle in its middle.
struct FrameHit : std::variant<FrameHandle, FrameArea> {
    using variant::variant;

    /// `point` is in the view, `frame` in the document. A turned viewport moves the frame's origin, but leaves it
    /// upright.
    static FrameHit test(
        CGPoint point, const CGRect& frame, const CAControls::Canvas::Viewport& viewport, Device device);

    bool operator==(const FrameHit&) const = default;
};

struct FrameConstraint {
    bool keepAspect = false;
    bool fromCenter = false;
    bool noFlip = false;

    /// Shift keeps the aspect, and option the centre.
    static FrameConstraint of(Modifiers modifiers);
    std::uint8_t rawValue() const { return keepAspect | fromCenter << 1 | noFlip << 2; }
    bool operator==(const FrameConstraint&) const = default;
};

/// A factor is negative where the frame was dragged over its other side.
struct FrameScaling {
    double sx = 1;
    double sy = 1;
    CGPoint pivot{};

    bool operator==(const FrameScaling&) const = default;
    CGAffineTransform transform() const { return {sx, 0, 0, sy, pivot.x - sx * pivot.x, pivot.y - sy * pivot.y}; }
    bool isIdentity() const { return sx == 1 && sy == 1; }
    bool flipsX() const { return sx < 0; }
    bool flipsY() const { return sy < 0; }
    /// For what must not be mirrored, such as text: the way from `rect` scaled without the signs to where it belongs.
    CGPoint mirrorOffset(const CGRect& rect) const;
};

/// What becomes of a frame when the pointer goes `from` one point `to` another, all in one space.
struct FrameDrag {
    /// Of a factor's magnitude.
    static constexpr struct {
        double lower, upper;
    } scaleLimits{0.001, 1000};

    static FrameScaling scaling(
        FrameHandle handle, FrameConstraint constraint, const CGRect& frame, CGPoint from, CGPoint to);
    /// In degrees, above −180 and up to 180; then rounded to a multiple of `snap`.
    static double rotation(CGPoint center, CGPoint from, CGPoint to, std::optional<double> snap = {});
    static CGAffineTransform rotationTransform(double degrees, CGPoint about);
};

struct MoveDrag {
    /// With `lockAxis` only the larger part stays; in a tie, the horizontal one.
    static CGPoint constrained(CGPoint delta, bool lockAxis);
};

}
