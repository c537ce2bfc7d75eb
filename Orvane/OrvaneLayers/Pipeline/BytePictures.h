#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Three pictures of the bytes that SwiftUI hands to the render server, each with what its colours mean.
namespace Orvane::BytePictures {

DemoLayer makeDemo(const DemoContext& context);

}
