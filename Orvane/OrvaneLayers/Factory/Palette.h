/*
 * Gives the factory's layers their colours by role, in one constant set that is passed by
 * reference.
 */
#pragma once

#include "Graphics/CGColor.h"

namespace Orvane::FactoryLayers {

/// The colours of the factory and of its budget strips.
struct Palette {
    CGColor background;
    CGColor ink;
    CGColor secondary;
    CGColor belt;
    CGColor hall;
    CGColor cpu;
    CGColor gpu;
    CGColor server;
    CGColor display;
    CGColor warning;
    CGColor good;
    CGColor subject; ///< what travels

    static const Palette standard;
};

// Defined here because Palette is incomplete inside its own braces; inline allows the header in
// several sources. display and good have equal values but are separate fields, so changing one
// leaves the other.
inline constexpr Palette Palette::standard{
    .background = CGColor::rgb(0.06, 0.07, 0.09),
    .ink = CGColor::rgb(0.95, 0.96, 0.98),
    .secondary = CGColor::rgb(0.62, 0.66, 0.74),
    .belt = CGColor::rgb(0.3, 0.33, 0.4),
    .hall = CGColor::rgb(0.11, 0.13, 0.17),
    .cpu = CGColor::rgb(0.38, 0.55, 0.98),
    .gpu = CGColor::rgb(0.98, 0.62, 0.25),
    .server = CGColor::rgb(0.66, 0.5, 0.95),
    .display = CGColor::rgb(0.35, 0.85, 0.55),
    .warning = CGColor::rgb(0.96, 0.38, 0.38),
    .good = CGColor::rgb(0.35, 0.85, 0.55),
    .subject = CGColor::rgb(1, 0.86, 0.3),
};

}
