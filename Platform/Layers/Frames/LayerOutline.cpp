/*
 * Turns the bounds, corner radius and named corners of a layer into a closed path.
 */
#include "Layers/Frames/LayerOutline.h"

namespace Platform {

CGPath outlineOf(const LayerValues& shown)
{
    const CGRect bounds = shown.get(CALayer::boundsKey);
    // Bounds of 100 by 20 with a radius of 30 get 10, so that two arcs on one side never overlap.
    const double radius = std::min({shown.get(CALayer::cornerRadiusKey), bounds.width() / 2, bounds.height() / 2});
    const int rounded = int(shown.get(CALayer::maskedCornersKey));
    if (radius <= 0 || rounded == 0)
        return CGPath::rect(bounds);
    if (rounded == allCorners)
        return CGPath::roundedRect(bounds, radius);

    const std::pair<Corner, CGPoint> corners[]{
        {maxXMinY, {bounds.maxX(), bounds.minY()}},
        {maxXMaxY, {bounds.maxX(), bounds.maxY()}},
        {minXMaxY, {bounds.minX(), bounds.maxY()}},
        {minXMinY, bounds.origin},
    };
    CGPath path;
    // Starting amid an edge leaves the first corner a straight piece to bend from; each arc then
    // heads for the corner after it.
    path.moveTo({bounds.midX(), bounds.minY()});
    for (int i = 0; i < 4; ++i) {
        const auto [name, corner] = corners[i];
        if (rounded & name)
            path.addArcTo(corner, corners[(i + 1) % 4].second, radius);
        else
            path.lineTo(corner);
    }
    return path.close();
}

}
