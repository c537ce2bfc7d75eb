#pragma once

#include "BrovikCore/Layout/LayoutDirection.h"

namespace BrovikKit::Connections {

/// Where the curve between two boxes begins and ends: it leaves the first one at its trailing edge and enters the
/// second one at its leading edge, both times horizontally.
struct PointCalculator {
    Layout::Direction layoutDirection = Layout::DirectionManager::applicationDirection();

    CGPoint outgoingPoint(const CGRect& box) const { return {trailingX(layoutDirection, box), box.midY()}; }
    CGPoint incomingPoint(const CGRect& box) const { return {leadingX(layoutDirection, box), box.midY()}; }
    /// The control points of a cubic curve between the two.
    std::pair<CGPoint, CGPoint> controlPoints(CGPoint start, CGPoint end) const
    {
        constexpr double shortest = 50; // so that the curve still swings out between boxes close together
        const double reach
            = std::max(std::abs(end.x - start.x) / 2, shortest) * (isRightToLeft(layoutDirection) ? -1 : 1);
        return {{start.x + reach, start.y}, {end.x - reach, end.y}};
    }
};

}
