#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Two claims about why Display PostScript was given up, then the two things that are documented.
namespace Orvane::WhyNotPay {

DemoLayer makeDemo(const DemoContext& context);

}
