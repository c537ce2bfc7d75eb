#pragma once

#include "OrvaneLayers/Demonstration.h"

/// One layer drawn once and copied: a dot into a ring, a bar into a wave, a word into its reflection.
namespace Orvane::Replicator {

DemoLayer makeDemo(const DemoContext& context);

}
