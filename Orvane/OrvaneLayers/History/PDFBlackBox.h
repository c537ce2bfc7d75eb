#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The drawing library as a box with "PDF" on it: what goes in on the left, and what comes out on the right.
namespace Orvane::PDFBlackBox {

DemoLayer makeDemo(const DemoContext& context);

}
