#pragma once

#include "Layers/Painting/DisplayList.h"

/// A list painted as a picture of its own. That happens when somebody first looks at it, and an equal list gives the
/// same picture again as long as there is room for it.
struct ListPicture {
    CGImage picture{};
    PixelRect area{}; ///< that it shows, in its own pixels
    double scale = 1; ///< its pixels for each of the list's

    QTransform fromList() const { return {scale, 0, 0, scale, -double(area.left), -double(area.top)}; }
};

ListPicture pictureOf(const std::shared_ptr<const DisplayList>& list);
/// White with the alpha of the list, blurred by `sigma` of the list's pixels. A wide blur needs fewer pixels.
ListPicture shadowOf(const std::shared_ptr<const DisplayList>& list, double sigma);

/// Paints on all cores over one colour, in `bands` parts or as many as are good.
void paintOnAllCores(
    const DisplayList& list, const Placement& placement, const Canvas& canvas, QRgb background = 0, int bands = 0);
