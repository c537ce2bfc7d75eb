#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The frameworks that SwiftUI calls rise below it one by one; the last step says how that is known.
namespace Orvane::SwiftUICalls {

DemoLayer makeDemo(const DemoContext& context);

}
