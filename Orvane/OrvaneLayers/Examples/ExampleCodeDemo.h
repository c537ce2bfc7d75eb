#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The fading view in the code of each framework, a page for each step.
namespace Orvane::ExampleCodeDemo {

DemoLayer makeDemo(const DemoContext& context);

}
