#pragma once

#include "OrvaneLayers/Demonstration.h"

/// A window with three lines of code and an empty well, into which a running tree of layers flies.
namespace Orvane::HostedInSwiftUI {

DemoLayer makeDemo(const DemoContext& context);

}
