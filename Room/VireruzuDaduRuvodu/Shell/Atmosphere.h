#pragma once

#include "Layers/CALayer.h"
#include "VireruzuDaduRuvodu/Palette.h"

/// What is in the air of the room, and what lies over its picture.
namespace VireruzuDaduRuvodu {

/// Dust everywhere, embers that rise from the lower half, and haze along the floor.
std::vector<CALayerPtr> makeAtmosphere(const Palette& palette);
/// Clear in the middle of the stage and dark in its corners.
CALayerPtr makeVignette();
CALayerPtr makeFilmGrain();

/// Adds a puff of sparks to `world`, and takes it away again when they have died.
void burst(CALayer& world, CGPoint center);

}
