#pragma once

// All that pieces are drawn with.

#include "VireruzuDaduRuvodu/Kit/Animations.h"
#include "VireruzuDaduRuvodu/Kit/Layers.h"
#include "VireruzuDaduRuvodu/Kit/Ornaments.h"
#include "VireruzuDaduRuvodu/Kit/Paths.h"
#include "VireruzuDaduRuvodu/Kit/Textures.h"

#include <numbers>

namespace VireruzuDaduRuvodu {

using std::numbers::pi;

}
