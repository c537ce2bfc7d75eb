#pragma once

#include "Graphics/Typesetting/TextGlyphs.h"

#include <QImage>

namespace Platform {

/// How much of each pixel the glyphs of a run cover, as a picture of 8 bits a pixel.
struct RunPicture {
    QPoint corner; ///< the pixel at its top left
    QImage coverage;
};

/// The picture of a run when `toPixels` maps the space in which the box of `text` lies at `origin`. Glyphs are exact,
/// neither hinted nor made bolder, whatever the desktop's settings say: text at a scale of two looks like text of twice
/// the size. Without `smooth`, pixels are covered or not. None for very large glyphs and in perspective: fill their
/// outlines. None for coloured ones either. Usable from any thread; each keeps its own pictures of glyphs.
std::optional<RunPicture> runPicture(
    const TextLayout::Glyphs& text, const GlyphRun& run, CGPoint origin, const QTransform& toPixels, bool smooth);

}
