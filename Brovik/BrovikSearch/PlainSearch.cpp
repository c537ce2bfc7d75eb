#include "BrovikSearch/PlainSearch.h"

#include <limits>
#include <unicode/normalizer2.h>
#include <unicode/utf16.h>

namespace BrovikKit::Search {

using Platform::TextRange;

static constexpr qsizetype nowhere = std::numeric_limits<qsizetype>::max();

static bool isAscii(QStringView text)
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
    , m_matcher(folded(text, sensitivity), Qt::CaseSensitive)
    , m_isAscii(isAscii(m_matcher.pattern()))
{
    constexpr QStringView frequent = u" etainrosldcpmufhg_.,()/*-=;:\"0v1b2ykwx"; // in prose and in source code
    const auto rarity = [&](QChar unit) {
        const qsizetype place = frequent.indexOf(unit);
        return place < 0 ? frequent.size() : place;
    };
    const QString needle = m_matcher.pattern();
    for (qsizetype i = 1; i < needle.size(); ++i) {
        if (rarity(needle[i]) > rarity(needle[m_rarest]))
            m_rarest = i;
    }
}

PlainSearch::PlainSearch(const PlainPattern& pattern, QStringView text)
    : m_pattern(pattern)
    , m_text(text)
{
    const QString needle = pattern.m_matcher.pattern();
    if (needle.isEmpty())
        return;
    if (pattern.m_isAscii) {
        const QChar rarest = needle[pattern.m_rarest];
        const bool hasOtherCase = pattern.m_sensitivity == Qt::CaseInsensitive && rarest.toUpper() != rarest;
        m_places = {Places{rarest, -1}, Places{rarest.toUpper(), hasOtherCase ? -1 : nowhere}};
        return;
    }
    if (isAscii(text))
        return;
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
        const bool isPlain = end == start + 1 && text[start].unicode() < 0x80;
        if (!isPlain)
            m_folded += folded(text.sliced(start, end - start), pattern.m_sensitivity);
        else
            m_folded += pattern.m_sensitivity == Qt::CaseSensitive ? text[start] : text[start].toCaseFolded();
        m_origins.resize(m_folded.size(), start);
    }
}

std::optional<TextRange> PlainSearch::find(qsizetype from)
{
    if (m_pattern.m_matcher.pattern().isEmpty())
        return {};
    return m_pattern.m_isAscii ? findAscii(from) : findFolded(from);
}

std::optional<TextRange> PlainSearch::findAscii(qsizetype from)
{
    const QString needle = m_pattern.m_matcher.pattern();
    for (;; ++from) {
        const qsizetype earliest = from + m_pattern.m_rarest;
        for (Places& places : m_places) {
            if (places.next < earliest) {
                const qsizetype place = m_text.indexOf(places.character, earliest);
                places.next = place < 0 ? nowhere : place;
            }
        }
        from = std::min(m_places[0].next, m_places[1].next) - m_pattern.m_rarest;
        if (from > m_text.size() - needle.size())
            return {};
        if (m_text.sliced(from, needle.size()).compare(needle, m_pattern.m_sensitivity) == 0)
            return TextRange{from, needle.size()};
    }
}

std::optional<TextRange> PlainSearch::findFolded(qsizetype from) const
{
    const auto isBetweenCharacters
        = [&](qsizetype at) { return at == m_folded.size() || at == 0 || m_origins[at - 1] != m_origins[at]; };
    qsizetype start = std::lower_bound(m_origins.begin(), m_origins.end(), from) - m_origins.begin();
    for (;; ++start) {
        start = m_pattern.m_matcher.indexIn(m_folded, start);
        if (start < 0)
            return {};
        const qsizetype end = start + m_pattern.m_matcher.pattern().size();
        if (isBetweenCharacters(start) && isBetweenCharacters(end)) {
            const qsizetype first = m_origins[start];
            return TextRange{first, (end < m_folded.size() ? m_origins[end] : m_text.size()) - first};
        }
    }
}

}
