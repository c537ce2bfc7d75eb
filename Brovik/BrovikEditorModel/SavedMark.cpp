/*
 * Compares a text with the stored copy of the last save, either whole or in pieces fetched through
 * a reader.
 */
#include "BrovikEditorModel/SavedMark.h"

namespace BrovikKit::Text {

SavedMark::State SavedMark::state(QStringView text) const
{
    if (!m_stored)
        return State::unknown;
    return *m_stored == text ? State::saved : State::changed;
}

SavedMark::State SavedMark::state(qsizetype textLength, const TextReader& read) const
{
    constexpr qsizetype unitsReadAtOnce = 16384;
    if (!m_stored)
        return State::unknown;
    if (m_stored->size() != textLength)
        return State::changed;
    // A text of 20000 units is read as 16384 and then 3616, as mid() cuts the last piece short.
    for (qsizetype start = 0; start < textLength; start += unitsReadAtOnce) {
        const QStringView stored = QStringView(*m_stored).mid(start, unitsReadAtOnce);
        if (read({start, stored.size()}) != stored)
            return State::changed;
    }
    return State::saved;
}

}
