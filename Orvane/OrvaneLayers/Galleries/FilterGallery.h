#pragma once

#include "OrvaneLayers/Demonstration.h"

/// One picture through twelve filters at once. Where a filter has a strength, it sweeps up and down.
namespace Orvane::FilterGallery {

DemoLayer makeDemo(const DemoContext& context);

}
