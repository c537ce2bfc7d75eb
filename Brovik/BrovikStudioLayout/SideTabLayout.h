#pragma once

#include "Graphics/CGGeometry.h"

#include <QString>
#include <optional>
#include <vector>

/// Where the parts of a column of square tabs lie. `scale` is that of the text; 0 and less leave no room.
namespace BrovikKit::Studio::SideTabLayout {

/// The side of the tabs on which their content lies.
enum class ContentPlacement { left, right };

inline constexpr double barWidth = 36; ///< at scale 1; also the side of a tab

double cellSide(double scale);
double cellInset(double scale);
CGSize symbolSize(double scale);
double badgeHeight(double scale);

std::vector<CGRect> tabFrames(int count, double scale);
/// What is tinted in a tab that is selected or under the pointer.
CGRect washFrame(const CGRect& cell, double scale);
std::optional<int> tabIndex(const std::vector<CGRect>& frames, CGPoint point);
/// The line between the tabs and their content.
CGRect hairlineFrame(ContentPlacement content, const CGRect& bounds);

/// Goes round at both ends; none without tabs.
std::optional<int> steppedIndex(int index, int step, int count);

/// None for no count, "99+" for more than two digits.
std::optional<QString> badgeText(int count);
/// In the upper corner away from the content.
CGRect badgeFrame(ContentPlacement content, const CGRect& cell, double textWidth, double scale);

}
