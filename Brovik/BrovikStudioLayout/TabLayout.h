#pragma once

#include "Graphics/CGGeometry.h"

#include <optional>
#include <vector>

/// Where the parts of a row of text tabs lie.
namespace BrovikKit::Studio::TabLayout {

inline constexpr double dotSize = 8; ///< of the mark for changes that are not saved
inline constexpr double underlineThickness = 1.5;

/// With room for that mark if the tab is modified.
double tabWidth(double titleWidth, bool isModified);
std::vector<CGRect> tabFrames(const std::vector<double>& widths);
std::optional<int> tabIndex(const std::vector<CGRect>& frames, double x);
/// Below the title.
CGRect underlineFrame(const CGRect& tab, double textWidth);

}
