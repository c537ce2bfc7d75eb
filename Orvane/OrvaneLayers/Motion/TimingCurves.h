#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Five timing functions as curves, each traced by a dot.
namespace Orvane::TimingCurves {

DemoLayer makeDemo(const DemoContext& context);

}
