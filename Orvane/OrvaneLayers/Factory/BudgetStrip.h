#pragma once

#include "Layers/CALayer.h"
#include "OrvaneLayers/Factory/Palette.h"

namespace Orvane::FactoryLayers {

/// What a refresh rate leaves a frame: a tick for each VSYNC, a bar for each frame, and "dropped" where one was late.
class BudgetStrip final : public CALayer {
public:
    /// `costs` are the seconds that each frame takes. `textScale` enlarges the type, by 1.25 at most.
    BudgetStrip(const std::vector<double>& costs, const Palette& palette, double refreshRate, const CGRect& frame,
        double scale, double textScale);
};

}
