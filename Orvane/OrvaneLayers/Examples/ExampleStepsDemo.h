#pragma once

#include "OrvaneLayers/Demonstration.h"

/// What happens to the fading view on four platforms, side by side and step by step.
namespace Orvane::ExampleStepsDemo {

DemoLayer makeDemo(const DemoContext& context);

}
