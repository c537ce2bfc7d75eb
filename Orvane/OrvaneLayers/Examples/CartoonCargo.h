#pragma once

#include "OrvaneLayers/Examples/CartoonParts.h"

/// All that travels through the cartoon.
namespace Orvane::ExampleCartoonDemo {

/// What the app sends to the render server, or keeps.
void addCargo(CALayer& parent, ExampleCargo cargo, const CartoonLayout& layout, const Labels& label);
/// Frames on their way from the animation thread through the GPU to the screen.
void addFramePackets(CALayer& parent, const CartoonLayout& layout, const Labels& label);

struct Journey {
    double duration;
    double delay = 0;
    double rest; ///< the part of `duration` in which it fades out at the end
    double pause = 0; ///< seconds until it sets off again
};
/// Lets `layer` appear at `from`, go to `to` and fade out there, again and again.
void travel(CALayer& layer, CGPoint from, CGPoint to, const Journey& journey);

}
