#pragma once

#include "Layers/CALayer.h"

namespace Orvane {

/// Shows the layer of `step`, or the nearest that there is, and fades out the others.
void showOnly(const std::vector<CALayerPtr>& layers, int step, double duration);

/// Fades a row in or out. One that appears rises into its place.
void revealRow(CALayer& row, bool visible);

}
