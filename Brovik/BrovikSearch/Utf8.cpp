/*
 * Measures, checks and searches UTF-8 as raw bytes. The loops work through whole blocks without
 * branching on single bytes, and a plain loop then settles the rest or the exact place. A Needle
 * picks its two rarest characters once, and its search compares the whole text only where both
 * stand at the right distance.
 */
#include "BrovikSearch/Utf8.h"

#include "Core/WithAVX2.h"

#include <QStringView>
#include <algorithm>
#include <numeric>

namespace BrovikKit::Search::Utf8 {

/// Loops of this fixed length, without a way out in the middle, become a few vector instructions on any processor.
static constexpr qsizetype block = 64;

WITH_AVX2 qsizetype asciiLength(QByteArrayView bytes)
{
    constexpr qsizetype stride = 4 * block;
    // As signed values, bytes from 0x80 on are negative, so one test for "above zero" rules out
    // both them and the zero byte.
    const auto* values = reinterpret_cast<const signed char*>(bytes.data());
    qsizetype length = 0;
    for (; length + stride <= bytes.size(); length += stride) {
        signed char least = 1;
        for (qsizetype i = 0; i < stride; ++i)
            least = std::min(least, values[length + i]);
        if (least <= 0)
            break;
    }
    while (length < bytes.size() && values[length] > 0)
        ++length;
    return length;
}

bool isText(QByteArrayView bytes)
{
    // The ASCII part needs no second look, and no multi-byte character can be cut at its end.
    const QByteArrayView rest = bytes.sliced(asciiLength(bytes));
    return !rest.contains('\0') && rest.isValidUtf8();
}

WITH_AVX2 Place placeAfter(QByteArrayView bytes, Place place)
{
    const auto* values = reinterpret_cast<const uchar*>(bytes.data());
    const auto endsLine = [](uchar byte, uchar next) { return (byte == '\n') | ((byte == '\r') & (next != '\n')); };
    // Continuation bytes add nothing, other bytes one, and leads from 0xF0 on two, for a surrogate
    // pair: F0 9F 98 80 gives 2 + 0 + 0 + 0.
    const auto unitsOf = [](uchar byte) { return ((byte & 0xC0) != 0x80) + (byte >= 0xF0); };
    qsizetype at = 0;
    // Strictly less, because the last byte of a block is judged by the one behind it. The sums fit
    // a uchar: at most 64 lines and 128 units.
    for (; at + block < bytes.size(); at += block) {
        uchar lines = 0, units = 0;
        for (qsizetype i = 0; i < block; ++i) {
            lines += endsLine(values[at + i], values[at + i + 1]);
            units += unitsOf(values[at + i]);
        }
        place = {place.line + lines, place.unit + units};
    }
    for (; at < bytes.size(); ++at) {
        // A CR as the very last byte counts as a line end. If its LF came with the next call, the
        // line would count twice.
        place.line += endsLine(values[at], at + 1 < bytes.size() ? values[at + 1] : 0);
        place.unit += unitsOf(values[at]);
    }
    return place;
}

qsizetype rarity(char16_t character)
{
    constexpr QStringView frequent = u" etainrosldcpmufhg_.,()/*-=;:\"0v1b2ykwx";
    const qsizetype place = frequent.indexOf(QChar(character));
    // What is not in the list, such as capital letters, counts as rarest of all.
    return place < 0 ? frequent.size() : place;
}

Needle::Needle(const QByteArray& ascii, Qt::CaseSensitivity sensitivity)
    : m_text(sensitivity == Qt::CaseSensitive ? ascii : ascii.toLower())
    , m_ignoresCase(sensitivity == Qt::CaseInsensitive)
{
    std::vector<qsizetype> places(m_text.size());
    std::iota(places.begin(), places.end(), 0);
    // In "needle" the ranks are 5, 1, 1, 10, 9, 1, so "d" at 3 and "l" at 4 are chosen.
    std::ranges::stable_sort(places, std::greater(), [&](qsizetype place) { return rarity(m_text.at(place)); });
    m_rarest = places.front();
    // With a single character both places are 0, and the pair tests it twice.
    m_nextRarest = places[places.size() > 1];
}

bool Needle::standsAt(const char* bytes) const
{
    return std::equal(m_text.begin(), m_text.end(), bytes, [&](char own, char byte) {
        return own == (m_ignoresCase && byte >= 'A' && byte <= 'Z' ? byte + ('a' - 'A') : byte);
    });
}

namespace {

/// Two characters that stand a fixed way apart.
struct Pair {
    char first, second;
    qsizetype firstPlace, secondPlace;
    char caseBit; // set in all that is compared; it makes a few more characters alike than it should

    bool isAt(const char* bytes) const
    {
        return (char(bytes[firstPlace] | caseBit) == first) & (char(bytes[secondPlace] | caseBit) == second);
    }
};

/// The first place from `at` on and before `end` with the pair; `end` when there is none.
WITH_AVX2 const char* find(Pair pair, const char* at, const char* end)
{
    for (; end - at >= block; at += block) {
        uchar nearest = block;
        // A hit turns the mask into 0 and leaves `i`; a miss turns it into 255. The minimum is
        // thus the first hit, or still 64.
        for (uchar i = 0; i < block; ++i)
            nearest = std::min<uchar>(nearest, i | (uchar(pair.isAt(at + i)) - 1));
        if (nearest < block)
            return at + nearest;
    }
    while (at < end && !pair.isAt(at))
        ++at;
    return at;
}

}

qsizetype Needle::placeIn(QByteArrayView bytes) const
{
    if (bytes.size() < m_text.size())
        return bytes.size();
    const char caseBit = m_ignoresCase ? 'a' - 'A' : 0;
    const Pair pair{
        char(m_text[m_rarest] | caseBit), char(m_text[m_nextRarest] | caseBit), m_rarest, m_nextRarest, caseBit};
    // One behind the last possible start, which keeps reads inside the bytes: 10 bytes and a
    // needle of 3 leave the starts 0 to 7.
    const char* const end = bytes.end() - m_text.size() + 1;
    for (const char* at = bytes.begin(); (at = find(pair, at, end)) < end; ++at) {
        if (standsAt(at))
            return at - bytes.begin();
    }
    return bytes.size();
}

}
