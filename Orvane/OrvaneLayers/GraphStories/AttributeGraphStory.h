#pragma once

#include "OrvaneLayers/Demonstration.h"

/// One press of a counter's button, followed from node to node: the code on the left, the graph under a moving camera
/// on the right. What happens at each step stands in `AttributeGraphScript.cpp`.
namespace Orvane::AttributeGraphStory {

DemoLayer makeDemo(const DemoContext& context);

}
