#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Three springs, each animated twice side by side: by the layer engine, and from its formula.
namespace Orvane::SpringWitness {

DemoLayer makeDemo(const DemoContext& context);

}
