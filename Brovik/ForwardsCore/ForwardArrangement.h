#pragma once

#include "Graphics/CGGeometry.h"

#include <QFlags>
#include <array>
#include <numbers>
#include <optional>
#include <vector>

// How a main pane and a second one share a container: side by side or one above the other, split at a fraction or
// around a strip that divides the screen, such as the hinge of a folding one. Coordinates start at the container's top
// left corner.

enum class ForwardAxis : std::uint8_t {
    horizontal = 1, ///< side by side
    vertical = 2, ///< one above the other
    all = 3,
};
Q_DECLARE_FLAGS(ForwardAxes, ForwardAxis)
Q_DECLARE_OPERATORS_FOR_FLAGS(ForwardAxes)

enum class ForwardArrangementStyle {
    split, ///< each pane has its part
    overlay, ///< the second pane lies over the main one, unless a strip divides them
};
inline constexpr std::array allForwardArrangementStyles{
    ForwardArrangementStyle::split, ForwardArrangementStyle::overlay};

enum class ForwardRegionKind {
    occlusion, ///< covers something
    division, ///< divides the container
};
inline constexpr std::array allForwardRegionKinds{ForwardRegionKind::occlusion, ForwardRegionKind::division};

struct ForwardEdgeInsets {
    double top = 0, leading = 0, bottom = 0, trailing = 0; ///< leading is the left side

    static const ForwardEdgeInsets zero;
    bool operator==(const ForwardEdgeInsets&) const = default;
};
inline constexpr ForwardEdgeInsets ForwardEdgeInsets::zero{};

/// A strip that panes have to leave free.
struct ForwardReservedRegion {
    ForwardRegionKind kind = ForwardRegionKind::division;
    CGRect frame;
    ForwardEdgeInsets margins{};
    bool isActive = true;

    /// With the margins around it.
    CGRect outsetFrame() const;
    bool operator==(const ForwardReservedRegion&) const = default;
};

enum class ForwardHingeStatus { unknown, closed, partiallyOpen, fullyOpen };
inline constexpr std::array allForwardHingeStatuses{ForwardHingeStatus::unknown, ForwardHingeStatus::closed,
    ForwardHingeStatus::partiallyOpen, ForwardHingeStatus::fullyOpen};

struct ForwardHinge {
    ForwardHingeStatus status = ForwardHingeStatus::unknown;
    double angle = 0; ///< radians

    double degrees() const { return angle * 180 / std::numbers::pi; }
    bool operator==(const ForwardHinge&) const = default;
};

struct ForwardArrangementFrames {
    CGRect primary;
    std::optional<CGRect> secondary{};
    bool isStacked = false; ///< one pane lies over the other

    bool operator==(const ForwardArrangementFrames&) const = default;
};

std::size_t qHash(const ForwardEdgeInsets& insets, std::size_t seed = 0);
std::size_t qHash(const ForwardReservedRegion& region, std::size_t seed = 0);
std::size_t qHash(const ForwardHinge& hinge, std::size_t seed = 0);
std::size_t qHash(const ForwardArrangementFrames& frames, std::size_t seed = 0);

namespace ForwardArrangementLayout {

/// Panes lie along the longer side of the container. When that is not among the `axes`, only the main pane shows, or
/// the second one over it. `fraction` is the main pane's part of the room that `gap` leaves.
ForwardArrangementFrames frames(ForwardArrangementStyle style, ForwardAxes axes,
    const std::vector<ForwardReservedRegion>& regions, CGSize size, double fraction, double gap);

ForwardAxis preferredAxis(double width, double height);
/// The strip that divides the bounds along this axis, the one nearest to the middle if there are several. It has to
/// cross at least half of them.
std::optional<CGRect> divider(
    ForwardAxis axis, const std::vector<ForwardReservedRegion>& regions, const CGRect& bounds);
/// What lies before and after the divider.
std::pair<CGRect, CGRect> split(ForwardAxis axis, const CGRect& divider, const CGRect& bounds);

}
