/*
 * Hands the side to the maker for the style; whatever is neither painted nor sketchbook leaves the
 * switch and gets the fineline face.
 */
#include "VireruzuDaduRuvodu/Portraits/Portrait.h"

namespace VireruzuDaduRuvodu {

Portrait makePortrait(PortraitStyle style, double side)
{
    switch (style) {
    case PortraitStyle::painted:
        return makePaintedPortrait(side);
    case PortraitStyle::sketchbook:
        return makeSketchbookPortrait(side);
    case PortraitStyle::fineline:
        break;
    }
    return makeFinelinePortrait(side);
}

}
