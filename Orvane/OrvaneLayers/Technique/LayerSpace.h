#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Five cards that are drawn once and then turn in space for ever, over a line that keeps count.
namespace Orvane::LayerSpace {

DemoLayer makeDemo(const DemoContext& context);

}
