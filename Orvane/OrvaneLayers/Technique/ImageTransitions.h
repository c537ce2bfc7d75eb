#pragma once

#include "OrvaneLayers/Demonstration.h"

/// One landscape turns into another and back, through six filters in turn.
namespace Orvane::ImageTransitions {

DemoLayer makeDemo(const DemoContext& context);

}
