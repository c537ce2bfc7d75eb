/*
 * Computes the frames of a vertical bar of square tabs, with their washes, badges and hairline,
 * and finds or steps through tabs by index. Sizes grow with `scale`, and a negative scale counts
 * as 0. Most lengths are rounded to whole numbers before frames are built from them.
 */
#include "BrovikStudioLayout/SideTabLayout.h"

namespace BrovikKit::Studio::SideTabLayout {

static double scaled(double length, double scale)
{
    return std::round(length * std::max(scale, 0.0));
}

double cellSide(double scale)
{
    return scaled(barWidth, scale);
}

double cellInset(double scale)
{
    return scaled(4, scale);
}

CGSize symbolSize(double scale)
{
    // Not rounded, unlike the other sizes: a scale of 1.1 gives 17.6.
    const double side = 16 * std::max(scale, 0.0);
    return {side, side};
}

double badgeHeight(double scale)
{
    return scaled(14, scale);
}

std::vector<CGRect> tabFrames(int count, double scale)
{
    const double side = cellSide(scale);
    std::vector<CGRect> frames;
    for (int i = 0; i < count; ++i)
        frames.emplace_back(0, cellInset(scale) + i * side, side, side);
    return frames;
}

CGRect washFrame(const CGRect& cell, double scale)
{
    return cell.inset(cellInset(scale));
}

std::optional<int> tabIndex(const std::vector<CGRect>& frames, CGPoint point)
{
    const auto found = std::ranges::find_if(frames, [=](const CGRect& frame) { return frame.contains(point); });
    return found == frames.end() ? std::nullopt : std::optional(int(found - frames.begin()));
}

CGRect hairlineFrame(ContentPlacement content, const CGRect& bounds)
{
    const double x = content == ContentPlacement::right ? bounds.maxX() - 1 : bounds.minX();
    return {x, bounds.minY(), 1, bounds.height()};
}

std::optional<int> steppedIndex(int index, int step, int count)
{
    if (count <= 0)
        return {};
    // The remainder can be negative in C++, hence the second round: from 0 back by 1 among 5 gives
    // -1, then 4.
    return ((index + step) % count + count) % count;
}

std::optional<QString> badgeText(int count)
{
    if (count < 1)
        return {};
    return count > 99 ? "99+" : QString::number(count);
}

CGRect badgeFrame(ContentPlacement content, const CGRect& cell, double textWidth, double scale)
{
    const double height = badgeHeight(scale);
    // Never narrower than high: at scale 1 a text of 6 gives 14, one of 18 gives 25.
    const double width = std::max(height, std::ceil(height / 2 + textWidth));
    const double inset = scaled(2, scale);
    // The badge sits at the side away from the content, opposite the hairline.
    const double x = content == ContentPlacement::right ? cell.minX() + inset : cell.maxX() - inset - width;
    return {x, cell.minY() + inset, width, height};
}

}
