#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Four panels that move for ever, one for each framework that the talk is made of.
namespace Orvane::CoreFour {

DemoLayer makeDemo(const DemoContext& context);

}
