#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Three principles of hand-drawn animation, each shown by a ball; three dates; and a spring.
namespace Orvane::DisneyToSprings {

DemoLayer makeDemo(const DemoContext& context);

}
