#pragma once

#include <array>
#include <cmath>

namespace BrovikKit::Studio {

/// A spring of mass 1, as a designer thinks of it. "BrovikStudioLayout/SpringAnimation.h" moves layers with it.
struct Spring {
    double response = 0.45; ///< seconds in which it would swing once, undamped
    double damping = 1; ///< 1 comes to rest without swinging over

    static const Spring quick, gentle, lively;

    bool operator==(const Spring&) const = default;
};
inline constexpr Spring Spring::quick{0.25, 0.9};
inline constexpr Spring Spring::gentle{0.45, 1};
inline constexpr Spring Spring::lively{0.32, 0.6};

/// Distances and heights, in points.
namespace Grid {
inline constexpr double unit = 4;
inline constexpr double padding = 12;
inline constexpr double margin = 16;
inline constexpr double sectionGap = 16;
inline constexpr double gap = 8;
inline constexpr double rowHeight = 32;
inline constexpr double barHeight = 44;
inline constexpr double tabHeight = 32;
inline constexpr double cornerRadius = 8;
inline constexpr double smallCornerRadius = 6;
inline constexpr double iconSide = 20;
inline constexpr double smallIconSide = 16;
inline constexpr double hairlineWidth = 1;
inline constexpr double focusRingWidth = 2;
}

namespace Motion {
inline constexpr double stagger = 0.03; ///< seconds between things that appear one after another
inline constexpr double travel = 8; ///< points that a thing moves while it appears
inline constexpr double hoverScale = 1.015; ///< of a control under the pointer
inline constexpr double pressScale = 0.97; ///< of a control that is pressed
}

/// Font sizes, in points.
namespace TypeScale {
inline constexpr double caption = 12;
inline constexpr double body = 13;
inline constexpr double title = 15;
inline constexpr double heading = 20;
inline constexpr double display = 24;
/// Those that rank texts which stand together.
inline constexpr std::array ladder{caption, body, title};

/// A quarter more than the size, rounded up to an even number, so that half of it is whole.
inline double lineHeight(double size)
{
    return 2 * std::ceil(size * 1.25 * 0.5);
}
}

}
