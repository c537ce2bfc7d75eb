#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane::MacToPhone {

/// A window of the Mac turns into a phone, with a quotation and then a list beside it, and back into the window.
DemoLayer makeDemo(const DemoContext& context);

}
