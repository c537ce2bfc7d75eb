#pragma once

#include "Layers/CALayer.h"

/// Three pictures side by side: a view that is shown, removed and added again, each above what its graph held then.
namespace Orvane::LeaveAndReturnPictures {

struct Caption {
    QString counts;
    QString change; ///< which subgraphs are there, gone or new
    CGColor color; ///< of `change`
};

std::array<Caption, 3> captions();

/// `unit` is the size of the scene's text. The layer is empty unless there are three pictures.
CALayerPtr makeLayer(const std::vector<CGImage>& pictures, const CGRect& frame, double unit, double scale);

}
