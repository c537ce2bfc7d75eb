/*
 * Loops a three-second opacity animation: full until 0.6 s, down to 0.2 at 1.1 s, held there until
 * 2.55 s, then back up to full.
 */
#include "OrvaneLayers/Examples/ExampleFade.h"

#include "OrvaneLayers/Kit/Shapes.h"

namespace Orvane {

void playExampleFade(CALayer& layer)
{
    constexpr double cycle = 3;
    constexpr double begin = 0.6;
    constexpr double end = begin + 0.5;
    layer.add(CAKeyframeAnimation{.keyPath = CALayer::opacityKey,
                  .values = {1, 1, 0.2, 0.2, 1},
                  .keyTimes = {0, begin / cycle, end / cycle, 0.85, 1},
                  .timing = looping(cycle)},
        "dim");
}

}
