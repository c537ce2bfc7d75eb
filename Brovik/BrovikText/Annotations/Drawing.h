#pragma once

#include "BrovikText/Annotations/Vocabulary.h"
#include "Graphics/CGContext.h"

/// What the overlay and the ruler draw alike, on a flipped context.
namespace BrovikKit::Text {

/// A ring, a triangle or a disc, so that severities differ by more than their colours.
void drawMarkGlyph(CGContext& context, MarkSeverity severity, const CGRect& square, const Studio::Palette& palette);

/// Where the baseline lies when a line of text stands in the middle of `row`.
inline double centeredBaseline(const Platform::Font& font, const CGRect& row)
{
    return row.midY() + (font.ascent() - font.descent()) / 2;
}

}
