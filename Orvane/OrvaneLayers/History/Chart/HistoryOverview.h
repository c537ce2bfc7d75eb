#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane::HistoryOverview {

/// The timeline chapter by chapter, and then as a whole.
DemoLayer makeDemo(const DemoContext& context);

}
