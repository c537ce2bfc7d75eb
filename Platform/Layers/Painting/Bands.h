#pragma once

#include "Layers/Painting/DisplayList.h"

namespace Platform {

// A picture is painted in bands of whole rows, side by side on all cores.

/// Equal parts of `area` from top to bottom, `count` of them or as many as are good.
std::vector<PixelRect> bandsOf(const PixelRect& area, int count = 0);
/// Makes what `list` shows of late pictures. Several bands would wait for the same one otherwise.
void makeLatePictures(const DisplayList& list, const Placement& placement, const PixelRect& area);
/// Paints one band, over one colour.
void paintBand(const DisplayList& list, const Placement& placement, const Canvas& band, QRgb background);

/// All of that.
void paintOnAllCores(
    const DisplayList& list, const Placement& placement, const Canvas& canvas, QRgb background = 0, int bands = 0);

}
