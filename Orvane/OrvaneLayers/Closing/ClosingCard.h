#pragma once

#include "Layers/CALayer.h"

#include <functional>

/// A link as a code to scan, on a card that turns into place, and in large letters beside it.
namespace Orvane::ClosingCard {

struct Style {
    CGColor accent;
    CGColor title;
    double scale; ///< pixels a point
    double sweepDelay = 0; ///< holds back the band of light that passes over the card
};

struct Card {
    CALayerPtr layer; ///< with everything in its final place
    std::function<void()> animateIn; ///< takes three seconds
};

/// A link that no code can hold gives a blank card.
Card make(const QString& link, CGSize size, const Style& style);

/// The link without its scheme and its closing slashes.
QString displayLink(QString link);

}
