#pragma once

#include "Layers/CALayer.h"

namespace Platform {

/// The bounds as background, border and clip follow them: rounded at the corners that the layer names.
CGPath outlineOf(const LayerValues& shown);

}
