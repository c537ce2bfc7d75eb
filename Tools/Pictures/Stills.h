#pragma once

#include "Pen.h"

/// Schematic drawings in the place of other people's screens. The timeline crops them both upright and wide, so the
/// subject and the word "Drawing" lie near the middle.
namespace Pictures {

// In black and white alone
CGImage paintProgram();
CGImage firstDesktop();

// Desktops in grey and in colour
CGImage greyDesktop();
CGImage documentReader();
CGImage spreadWindows();
CGImage tiltedCovers();

// Tiles and glass
CGImage glossyTiles();
CGImage flatTiles();
CGImage glassCapsules();

// What the colours of the byte pictures mean
CGImage sharedMemoryLegend();
CGImage shortMessageLegend();
CGImage longMessageLegend();

}
