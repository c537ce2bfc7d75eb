#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The same dot, moved by the render server and by the main thread, and what a blocked main thread does to each.
/// Nothing really blocks: the second dot is drawn from a measurement.
namespace Orvane::WhoRunsIt {

DemoLayer makeDemo(const DemoContext& context);

}
