#pragma once

/// For a host that decides whether to show a minimap.
namespace BrovikKit::Minimap::Room {

inline constexpr double minimumWidth = 600; ///< points, for text and minimap together

constexpr bool fits(bool isCompact, double width)
{
    return !isCompact && width >= minimumWidth;
}

}
