#pragma once

#include "OrvaneLayers/Demonstration.h"

/// What becomes of a border set by hand on a layer, when its view is updated, removed or given a new identity.
namespace Orvane::PropertyLivesDemo {

DemoLayer makeDemo(const DemoContext& context);

}
