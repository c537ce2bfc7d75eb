#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Ten labels as eleven layers, and flattened into one picture: in screenshots where the slide has them, else drawn.
namespace Orvane::DrawingGroup {

DemoLayer makeDemo(const DemoContext& context);

}
