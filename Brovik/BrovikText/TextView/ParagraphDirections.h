#pragma once

#include "TextSystem/TextView.h"

namespace BrovikKit::Text {

struct DirectedParagraph {
    Platform::TextRange range;
    Platform::TextDirection direction = Platform::TextDirection::natural;
};

}

namespace BrovikKit::Native::TextView {

/// Writes the directions that differ from those in the text, as one edit of attributes and not for undo. Paragraphs
/// that are empty or reach beyond the text are passed over. With `readsStyleOnce`, all are taken to have the direction
/// that the first has now.
void setParagraphDirections(Platform::TextView& view, std::span<const Text::DirectedParagraph> paragraphs,
    bool rightAlignsRightToLeft, bool readsStyleOnce);

}
