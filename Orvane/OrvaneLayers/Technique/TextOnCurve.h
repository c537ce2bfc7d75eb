#pragma once

#include "OrvaneLayers/Demonstration.h"

/// A sentence on a curve, one layer for each glyph: standing, outlined, running.
namespace Orvane::TextOnCurve {

DemoLayer makeDemo(const DemoContext& context);

}
