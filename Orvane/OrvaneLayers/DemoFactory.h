#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane {

/// The live demonstration of a slide.
DemoLayer makeDemoLayer(const Demo& demo, const DemoContext& context);

}
