#pragma once

#include "OrvaneLayers/Kit/Shapes.h"

namespace Orvane {

namespace SlideEffects {

/// Confetti that falls from the top edge of a slide once it bursts.
EmitterLayerPtr makeConfetti(CGSize size, double scale);
void burstConfetti(CAEmitterLayer& confetti, double delay, double duration);

}

/// Fires that are built unlit: a birth rate of 1 lights them, 0 lets them die down. `particle` is a small soft dot;
/// `scale` multiplies sizes and speeds.
namespace FireEmitters {

/// Flames and embers all over a rectangle.
EmitterLayerPtr makeAreaFire(const CGImage& particle, CGSize size, double scale);
/// Flames and sparks from one point, which the caller moves.
EmitterLayerPtr makePointFire(const CGImage& particle, CGSize size, double scale);
/// Smoke, flames and sparks rising from a line around `place`.
EmitterLayerPtr makeLineFire(const CGImage& particle, CGSize size, CGPoint place, double length, double scale);

}

}
