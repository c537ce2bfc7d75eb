#include "BrovikEditorModel/LineNumbers.h"

#include "Core/Fatal.h"

namespace BrovikKit::Text {

namespace {

constexpr qsizetype unitsReadAtOnce = 65536;

/// Appends a start for each break among the first `count` units of `text`, which stands at `offset`. One more unit, if
/// there is one, tells whether the last of them is half a CR LF.
void appendStarts(std::vector<qsizetype>& starts, QStringView text, qsizetype count, qsizetype offset)
{
    const char16_t* units = text.utf16();
    for (qsizetype i = 0; i < count; ++i) {
        if (units[i] > '\r')
            continue;
        if (units[i] == '\n' || (units[i] == '\r' && (i + 1 == text.size() || units[i + 1] != '\n')))
            starts.push_back(offset + i + 1);
    }
}

void appendStarts(std::vector<qsizetype>& starts, TextRange range, qsizetype textLength, const TextReader& read)
{
    for (qsizetype start = range.start; start < range.end(); start += unitsReadAtOnce) {
        const qsizetype count = std::min(unitsReadAtOnce, range.end() - start);
        appendStarts(starts, read({start, std::min(count + 1, textLength - start)}), count, start);
    }
}

}

LineNumbers::LineNumbers(QStringView text)
{
    appendStarts(m_starts, text, text.size(), 0);
}

LineNumbers::LineNumbers(qsizetype textLength, const TextReader& read)
{
    constexpr qsizetype shortLine = 16; // room that stays unused costs less than moving the list as it grows
    m_starts.reserve(textLength / shortLine + 1);
    appendStarts(m_starts, {0, textLength}, textLength, read);
}

int LineNumbers::digitCount() const
{
    return int(QString::number(count()).size());
}

qsizetype LineNumbers::line(qsizetype location) const
{
    return LineStarts::indexOf(m_starts, location) + 1;
}

bool LineNumbers::isLineStart(qsizetype location) const
{
    return std::ranges::binary_search(m_starts, location);
}

void LineNumbers::update(TextRange edited, qsizetype change, qsizetype textLength, const TextReader& read)
{
    if (edited.length == textLength) {
        *this = LineNumbers(textLength, read);
        return;
    }
    // Whether a line begins at a place depends on the units to both sides of it, so the edit's two ends count too.
    const qsizetype from = std::max<qsizetype>(edited.start - 1, 0);
    std::vector<qsizetype> found;
    appendStarts(found, {from, edited.end() - from}, textLength, read);

    const auto first = std::upper_bound(m_starts.begin(), m_starts.end(), from);
    const auto last = std::upper_bound(first, m_starts.end(), edited.end() - change);
    LineStarts::shift(m_starts, last - m_starts.begin(), change);
    m_starts.insert(m_starts.erase(first, last), found.begin(), found.end());
}

void LineStarts::shift(std::span<qsizetype> starts, qsizetype index, qsizetype change)
{
    index = std::max<qsizetype>(index, 0);
    if (change == 0 || index >= std::ssize(starts))
        return;
    Platform::require(starts[index] + change >= 0, "a line cannot start before the text");
#pragma GCC unroll 4
    for (qsizetype& start : starts.subspan(index))
        start += change;
}

qsizetype LineStarts::indexOf(std::span<const qsizetype> starts, qsizetype location)
{
    return std::max<qsizetype>(std::ranges::upper_bound(starts, location) - starts.begin() - 1, 0);
}

}
