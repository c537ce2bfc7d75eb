#pragma once

#include "CAControlsNamespace/CAControls.h"
#include "Graphics/CGAffineTransform.h"

/// A document of items, seen through a viewport, over a stage and under an overlay; begin with `Surface.h`. Items lie
/// in *document space*. *View space* is that of the surface itself, in points.
namespace CAControls::Canvas {

/// From document space to view space: turned, scaled, then moved.
struct Viewport {
    double scale = 1; ///< points a unit of the document
    CGPoint offset{}; ///< where the document's origin shows
    double cosine = 1;
    double sine = 0;

    bool operator==(const Viewport&) const = default;
    CGAffineTransform transform() const
    {
        return {scale * cosine, scale * sine, -scale * sine, scale * cosine, offset.x, offset.y};
    }
    CGPoint viewPoint(CGPoint documentPoint) const { return transform().apply(documentPoint); }
};

}
