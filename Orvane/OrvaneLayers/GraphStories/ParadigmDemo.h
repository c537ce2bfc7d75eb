#pragma once

#include "OrvaneLayers/Demonstration.h"
#include "OrvaneModel/Scenes/ParadigmPlan.h"

/// Views that are objects beside views that are values, one claim at a time.
namespace Orvane::ParadigmDemo {

DemoLayer makeDemo(const DemoContext& context, const std::vector<ParadigmBeat>& beats);

}
