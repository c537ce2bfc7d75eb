#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Quartz as two components, one on the other: one turns shapes into pixels, the other puts windows together.
namespace Orvane::QuartzParts {

DemoLayer makeDemo(const DemoContext& context);

}
