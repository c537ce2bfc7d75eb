#pragma once

#include "Layers/CALayer.h"
#include "VireruzuDaduRuvodu/Palette.h"

namespace VireruzuDaduRuvodu {

/// The round rug in the middle of the floor, with the rules of the house woven into a ring.
CALayerPtr makeRug(const Palette& palette);
/// The part of the world that it covers.
CGPath rugOutline();

}
