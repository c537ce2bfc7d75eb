#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane::MacGreaterThanDOS {

/// The screen of the first Macintosh. Then a command prompt beside it, and a greater-than sign between the two.
DemoLayer makeDemo(const DemoContext& context);

}
