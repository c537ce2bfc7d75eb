#pragma once

#include "Graphics/CGGeometry.h"

#include <optional>

namespace Orvane {

/// How a part of a slide lies in a picture. The part counts in slide points, the rest in pixels; origins bottom left.
struct AnimationFraming {
    static constexpr int maxRenderScale = 4;

    CGRect part;
    double zoom = 1; ///< pixels a point
    CGRect placed; ///< where the part lands
    CGSize frame; ///< of the whole picture

    /// Fits `part`, with a margin that is a fraction of its longer side, into a picture of `pixels`, centred; or, with
    /// `fitsFrameToPart`, makes the picture smaller until nothing is left around it (even sizes). None when there is
    /// nothing to show.
    static std::optional<AnimationFraming> fit(
        const CGRect& part, double margin, CGSize canvas, CGSize pixels, bool fitsFrameToPart);

    int pixelWidth() const { return int(std::lround(frame.width)); }
    int pixelHeight() const { return int(std::lround(frame.height)); }
    /// The scale for which a slide is built that is then zoomed so far.
    int renderScale() const { return int(std::clamp(std::ceil(zoom), 1.0, double(maxRenderScale))); }
    bool operator==(const AnimationFraming&) const = default;
};

}
