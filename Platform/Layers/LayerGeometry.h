#pragma once

#include "Layers/LayerProperty.h"

namespace Platform {

/// Where layers lie in each other, from their values: those of the model, or those that show.

/// From a layer's own coordinates to those in which its superlayer places it. With `geometryFlipped` its own run down.
CATransform3D placeInSuperlayer(const LayerValues& layer);
/// From the coordinates in which `superlayer` places its sublayers to its own: its `sublayerTransform` about its
/// anchor.
CATransform3D placeOfSublayers(const LayerValues& superlayer);

}
