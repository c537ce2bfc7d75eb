#pragma once

#include "OrvaneLayers/Demonstration.h"

/// From code to the display in six stills of the factory, the last of them about the time that a frame may take.
namespace Orvane::FactoryLine {

DemoLayer makeDemo(const DemoContext& context);

}
