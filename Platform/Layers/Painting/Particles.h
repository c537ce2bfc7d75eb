#pragma once

#include "Layers/Painting/DisplayList.h"

void paintParticles(const PaintedParticles& particles, const Placement& placement, const Canvas& canvas, Ink ink);
