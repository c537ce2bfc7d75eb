#pragma once

#include "BrovikSyntax/Highlighting.h"

/// What the scanners of all languages need. A position may lie behind the end of a line; nothing stands there.
namespace BrovikKit::Syntax::Scan {

using Units = QStringView;

constexpr bool isDigit(char16_t unit)
{
    return unit >= u'0' && unit <= u'9';
}
constexpr bool isLetter(char16_t unit)
{
    return (unit >= u'a' && unit <= u'z') || (unit >= u'A' && unit <= u'Z');
}
constexpr bool startsWord(char16_t unit)
{
    return isLetter(unit) || unit == u'_';
}
constexpr bool continuesWord(char16_t unit)
{
    return startsWord(unit) || isDigit(unit);
}
constexpr bool isSpace(char16_t unit)
{
    return unit == u' ';
}
constexpr bool isBlank(char16_t unit)
{
    return unit == u' ' || unit == u'\t';
}

/// The unit at a position, and 0 outside the line.
inline char16_t unitAt(Units units, qsizetype position)
{
    return position >= 0 && position < units.size() ? units[position].unicode() : u'\0';
}

/// The first position from `position` on whose unit is not of this kind.
qsizetype skip(Units units, qsizetype position, auto&& isOfKind)
{
    while (position < units.size() && isOfKind(units[position].unicode()))
        ++position;
    return position;
}
inline qsizetype skipAll(Units units, qsizetype position, char16_t unit)
{
    return skip(units, position, [unit](char16_t other) { return other == unit; });
}

/// Moves `end` back over blanks, but not before `start`.
qsizetype trimmedEnd(Units units, qsizetype start, qsizetype end, auto&& isBlank)
{
    while (end > start && isBlank(units[end - 1].unicode()))
        --end;
    return end;
}
inline qsizetype trimmedEnd(Units units, qsizetype start, qsizetype end)
{
    return trimmedEnd(units, start, end, isBlank);
}

/// Where the number ends whose first digit is at `position`.
qsizetype numberEnd(Units units, qsizetype position);

/// Words to look up while a line is scanned. Only those that a scanner can come upon are kept: letters, digits and "_".
class WordTable {
public:
    explicit WordTable(const QStringList& words);
    bool contains(QStringView word) const;

private:
    std::vector<QString> m_words[u'z' - u'A' + 1]; ///< by their first letter
};

/// A line and the runs found on it so far.
struct LineScanner {
    Units units;
    std::vector<Run> runs{};

    qsizetype size() const { return units.size(); }
    char16_t unitAt(qsizetype position) const { return Scan::unitAt(units, position); }
    bool holds(QStringView text, qsizetype position) const
    {
        return position <= size() && units.sliced(position).startsWith(text);
    }
    /// Empty runs are left out. Returns where the run ends.
    qsizetype add(qsizetype start, qsizetype end, const Kind& kind)
    {
        if (start < end)
            runs.push_back({{start, end}, kind});
        return end;
    }
};

}
