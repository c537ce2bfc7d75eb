#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane {

/// The live demonstration of a slide, or none for a kind that has no builder.
std::optional<DemoLayer> makeDemoLayer(const Demo& demo, const DemoContext& context);

}
