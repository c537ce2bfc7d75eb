#pragma once

#include "VireruzuDaduRuvodu/Portraits/Easel.h"

namespace VireruzuDaduRuvodu {

/// The parts of the painted face that its reveal moves. Of each pair the left one comes first.
struct PaintedFace {
    Easel easel;
    std::vector<CALayerPtr> irisHolders{};
    std::vector<CALayerPtr> eyelids{};
    std::vector<CALayerPtr> sheens{};
    std::array<CALayerPtr, 3> mouth{}; ///< as in `paintedMouthPaths`
};

/// Paints the face, from the skin to the glasses.
PaintedFace paintFace(const Easel& easel);
/// Looks ahead with wide eyes, smiles broadly and leans in.
void revealPaintedPortrait(const PaintedFace& face);

/// Upper lip, lower lip and teeth, in parts of the side. Mouths of any `smile` morph into each other.
std::array<CGPath, 3> paintedMouthPaths(double smile);

}
