#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Two words taken apart into their outlines, end points and control points.
namespace Orvane::TextOutlines {

DemoLayer makeDemo(const DemoContext& context);

}
