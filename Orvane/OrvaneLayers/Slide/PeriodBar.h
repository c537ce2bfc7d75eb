#pragma once

#include "Layers/CALayer.h"
#include "OrvaneModel/Period.h"

namespace Orvane {

/// What marks the chapter on a slide.
namespace PeriodBar {

/// Adds the stripe at the left edge and the timeline of the chapters to `slide`. On the slide that opens a chapter also
/// the framework strip and a wipe over the whole slide, which is returned.
CALayerPtr make(CALayer& slide, Period period, const CGColor& textColor, bool opensChapter, CGSize size, double scale);
/// Sweeps the wipe across the slide once.
void sweep(CALayer& wipe, double distance, double beginTime);

}

namespace FrameworkStrip {

/// "Used today" and a pill for each drawing framework, filled where the chapter is about it.
void make(CALayer& slide, Period period, const CGColor& textColor, CGSize size, double scale);

}

}
