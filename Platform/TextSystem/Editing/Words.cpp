#include "TextSystem/Editing/Words.h"

namespace Platform::Words {

namespace {

enum class Kind { lineBreak, blank, letter, sign };

/// Outside the text there are only line breaks.
Kind kindAt(const TextStorage& text, qsizetype offset)
{
    if (offset < 0 || offset >= text.length())
        return Kind::lineBreak;
    const qsizetype start = text.characterRange(offset).start;
    const QChar first = text.at(start);
    if (first.isSpace())
        return isParagraphBreak(first) ? Kind::lineBreak : Kind::blank;
    const char32_t character
        = first.isHighSurrogate() ? QChar::surrogateToUcs4(first, text.at(start + 1)) : first.unicode();
    return character == u'_' || isAlphanumeric(character) ? Kind::letter : Kind::sign;
}

qsizetype endOfRow(const TextStorage& text, qsizetype offset, Kind kind)
{
    while (kind != Kind::lineBreak && kindAt(text, offset) == kind)
        ++offset;
    return offset;
}

qsizetype startOfRow(const TextStorage& text, qsizetype offset, Kind kind)
{
    while (kind != Kind::lineBreak && kindAt(text, offset - 1) == kind)
        --offset;
    return offset;
}

}

TextRange at(const TextStorage& text, qsizetype offset)
{
    const Kind here = kindAt(text, offset);
    const Kind kind = here == Kind::lineBreak ? kindAt(text, offset - 1) : here;
    return TextRange::between(startOfRow(text, offset, kind), endOfRow(text, offset, kind));
}

qsizetype nextEnd(const TextStorage& text, qsizetype offset)
{
    if (kindAt(text, offset) == Kind::lineBreak)
        return text.characterRange(offset).end();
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
