#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The first page of the patent for the tree of layers, its stamp, and a counter that rolls to the year of its filing.
namespace Orvane::PatentCard {

struct Card {
    CALayerPtr layer;
    std::function<void(double delay)> play; ///< the page slides in, the years roll, the stamp comes down
};

Card make(const DemoContext& context, const CGRect& frame);

}
