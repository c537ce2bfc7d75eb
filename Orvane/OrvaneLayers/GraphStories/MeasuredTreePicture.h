#pragma once

#include "Layers/CALayer.h"

namespace Orvane::MeasuredTreePicture {

/// A panel over `rect` with the pictures of a tree of views and of its graph, equally high, above what was counted in
/// them. `size` is that of the scene's labels.
CALayerPtr makeLayer(const CGImage& tree, const CGImage& graph, const CGRect& rect, double size, double scale);

}
