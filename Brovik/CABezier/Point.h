#pragma once

#include "CAControlsNamespace/CAControls.h"
#include "Graphics/CGGeometry.h"

#include <array>
#include <optional>
#include <span>

/// Layers that show one cubic curve, and the handles to bend it by.
namespace CAControls::Bezier {

enum class Point { start, startControl, endControl, end };
inline constexpr std::array allPoints{Point::start, Point::startControl, Point::endControl, Point::end};

constexpr std::optional<Point> pointFromRawValue(int value)
{
    return value >= 0 && value < std::ssize(allPoints) ? std::optional(Point(value)) : std::nullopt;
}

constexpr bool isEndpoint(Point point)
{
    return point == Point::start || point == Point::end;
}

namespace HitTest {

/// How large a handle is to the pointer.
inline constexpr double targetSize = 28;

/// The nearest of exactly four points that is no further away than `tolerance`. A control point wins a tie with an end,
/// so that it can be pulled out of it.
std::optional<Point> nearest(CGPoint location, std::span<const CGPoint> points, double tolerance);

}

}
