#pragma once

#include "Layers/CALayer.h"
#include "VireruzuDaduRuvodu/PortraitStyle.h"

#include <functional>

namespace VireruzuDaduRuvodu {

/// The face in the oracle's orb. It blinks and looks about from the moment it is made.
struct Portrait {
    CALayerPtr layer; ///< a square from (0, 0), of which a disc shows
    /// Has the face look ahead, smile and lean in. It stays so until `Piece::stopReveal`.
    std::function<void()> reveal;
};

Portrait makePortrait(PortraitStyle style, double side);

Portrait makeFinelinePortrait(double side);
Portrait makePaintedPortrait(double side);
Portrait makeSketchbookPortrait(double side);

}
