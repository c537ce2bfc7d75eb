/*
 * Declares how the particles of a display list reach a canvas.
 */
#pragma once

#include "Layers/Painting/DisplayList.h"

namespace Platform {

void paintParticles(const PaintedParticles& particles, const Placement& placement, const Canvas& canvas, Ink ink);

}
