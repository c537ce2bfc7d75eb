#pragma once

#include "OrvaneLayers/Demonstration.h"

/// How the two draw, side by side: a table that grows by one difference a step.
namespace Orvane::QuickDrawVsQuartz {

DemoLayer makeDemo(const DemoContext& context);

}
