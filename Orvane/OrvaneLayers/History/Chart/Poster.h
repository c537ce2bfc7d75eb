#pragma once

#include "Graphics/CGImage.h"
#include "Layers/CALayer.h"
#include "OrvaneModel/Period.h"

namespace Orvane {

enum class PosterKind {
    board, ///< small and bright, on a signpost: the chapter's name, and its years below
    card, ///< large and dark: the chapter's number and name on one line with its years
};

struct PosterSize {
    double width;
    double picture; ///< height of the part with the picture
    double foot; ///< height of the part with the words
};

/// A sheet of paper, taped up at its upper corners, with a chapter's picture (or none) and its name. Its position is
/// the middle of its lower edge.
CALayerPtr makePoster(Period period, const CGImage& picture, PosterKind kind, const PosterSize& size, double scale);

}
