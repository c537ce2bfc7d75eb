#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The four phases of a frame: two in the app, two in the render server, and only the last on the GPU.
namespace Orvane::CPUVsGPU {

DemoLayer makeDemo(const DemoContext& context);

}
