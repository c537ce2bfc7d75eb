/*
 * Gathers the kit's headers under one include, and adds `pi` and a short `rgb` that is opaque
 * unless an alpha is given.
 */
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

constexpr CGColor rgb(double red, double green, double blue, double alpha = 1)
{
    return CGColor::rgb(red, green, blue, alpha);
}

}
