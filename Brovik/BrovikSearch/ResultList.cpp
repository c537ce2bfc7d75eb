/*
 * Condenses the matches of a text into one row per line, up to a limit of lines, and words the
 * result for display. One pass over the ranges finds the line of each, opens a row when the line
 * changes and moves the range into the row's shortened text. The ranges have to come in order, as
 * a line is compared with the one before it only.
 */
#include "BrovikSearch/ResultList.h"

#include "BrovikSearch/Lines.h"

namespace BrovikKit::Search {

/// The part of a long line that is shown: from a little before the match on, without half characters at its ends.
static TextRange windowFor(const QString& text, const Lines::Line& line, qsizetype matchStart, qsizetype width)
{
    if (line.length() <= width)
        return {line.start, line.length()};
    const auto splitsPair = [&](qsizetype at) {
        return at > line.start && at < line.end && text[at].isLowSurrogate() && text[at - 1].isHighSurrogate();
    };
    // A quarter of the width goes before the match: with a width of 240, a match at 1000 of a long
    // line gives a window from 940 to 1180. The start is settled first and the end counted from
    // it, so the window never gets wider than asked.
    qsizetype start = std::max(line.start, std::min(matchStart, line.end) - width / 4);
    start -= splitsPair(start);
    qsizetype end = std::min(line.end, start + width);
    end -= splitsPair(end);
    return {start, end - start};
}

ResultList ResultList::build(const QString& text, const Finder& finder, int lineLimit, int width)
{
    std::vector<TextRange> ranges;
    for (const Match& match : finder.matches(text).list)
        ranges.push_back(match.range);
    return fromRanges(ranges, text, lineLimit, width);
}

ResultList ResultList::fromRanges(const std::vector<TextRange>& ranges, const QString& text, int lineLimit, int width)
{
    static const QString cut = QStringLiteral("…");
    ResultList list{.matchCount = std::ssize(ranges)};
    Lines lines(text);
    qsizetype current = -1;
    TextRange window;
    for (const TextRange& range : ranges) {
        const Lines::Line& line = lines.lineAt(range.start);
        if (line.index != current) {
            current = line.index;
            ++list.lineCount;
            // Past the limit lines are still counted, but get no row.
            if (std::ssize(list.rows) < lineLimit) {
                window = windowFor(text, line, range.start, std::max(1, width));
                const QString shown = (window.start > line.start ? cut : QString())
                    + text.sliced(window.start, window.length) + (window.end() < line.end ? cut : QString());
                list.rows.push_back({.line = line.index, .text = shown, .first = range});
            }
        }
        // The last row belongs to an earlier line here, so the match counts in the totals alone.
        if (list.rows.empty() || list.rows.back().line != current)
            continue;
        Row& row = list.rows.back();
        ++row.matchCount;
        // Turns a place in the text into one in the row, where a leading "…" takes one unit. With
        // a window from 940, the match at 1000 lands at 61.
        const qsizetype shift = (window.start > line.start ? cut.size() : 0) - window.start;
        const qsizetype start = std::max(std::min(range.start, line.end), window.start);
        const qsizetype end = std::min({range.end(), line.end, window.end()});
        // A match that begins at the line's end has nothing to show in the row, so it is marked
        // like an empty one.
        const bool isEmpty = range.length == 0 || range.start >= line.end;
        if (end > start || (isEmpty && range.start >= window.start && start <= window.end()))
            row.ranges.push_back({start + shift, std::max<qsizetype>(0, end - start)});
    }
    return list;
}

qint64 ResultList::notShownMatchCount() const
{
    qint64 count = matchCount;
    // A row also counts matches that its window cuts off, so these do not turn up here.
    for (const Row& row : rows)
        count -= row.matchCount;
    return count;
}

QString ResultList::summary() const
{
    if (matchCount == 0)
        return QStringLiteral("No matches");
    const QString found
        = counted(matchCount, "match", "matches") + QStringLiteral(" on ") + counted(lineCount, "line", "lines");
    const qint64 hidden = notShownLineCount();
    if (hidden == 0)
        return found;
    const QString shown = rows.size() == 1 ? QStringLiteral("line") : counted(std::ssize(rows), "", "lines");
    return found + QStringLiteral(". Showing the first ") + shown + QStringLiteral("; ")
        + counted(hidden, "more line is not shown", "more lines are not shown") + u'.';
}

QString ResultList::Row::label() const
{
    return QStringLiteral("Line %1, %2: ").arg(lineNumber()).arg(counted(matchCount, "match", "matches"))
        + trimmedBlanks(text);
}

QString trimmedBlanks(const QString& text)
{
    // A tab is a control character to Unicode, not a space separator, and needs its own test.
    const auto isBlank = [](QChar unit) { return unit == u'\t' || unit.category() == QChar::Separator_Space; };
    qsizetype start = 0, end = text.size();
    while (start < end && isBlank(text[start]))
        ++start;
    while (end > start && isBlank(text[end - 1]))
        --end;
    return text.sliced(start, end - start);
}

}
