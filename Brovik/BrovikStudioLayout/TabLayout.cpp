#include "BrovikStudioLayout/TabLayout.h"

#include "BrovikStudioTokens/Measures.h"

namespace BrovikKit::Studio::TabLayout {

double tabWidth(double titleWidth, bool isModified)
{
    return std::ceil(titleWidth + 2 * Grid::padding + (isModified ? 2 * dotSize : 0));
}

std::vector<CGRect> tabFrames(const std::vector<double>& widths)
{
    std::vector<CGRect> frames;
    double x = 0;
    for (const double width : widths) {
        frames.emplace_back(x, 0, width, Grid::tabHeight);
        x += width;
    }
    return frames;
}

std::optional<int> tabIndex(const std::vector<CGRect>& frames, double x)
{
    const auto holds = [=](const CGRect& frame) { return frame.minX() <= x && x < frame.maxX(); };
    const auto found = std::ranges::find_if(frames, holds);
    return found == frames.end() ? std::nullopt : std::optional(int(found - frames.begin()));
}

CGRect underlineFrame(const CGRect& tab, double textWidth)
{
    return {tab.minX() + Grid::padding, tab.maxY() - underlineThickness, std::ceil(std::max(textWidth, 0.0)),
        underlineThickness};
}

}
