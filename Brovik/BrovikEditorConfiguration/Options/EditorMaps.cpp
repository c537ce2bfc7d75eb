/*
 * Shares a width between the text and the visible maps in two passes: widths in list order first,
 * then positions outwards from the text.
 */
#include "BrovikEditorConfiguration/Options/EditorMaps.h"

namespace BrovikKit::EditorMaps {

static double positive(double width)
{
    return width > 0 ? width : 0;
}

Layout::Layout(double totalWidth, const std::vector<Placement>& placements)
    : textWidth(positive(totalWidth))
{
    std::vector<Extent> trailing;
    for (const Placement& placement : placements) {
        if (!placement.isVisible)
            continue;
        // Width left over caps each map: with 200 in all, maps of 90 and 150 get 90 and 110, and
        // the text 0.
        const double width = std::min(positive(placement.width), textWidth);
        textWidth -= width;
        const bool isLeading = placement.side == Side::leading;
        if (isLeading)
            textX += width;
        (isLeading ? maps : trailing).push_back({placement.id, 0, width});
    }

    // Leading maps run backwards from the text, so the last one starts at 0.
    double x = textX;
    for (Extent& extent : maps)
        extent.x = x -= extent.width;
    x = textX + textWidth;
    for (Extent& extent : trailing) {
        extent.x = x;
        x += extent.width;
    }
    maps.insert(maps.end(), trailing.begin(), trailing.end());
}

}
