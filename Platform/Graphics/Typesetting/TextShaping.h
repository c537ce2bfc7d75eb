#pragma once

#include "Graphics/Typesetting/TextGlyphs.h"

namespace Platform {

/// Appends the clusters of a range of the text, in the order of the text, and their glyphs. The range is a paragraph or
/// a part of one between line breaks. Gives the level of its own direction: 1 when it runs from right to left.
std::uint8_t shapeText(const StyledText& text, qsizetype start, qsizetype end, TextDirection direction,
    std::vector<TextCluster>& clusters, std::vector<TextGlyph>& glyphs);

}
