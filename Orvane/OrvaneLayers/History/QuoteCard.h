#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane::QuoteCard {

enum class Side { none, quote, notYet };

/// Words beside a picture: at the left a quotation that springs in word by word, or at the right a list of what was
/// still missing, struck out item by item.
struct Card {
    CALayerPtr layer;
    std::function<void(Side face)> show;
};

/// `area` is in the coordinates of the layer that the card is added to.
Card make(const DemoContext& context, const CGRect& area);

}
