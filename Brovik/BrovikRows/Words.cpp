/*
 * Finds the ends of words by walking over UTF-16 units. skip does the walking in either direction,
 * and both word functions run it with their own test of what belongs to a word.
 */
#include "BrovikRows/Words.h"

namespace BrovikKit::Rows {

namespace {

/// Of either half of a pair.
char32_t characterAt(QStringView text, qsizetype offset)
{
    // A low half steps back to its high half; a lone one stands for itself.
    const qsizetype first = offset - (offset > 0 && text[offset].isLowSurrogate() ? 1 : 0);
    const bool isPair = first + 1 < text.size() && text[first].isHighSurrogate() && text[first + 1].isLowSurrogate();
    return isPair ? QChar::surrogateToUcs4(text[first], text[first + 1]) : text[offset].unicode();
}

/// Moves `column` over the units for whose offsets `holds` is true.
qsizetype skip(QStringView text, qsizetype column, bool forward, const auto& holds)
{
    column = std::clamp<qsizetype>(column, 0, text.size());
    // Forward looks at the unit at the column, backward at the one before, so `holds` gets only
    // valid offsets.
    while (forward ? column < text.size() && holds(column) : column > 0 && holds(column - 1))
        column += forward ? 1 : -1;
    return column;
}

}

std::optional<qsizetype> wordBoundary(QStringView text, qsizetype column, bool forward)
{
    const auto isInWord = [text](qsizetype offset) {
        return text[offset] == u'_' || Platform::isAlphanumeric(characterAt(text, offset));
    };
    // In "foo, bar" from column 3, forward passes the gap to 5 and ends at 8. With no word that
    // way both skips end alike.
    const qsizetype near = skip(text, column, forward, std::not_fn(isInWord));
    const qsizetype far = skip(text, near, forward, isInWord);
    return far != near ? std::optional(far) : std::nullopt;
}

Range wordAround(QStringView text, qsizetype column)
{
    const auto isInWord = [text](qsizetype offset) {
        return QStringView(u"_-$").contains(text[offset]) || Platform::isAlphanumeric(text[offset].unicode());
    };
    // A column at the end of a word still finds it, through the backward skip.
    return Range::between(skip(text, column, false, isInWord), skip(text, column, true, isInWord));
}

bool containsControlCharacters(QStringView text)
{
    return std::ranges::any_of(
        text, [](QChar unit) { return unit < u' ' || unit == u'\x7F' || (unit >= u'\xF700' && unit <= u'\xF8FF'); });
}

}
