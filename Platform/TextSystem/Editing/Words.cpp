/*
 * Finds word boundaries by sorting characters into four kinds and walking along a row of the same
 * kind. kindAt() judges single places, endOfRow() and startOfRow() walk from there, and the three
 * public functions choose the kind to walk over. Nothing is kept between calls.
 */
#include "TextSystem/Editing/Words.h"

namespace Platform::Words {

namespace {

enum class Kind { lineBreak, blank, letter, sign };

/// A letter is taken to carry no more marks than this.
constexpr qsizetype mostMarks = 32;

// Either half of a surrogate pair gives the whole code point.
char32_t codePointAt(const TextStorage& text, qsizetype offset)
{
    offset -= text.at(offset).isLowSurrogate() && text.at(offset - 1).isHighSurrogate() ? 1 : 0;
    const QChar first = text.at(offset), second = text.at(offset + 1);
    return first.isHighSurrogate() && second.isLowSurrogate() ? QChar::surrogateToUcs4(first, second) : first.unicode();
}

bool clingsToTheOneBefore(char32_t character)
{
    return QChar::isMark(character) || character == u'\u200C' || character == u'\u200D'; // the joiners
}

/// Outside the text there are only line breaks.
Kind kindAt(const TextStorage& text, qsizetype offset)
{
    if (offset < 0 || offset >= text.length())
        return Kind::lineBreak;
    char32_t character = codePointAt(text, offset);
    const qsizetype earliest = std::max<qsizetype>(offset - mostMarks, 0);
    // Goes back to the character that carries the mark: in "e" followed by U+0301, offset 1 is
    // judged as "e". A mark right after a paragraph break has no such character and counts as a
    // letter itself.
    while (clingsToTheOneBefore(character) && offset > earliest && !isParagraphBreak(text.at(offset - 1)))
        character = codePointAt(text, --offset);
    if (QChar::isSpace(character))
        return isParagraphBreak(text.at(offset)) ? Kind::lineBreak : Kind::blank;
    return character == u'_' || QChar::isMark(character) || isAlphanumeric(character) ? Kind::letter : Kind::sign;
}

qsizetype endOfRow(const TextStorage& text, qsizetype offset, Kind kind)
{
    // Line breaks are not gathered into a row. As places outside the text count as line breaks
    // too, a walk over them would never end, while other kinds stop at the text's edge at the
    // latest.
    while (kind != Kind::lineBreak && kindAt(text, offset) == kind)
        ++offset;
    const TextRange character = text.characterRange(offset);
    return character.start < offset ? character.end() : offset;
}

qsizetype startOfRow(const TextStorage& text, qsizetype offset, Kind kind)
{
    while (kind != Kind::lineBreak && kindAt(text, offset - 1) == kind)
        --offset;
    return text.characterRange(offset).start;
}

}

TextRange at(const TextStorage& text, qsizetype offset)
{
    const Kind here = kindAt(text, offset);
    // At the end of a line the row before it is taken: in "foo bar" with a line break at 7, offset
    // 7 gives 4 to 7. On an empty line the range is empty.
    const Kind kind = here == Kind::lineBreak ? kindAt(text, offset - 1) : here;
    return TextRange::between(startOfRow(text, offset, kind), endOfRow(text, offset, kind));
}

qsizetype nextEnd(const TextStorage& text, qsizetype offset)
{
    if (kindAt(text, offset) == Kind::lineBreak)
        return text.characterRange(offset).end();
    // In "foo  bar", offset 3 goes over the blanks to 5 and then to 8. If a line break follows the
    // blanks, the step ends in front of it.
    offset = endOfRow(text, offset, Kind::blank);
    return endOfRow(text, offset, kindAt(text, offset));
}

qsizetype previousStart(const TextStorage& text, qsizetype offset)
{
    if (kindAt(text, offset - 1) == Kind::lineBreak)
        return text.characterRange(offset - 1).start;
    offset = startOfRow(text, offset, Kind::blank);
    return startOfRow(text, offset, kindAt(text, offset - 1));
}

}
