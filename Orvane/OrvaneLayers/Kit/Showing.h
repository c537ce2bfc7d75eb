#pragma once

#include "Layers/CALayer.h"

namespace Orvane {

class TextLayer;

/// Shows the layer of `step`, or the nearest that there is, and fades out the others.
void showOnly(const std::vector<CALayerPtr>& layers, int step, double duration);

/// Fades a row in or out. One that appears rises into its place.
void revealRow(CALayer& row, bool visible);

/// Gives a label the text of a new step.
void replaceText(TextLayer& label, const QString& text, bool fadesIn);

}
