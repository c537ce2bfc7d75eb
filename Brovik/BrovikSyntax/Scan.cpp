/*
 * Finds where a number ends, and looks words up in lists sorted by first letter, so that a lookup
 * compares only words with the same first letter.
 */
#include "BrovikSyntax/Scan.h"

#include <QStringList>

namespace BrovikKit::Syntax::Scan {

static bool continuesNumber(char16_t unit)
{
    return isDigit(unit) || unit == u'_';
}

static bool continuesHexNumber(char16_t unit)
{
    return continuesNumber(unit) || (unit >= u'a' && unit <= u'f') || (unit >= u'A' && unit <= u'F');
}

qsizetype numberEnd(Units units, qsizetype position)
{
    if (units[position] == u'0') {
        const char16_t prefix = unitAt(units, position + 1) | 0x20; // in lower case
        if (prefix == u'b' || prefix == u'o')
            return skip(units, position + 2, continuesNumber);
        if (prefix == u'x')
            return skip(units, position + 2, continuesHexNumber);
    }
    qsizetype end = skip(units, position, continuesNumber);
    // A point counts only with a digit behind it, so in "1..<5" the number is just "1".
    if (unitAt(units, end) == u'.' && isDigit(unitAt(units, end + 1)))
        end = skip(units, end + 1, continuesNumber);
    if ((unitAt(units, end) | 0x20) == u'e') {
        const char16_t sign = unitAt(units, end + 1);
        // In "1e-5" the exponent begins at 1 and its digits at 3. Without a digit there, as in
        // "2em", the "e" is left out.
        const qsizetype digits = end + (sign == u'+' || sign == u'-' ? 2 : 1);
        if (isDigit(unitAt(units, digits)))
            end = skip(units, digits, continuesNumber);
    }
    return end;
}

WordTable::WordTable(const QStringList& words)
{
    for (const QString& word : words) {
        // An empty word gives 0 here and is left out. "A" has index 0, "_" 30 and "z" 57, the last
        // place.
        if (startsWord(unitAt(word, 0)))
            m_words[word[0].unicode() - u'A'].push_back(word);
    }
}

bool WordTable::contains(QStringView word) const
{
    // The index is not checked: the word must not be empty, and must begin with a letter or "_".
    const auto& words = m_words[word[0].unicode() - u'A'];
    return std::find(words.begin(), words.end(), word) != words.end();
}

}
