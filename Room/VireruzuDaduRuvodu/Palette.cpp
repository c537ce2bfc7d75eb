/*
 * Holds the one standard set of colours, made at compile time and shared by reference.
 */
#include "VireruzuDaduRuvodu/Palette.h"

namespace VireruzuDaduRuvodu {

const Palette& Palette::standard()
{
    // Being static, it outlives all layers and builders that keep a reference to it. The names
    // must come in the order in which `Palette` declares its fields, or this does not compile; a
    // new colour belongs at the same place in both lists.
    static constexpr Palette palette{
        .ceiling = {0.05, 0.04, 0.07},
        .wallBack = {0.24, 0.07, 0.12},
        .wallLeft = {0.15, 0.05, 0.09},
        .wallRight = {0.16, 0.05, 0.10},
        .floorFar = {0.62, 0.59, 0.60},
        .floorNear = {0.10, 0.09, 0.11},
        .trim = {0.78, 0.62, 0.32},
        .amber = {1.00, 0.72, 0.36},
        .brassLight = {0.88, 0.72, 0.42},
        .brassDark = {0.42, 0.30, 0.12},
        .wood = {0.20, 0.12, 0.09},
        .woodDark = {0.08, 0.05, 0.05},
        .steel = {0.55, 0.57, 0.62},
        .steelLight = {0.78, 0.80, 0.85},
        .ink = {0.09, 0.06, 0.08},
        .paper = {0.89, 0.83, 0.68},
        .board = {0.90, 0.86, 0.76},
        .cork = {0.42, 0.28, 0.18},
        .sticky = {0.82, 0.68, 0.34},
        .red = {0.62, 0.08, 0.15},
        .green = {0.20, 0.62, 0.42},
        .cyan = {0.55, 0.76, 0.88},
        .pink = {0.78, 0.26, 0.42},
        .seaTop = {0.10, 0.36, 0.46},
        .seaBottom = {0.03, 0.12, 0.20},
        .skyTop = {0.06, 0.08, 0.20},
        .skyBottom = {0.52, 0.40, 0.52},
        .hillA = {0.16, 0.28, 0.24},
        .hillB = {0.10, 0.20, 0.20},
        .hillC = {0.06, 0.12, 0.14},
        .tvBezel = {0.03, 0.03, 0.04},
        .tvScreen = {0.05, 0.06, 0.10},
    };
    return palette;
}

}
