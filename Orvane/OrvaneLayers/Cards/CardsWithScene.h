#pragma once

#include "OrvaneLayers/Demonstration.h"

/// One card a step, and beside each a panel that moves by itself. The last panel stays for any further cards.
namespace Orvane::CardsWithScene {

DemoLayer makeDemo(const DemoContext& context, const std::vector<PictureCard>& cards, CardScene scene);

}
