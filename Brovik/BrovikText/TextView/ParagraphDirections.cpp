/*
 * Gives each paragraph its direction together with the alignment that goes with it, and writes the
 * pair only where it differs from the present one.
 */
#include "BrovikText/TextView/ParagraphDirections.h"

namespace BrovikKit::Native::TextView {

using namespace Platform;

void setParagraphDirections(Platform::TextView& view, std::span<const Text::DirectedParagraph> paragraphs,
    bool rightAlignsRightToLeft, bool readsStyleOnce)
{
    const auto alignmentFor = [&](TextDirection direction) {
        if (direction == TextDirection::natural)
            return TextAlignment::natural;
        return direction == TextDirection::rightToLeft && rightAlignsRightToLeft ? TextAlignment::right
                                                                                 : TextAlignment::left;
    };
    TextStorage& storage = view.storage();
    std::optional<ParagraphDirection> present;
    storage.beginEditing();
    for (const auto& [range, direction] : paragraphs) {
        // Tested before anything is read, so that range.start is a place within the text.
        if (range.isEmpty() || range.clamped(storage.length()) != range)
            continue;
        // With `readsStyleOnce` this keeps its first value even after that paragraph is written:
        // if it was natural and all are to be right to left, each one is still written.
        if (!present || !readsStyleOnce)
            present = storage.directions().at(range.start).value_or(ParagraphDirection{});
        if (const ParagraphDirection wanted{direction, alignmentFor(direction)}; wanted != present)
            storage.setDirection(range, wanted);
    }
    storage.endEditing();
}

}
