#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane {

/// A ball that bounces for ever, above the name of the principle of animation that it shows at each moment. The names
/// are a fifth wider than `frame`.
CALayerPtr makeBouncingBallPanel(const DemoContext& context, const CGRect& frame);

}
