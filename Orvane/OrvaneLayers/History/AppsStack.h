#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane::AppsStack {

/// Windows of four classic programs land on a pile, one a step. Then it moves aside for two things that QuickDraw could
/// not do for them: smooth curves, and pictures that you can see through.
DemoLayer makeDemo(const DemoContext& context);

}
