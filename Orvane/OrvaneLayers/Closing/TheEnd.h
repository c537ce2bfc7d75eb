#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The last slide: two words of metal slam in, lightning strikes between them and a fire is lit. Where there is a link,
/// its card comes first.
namespace Orvane::TheEnd {

DemoLayer makeDemo(const DemoContext& context);

}
