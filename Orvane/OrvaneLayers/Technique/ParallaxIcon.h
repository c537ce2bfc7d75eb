#pragma once

#include "OrvaneLayers/Demonstration.h"

/// An icon of three flat layers at different depths, which tilts under a sweeping shine.
namespace Orvane::ParallaxIcon {

DemoLayer makeDemo(const DemoContext& context);

}
