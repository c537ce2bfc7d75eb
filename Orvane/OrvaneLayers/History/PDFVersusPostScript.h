#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The way to page 99 of a hundred: PostScript runs all pages before it, PDF goes straight there.
namespace Orvane::PDFVersusPostScript {

DemoLayer makeDemo(const DemoContext& context);

}
