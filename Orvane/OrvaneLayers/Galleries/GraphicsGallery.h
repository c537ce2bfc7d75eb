#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Six classic drawing techniques side by side, each drawn anew for every frame.
namespace Orvane::GraphicsGallery {

DemoLayer makeDemo(const DemoContext& context);

}
