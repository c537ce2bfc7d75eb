#pragma once

#include "Layers/CALayer.h"

/// How things move in the room. One call says what moves, another for how long it belongs to the layer:
///
///     Kit::ambient(*lamp, Kit::sway("opacity", 0.7, 1, 2.1));
///     Kit::reveal(*plate, Kit::spring("transform.scale", 1.14, 1, 160, 6));
///
/// All begin `delay` seconds from now, and show their first value until then.
namespace VireruzuDaduRuvodu::Kit {

/// At an even pace.
CABasicAnimation basic(const KeyPath& path, LayerValue from, LayerValue to, double duration, double delay = 0);
/// There and back, softly at both ends; `duration` is that of one way.
CABasicAnimation sway(const KeyPath& path, LayerValue from, LayerValue to, double duration, double delay = 0);
/// Straight from value to value; at even times when `keyTimes` is empty.
CAKeyframeAnimation keyframes(const KeyPath& path, std::vector<LayerValue> values, std::vector<double> keyTimes,
    double duration, double delay = 0);
/// The same, softly from each value to the next.
CAKeyframeAnimation easedKeyframes(const KeyPath& path, std::vector<LayerValue> values, std::vector<double> keyTimes,
    double duration, double delay = 0);
/// With a mass of 1, until it has settled.
CASpringAnimation spring(
    const KeyPath& path, LayerValue from, LayerValue to, double stiffness, double damping, double delay = 0);
/// `animation`, with its last value kept on show until it is removed.
CAAnimation held(CAAnimation animation);

/// Repeats `animation` for as long as the layer lives. Its key is "ambient." and `name`, or else its key path.
void ambient(CALayer& layer, CAAnimation animation, const QString& name = {});
/// Plays `animation` over the ambient ones, at most until `Piece::stopReveal`. Its key is "reveal." and `name`, or else
/// its key path.
void reveal(CALayer& layer, const CAAnimation& animation, const QString& name = {});

/// A reveal: the layer squats towards its anchor point, stretches and settles.
void squash(CALayer& layer, double delay, double strength);

}
