#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Thirty butterflies, drawn for every frame or kept as pictures, and how each way looks from close by.
namespace Orvane::RasterizeButterflies {

DemoLayer makeDemo(const DemoContext& context);

/// The outline of the butterfly curve, in a square of `size` around the origin.
CGPath butterflyPath(double size);

}
