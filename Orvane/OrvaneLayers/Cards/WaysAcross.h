#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The ways from QuickDraw to Quartz, one row a step, and at the end what no source tells.
namespace Orvane::WaysAcross {

DemoLayer makeDemo(const DemoContext& context);

}
