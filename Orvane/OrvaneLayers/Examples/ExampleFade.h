#pragma once

#include "Layers/CALayer.h"

namespace Orvane {

/// Plays the worked example itself, over and over: opacity 1.0 to 0.2 in half a second.
void playExampleFade(CALayer& layer);

}
