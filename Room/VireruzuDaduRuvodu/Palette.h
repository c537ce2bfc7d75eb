/*
 * Gathers the room's colours in a plain aggregate. `standard` fills it by field name, so both must
 * keep the same order.
 */
#pragma once

#include "Graphics/CGColor.h"

namespace VireruzuDaduRuvodu {

/// The colours that the room is painted with.
struct Palette {
    CGColor ceiling, wallBack, wallLeft, wallRight, floorFar, floorNear;
    CGColor trim, amber, brassLight, brassDark, wood, woodDark, steel, steelLight;
    CGColor ink, paper, board, cork, sticky, red, green, cyan, pink;
    CGColor seaTop, seaBottom, skyTop, skyBottom, hillA, hillB, hillC, tvBezel, tvScreen;

    static const Palette& standard();
};

}
