#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The slide's picture, and beside it one card a step. With `sharpens` the picture comes from coarse blocks.
namespace Orvane::PictureCards {

/// In seconds, from one card to the next.
inline constexpr double cardFade = 0.6;

DemoLayer makeDemo(const DemoContext& context, const std::vector<PictureCard>& cards, bool sharpens);

}
