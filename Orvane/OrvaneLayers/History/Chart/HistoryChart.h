#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane::HistoryChart {

/// The whole timeline; or the arrival at one chapter, whose card at last grows over all else.
DemoLayer makeDemo(const DemoContext& context, std::optional<Period> period);

}
