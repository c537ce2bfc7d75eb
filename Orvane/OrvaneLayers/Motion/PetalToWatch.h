#pragma once

#include "OrvaneLayers/Demonstration.h"

/// A petal morphs into a watch, because both have the same parts; an A does not morph into a B, and fades instead.
namespace Orvane::PetalToWatch {

DemoLayer makeDemo(const DemoContext& context);

}
