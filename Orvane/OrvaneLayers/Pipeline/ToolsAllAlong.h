#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Four cards light up one after another, each with a small picture of what its tool does.
namespace Orvane::ToolsAllAlong {

DemoLayer makeDemo(const DemoContext& context);

}
