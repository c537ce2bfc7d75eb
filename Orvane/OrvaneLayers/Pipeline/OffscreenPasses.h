#pragma once

#include "OrvaneLayers/Demonstration.h"

/// What a frame costs, on eight boards: pixels read, pixels written, and passes.
namespace Orvane::OffscreenPasses {

DemoLayer makeDemo(const DemoContext& context);

}
