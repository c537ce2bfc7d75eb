/*
 * Finds characters, sentences and kinds of characters with ICU. `composedRange` tries cheap
 * answers first, from the neighbouring units and then the neighbouring code points, and runs an
 * ICU iterator only over a bounded piece of the text. `composedCharacters` walks through a text by
 * calling it repeatedly. Each thread keeps its own iterators and gives them a new text on each
 * use.
 */
#include "Core/Characters.h"

#include "Core/Fatal.h"

#include <QStringDecoder>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>

namespace Platform {

namespace {

/// Opening an iterator takes far longer than a step with it, and one must not be shared between threads.
class Breaks {
public:
    Breaks(UBreakIteratorType type, const char* locale)
    {
        UErrorCode status = U_ZERO_ERROR;
        m_iterator = ubrk_open(type, locale, nullptr, 0, &status);
        require(U_SUCCESS(status), "The data files of ICU are missing.");
    }
    ~Breaks() { ubrk_close(m_iterator); }
    Breaks(const Breaks&) = delete;
    Breaks& operator=(const Breaks&) = delete;

    // ICU keeps a pointer to the text and makes no copy, so the text must stay in place until the
    // last `next`.
    void setText(QStringView text)
    {
        UErrorCode status = U_ZERO_ERROR;
        ubrk_setText(m_iterator, text.utf16(), int(text.size()), &status);
    }
    /// The next break; negative after the end.
    int next() { return ubrk_next(m_iterator); }

private:
    UBreakIterator* m_iterator;
};

/// Between two characters of this kind there is always a break. CR and LF are seen to before.
bool standsAlone(char32_t character)
{
    return character < 0x300 || u_getIntPropertyValue(UChar32(character), UCHAR_GRAPHEME_CLUSTER_BREAK) == U_GCB_OTHER;
}

/// More than any character in use; a longer one falls into pieces.
constexpr qsizetype longestCharacter = 1024;

}

TextRange composedRange(QStringView text, qsizetype offset)
{
    // The empty range at the end of the text is also what stops the loop in `composedCharacters`.
    if (offset < 0 || offset >= text.size())
        return {std::clamp<qsizetype>(offset, 0, text.size()), 0};
    const char16_t* units = text.utf16();
    const auto isPlain = [&](qsizetype at) { return at < 0 || at >= text.size() || units[at] < 0x300; };
    const bool isLineBreak = units[offset] == u'\r' || units[offset] == u'\n';
    if (isLineBreak || (isPlain(offset - 1) && isPlain(offset) && isPlain(offset + 1)))
        return {offset, 1};

    qsizetype start = offset, end = offset;
    // An offset in the middle of a surrogate pair moves back to its first half: for a pair at 4
    // and 5, offset 5 gives start 4 and end 6.
    U16_SET_CP_START(units, 0, start);
    U16_FWD_1(units, end, text.size());
    const auto isAlone = [&](qsizetype at) {
        if (at < 0 || at >= text.size())
            return true;
        char32_t character;
        U16_GET(units, 0, at, text.size(), character);
        return standsAlone(character);
    };
    if (isAlone(start - 1) && isAlone(start) && isAlone(end))
        return {start, end - start};
    const qsizetype earliest = std::max<qsizetype>(0, offset - longestCharacter);
    // Goes back to a certain break, as the character may depend on what stands before it: in a row
    // of flags, the pairs are counted from the first.
    while (start > earliest) {
        qsizetype before = start;
        char32_t character, previous;
        U16_GET(units, 0, start, text.size(), character);
        U16_PREV(units, 0, before, previous);
        if (standsAlone(previous) && standsAlone(character))
            break;
        start = before;
    }

    static thread_local Breaks breaks(UBRK_CHARACTER, "");
    breaks.setText(text.sliced(start, std::min(text.size() - start, offset - start + longestCharacter)));
    TextRange range{start, 0};
    // ICU counts from `start`. For two flags of four units each and offset 4, the steps give {0,
    // 4}, then {4, 4}, which reaches beyond the offset.
    while (range.end() <= offset)
        range = {range.end(), start + breaks.next() - range.end()};
    return range;
}

QStringList composedCharacters(const QString& text)
{
    QStringList characters;
    for (TextRange range = composedRange(text, 0); range.length; range = composedRange(text, range.end()))
        characters.append(text.sliced(range.start, range.length));
    return characters;
}

bool isAlphabetic(char32_t character)
{
    return u_isUAlphabetic(UChar32(character));
}

bool isNumeric(char32_t character)
{
    return u_getIntPropertyValue(UChar32(character), UCHAR_NUMERIC_TYPE) != U_NT_NONE;
}

bool isAlphanumeric(char32_t character)
{
    return U_GET_GC_MASK(UChar32(character)) & (U_GC_L_MASK | U_GC_M_MASK | U_GC_N_MASK);
}

std::vector<TextRange> sentences(const QString& text)
{
    static thread_local Breaks breaks(UBRK_SENTENCE, "en@ss=standard"); // knows abbreviations
    breaks.setText(text);
    std::vector<TextRange> all;
    qsizetype start = 0;
    // "Hi. Go." has breaks at 4 and 7, hence {0, 4} and {4, 3}. An empty text has no next break
    // and so no sentences.
    for (int end = breaks.next(); end >= 0; end = breaks.next()) {
        all.push_back({start, end - start});
        start = end;
    }
    return all;
}

std::optional<QString> decodeUtf8(QByteArrayView bytes)
{
    // Being stateless, it counts a sequence that is cut off at the end as wrong, and does not wait
    // for more bytes.
    QStringDecoder decode(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    // The bytes are converted only when the result becomes a `QString`, so the error can be asked
    // for only after this.
    QString text = decode(bytes);
    if (decode.hasError())
        return {};
    return text;
}

}
