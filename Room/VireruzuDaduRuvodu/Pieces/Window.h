#pragma once

#include "Layers/CALayer.h"
#include "VireruzuDaduRuvodu/Palette.h"

/// What the windows of the two side walls share.
namespace VireruzuDaduRuvodu::Pieces {

/// Fills `face` with an arched window. Returns the layer behind its glass, to draw the view into.
CALayerPtr addArchedWindow(CALayer& face, const Palette& palette);

/// A round window of stained glass that slowly brightens and dims.
CALayerPtr roseWindow(const Palette& palette, const CGRect& frame);

}
