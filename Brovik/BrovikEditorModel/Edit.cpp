/*
 * Carries places and ranges from the old text into the new one.
 */
#include "BrovikEditorModel/Edit.h"

namespace BrovikKit::Text {

qsizetype Edit::adjustedLocation(qsizetype place) const
{
    // With 3 units at 5 replaced by 1, 6 goes to 5 and 8 to 6.
    return place < oldEnd() ? std::min(place, location) : place + change();
}

TextRange Edit::adjusted(TextRange range) const
{
    if (range.length <= 0)
        return {adjustedLocation(range.start), 0};
    if (range.start >= location) {
        // In that edit {6, 4} keeps 8 to 10 and becomes {6, 2}.
        const qsizetype firstKept = std::max(oldEnd(), range.start);
        return firstKept < range.end() ? TextRange{firstKept + change(), range.end() - firstKept}
                                       : TextRange{location, 0};
    }
    if (oldEnd() < range.end())
        return {range.start, range.length + change()};
    return {range.start, std::min(location, range.end()) - range.start};
}

}
