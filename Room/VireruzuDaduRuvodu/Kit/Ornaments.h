#pragma once

#include "Graphics/Text.h"
#include "Layers/CALayer.h"
#include "VireruzuDaduRuvodu/Palette.h"

namespace VireruzuDaduRuvodu::Kit {

/// A white star of four points, and a white eighth note, `side` pixels square: for particles.
CGImage sparkleImage(int side);
CGImage noteImage(int side);

/// A spiral between two leafy strokes along the left and the bottom edge.
CGImage flourishImage(int side, const CGColor& color);
/// Puts a flourish of `side` points into each corner of `layer`.
void addFlourishes(CALayer& layer, double side, const CGColor& color, double opacity);

/// One line that looks engraved, with a margin of 4 points; for `pictureLayer`.
CGImage embossedText(
    const QString& text, const Platform::Font& font, double kern, const CGColor& ink, const CGColor& highlight);

/// A small black bird that stands on `feet`, blinks and turns its head.
CALayerPtr birdLayer(const Palette& palette, CGPoint feet, double scale);

}
