#pragma once

#include "Layers/CALayer.h"
#include "VireruzuDaduRuvodu/Palette.h"

/// Candles, in the coordinates of the world. Different delays keep their flames from flickering in step.
namespace VireruzuDaduRuvodu {

CALayerPtr makeFlame(const CGColor& color, CGPoint foot, double height, double delay);
/// Five candles on a ring that hangs from the top of the world.
CALayerPtr makeChandelier(const Palette& palette, CGPoint center, double delay);
/// Three smoking candles on a stand.
CALayerPtr makeCandelabrum(const Palette& palette, CGPoint foot, double height, double delay);

}
