#pragma once

#include "Layers/Painting/DisplayList.h"

namespace Platform {

/// A list painted as a picture of its own. That happens when somebody first looks at it, and an equal list gives the
/// same picture again as long as there is room for it.
struct ListPicture {
    CGImage picture{};
    PixelRect area{}; ///< that it shows, in its own pixels
    Placement placement{}; ///< of the list on them

    QTransform fromList() const
    {
        const double scale = placement.scale;
        return {scale, 0, 0, scale, placement.x - area.left, placement.y - area.top};
    }
};

/// What of the list lies in `window`.
ListPicture pictureOf(
    const std::shared_ptr<const DisplayList>& list, const CGRect& window, const Placement& placement = {});
/// White with the alpha of the list, blurred by `sigma` of the list's pixels. A wide blur needs fewer pixels.
ListPicture shadowOf(const std::shared_ptr<const DisplayList>& list, const CGRect& window, double sigma);

void forgetOldListPictures();

}
