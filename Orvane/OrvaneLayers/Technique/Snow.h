#pragma once

#include "OrvaneLayers/Demonstration.h"

/// A snowfall from one emitter, built up cell by cell.
namespace Orvane::Snow {

DemoLayer makeDemo(const DemoContext& context);

}
