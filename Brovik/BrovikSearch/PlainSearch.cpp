/*
 * Finds a plain pattern in a text, also across composed and decomposed spellings of a character,
 * and regardless of case when asked to. The pattern is decomposed and, if case is ignored, folded
 * once into a needle that many searches can share. Where the typed pattern or the text is ASCII,
 * the text is searched as it stands, guided by the rarest unit of the needle. Otherwise the text
 * is folded as well, and a table of origins leads matches back to it.
 */
#include "BrovikSearch/PlainSearch.h"

#include "BrovikSearch/Utf8.h"

#include <limits>
#include <unicode/normalizer2.h>
#include <unicode/utf16.h>

namespace BrovikKit::Search {

using Platform::TextRange;

static constexpr qsizetype nowhere = std::numeric_limits<qsizetype>::max();

bool isAscii(QStringView text)
{
    return std::all_of(text.begin(), text.end(), [](QChar unit) { return unit.unicode() < 0x80; });
}

static QString folded(QStringView text, Qt::CaseSensitivity sensitivity)
{
    const QString taken = text.toString().normalized(QString::NormalizationForm_D);
    return sensitivity == Qt::CaseSensitive ? taken : taken.toCaseFolded();
}

PlainPattern::PlainPattern(const QString& text, Qt::CaseSensitivity sensitivity)
    : m_sensitivity(sensitivity)
    , m_needle(folded(text, sensitivity))
    , m_matcher(m_needle, Qt::CaseSensitive)
    , m_isTypedAscii(isAscii(text))
    , m_isNeedleAscii(isAscii(m_needle))
{
    // The rarer the unit that `AsciiSearch` looks for, the fewer places it has to compare. Of
    // equally rare ones, the first stays.
    for (qsizetype i = 1; i < m_needle.size(); ++i) {
        if (Utf8::rarity(m_needle[i].unicode()) > Utf8::rarity(m_needle[m_rarest].unicode()))
            m_rarest = i;
    }
}

AsciiSearch::AsciiSearch(const PlainPattern& pattern, QStringView text)
    : m_pattern(pattern)
    , m_text(text)
{
    const QChar rarest = pattern.m_needle.isEmpty() ? QChar() : pattern.m_needle[pattern.m_rarest];
    // -1 means not looked for yet. Without another case, the second place starts at `nowhere` and
    // is never looked for.
    const bool hasOtherCase = m_pattern.m_sensitivity == Qt::CaseInsensitive && rarest.toUpper() != rarest;
    m_places = {Places{rarest.unicode(), -1}, Places{rarest.toUpper().unicode(), hasOtherCase ? -1 : nowhere}};
}

// Only the text is lowered, as the needle is folded already. There is no check of the bounds: the
// caller has to see to it that the needle fits in behind `at`.
bool AsciiSearch::matches(qsizetype at) const
{
    const bool ignoresCase = m_pattern.m_sensitivity == Qt::CaseInsensitive;
    for (const QChar unit : m_pattern.m_needle) {
        const char16_t value = m_text[at++].unicode();
        const bool isUpper = ignoresCase && value >= u'A' && value <= u'Z';
        if (unit.unicode() != (isUpper ? value + 32 : value))
            return false;
    }
    return true;
}

// The places are kept from call to call, so `from` must not go back: anything before a kept place
// would be missed.
qsizetype AsciiSearch::indexOf(qsizetype from)
{
    const qsizetype size = m_pattern.m_needle.size();
    for (; size > 0; ++from) {
        const qsizetype earliest = from + m_pattern.m_rarest;
        for (Places& places : m_places) {
            if (places.next < earliest) {
                const qsizetype place = m_text.indexOf(QChar(places.character), earliest);
                places.next = place < 0 ? nowhere : place;
            }
        }
        // If the rarest unit of "box" is its "x", an "x" at 7 puts the next candidate at 5.
        // `nowhere` lands far behind the text and ends the loop.
        from = std::min(m_places[0].next, m_places[1].next) - m_pattern.m_rarest;
        if (from > m_text.size() - size)
            break;
        if (matches(from))
            return from;
    }
    return -1;
}

PlainSearch::PlainSearch(const PlainPattern& pattern, QStringView text)
    : m_pattern(pattern)
    , m_text(text)
    , m_ascii(pattern, text)
{
    if (!pattern.m_isTypedAscii && !isAscii(text))
        fold();
}

void PlainSearch::fold()
{
    const QStringView text = m_text;
    UErrorCode status = U_ZERO_ERROR;
    const icu::Normalizer2& form = *icu::Normalizer2::getNFDInstance(status);
    m_folded.reserve(text.size());
    m_origins.reserve(text.size());
    for (qsizetype start = 0, end = 0; start < text.size(); start = end) {
        char32_t character;
        // A letter goes with its marks, in whatever order they stand.
        for (qsizetype next = start; next < text.size(); end = next) {
            U16_NEXT(text.utf16(), next, text.size(), character);
            if (end > start && form.hasBoundaryBefore(UChar32(character)))
                break;
        }
        // A lone ASCII character needs no decomposing, which spares most texts the costly way.
        const bool isPlain = end == start + 1 && text[start].unicode() < 0x80;
        if (!isPlain)
            m_folded += folded(text.sliced(start, end - start), m_pattern.m_sensitivity);
        else
            m_folded += m_pattern.m_sensitivity == Qt::CaseSensitive ? text[start] : text[start].toCaseFolded();
        // Gives each new unit the start of its character: a composed "é" before an "a" becomes
        // three units with the origins 0, 0 and 1.
        m_origins.resize(m_folded.size(), start);
    }
}

std::optional<TextRange> PlainSearch::find(qsizetype from)
{
    // When the needle is beyond ASCII but the text is not, nothing was folded, and the search in
    // the empty text finds nothing.
    if (!m_folded.isEmpty() || !m_pattern.m_isNeedleAscii)
        return findFolded(from);
    const qsizetype start = m_ascii.indexOf(from);
    return start < 0 ? std::nullopt : std::optional(TextRange{start, m_pattern.m_needle.size()});
}

std::optional<TextRange> PlainSearch::findFolded(qsizetype from) const
{
    // A match has to begin and end where the origin changes, or it would take only part of a
    // character.
    const auto isBetweenCharacters
        = [&](qsizetype at) { return at == m_folded.size() || at == 0 || m_origins[at - 1] != m_origins[at]; };
    // The origins never fall, so this finds the first unit whose character starts at `from` or
    // later.
    qsizetype start = std::lower_bound(m_origins.begin(), m_origins.end(), from) - m_origins.begin();
    for (;; ++start) {
        start = m_pattern.m_matcher.indexIn(m_folded, start);
        if (start < 0)
            return {};
        const qsizetype end = start + m_pattern.m_needle.size();
        if (isBetweenCharacters(start) && isBetweenCharacters(end)) {
            // For "é" in "aé", the match covers the folded units 1 and 2. Its end is that of the
            // folded text, so the size 2 of the text stands in, and the range is {1, 1}.
            const qsizetype first = m_origins[start];
            return TextRange{first, (end < m_folded.size() ? m_origins[end] : m_text.size()) - first};
        }
    }
}

}
