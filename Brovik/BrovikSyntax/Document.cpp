/*
 * Keeps a text as a list of lines with the scan result of each, and scans as little as possible
 * again after an edit. The lines that have results form an unbroken stretch from the top, whose
 * length is `m_scannedLineCount`. Each scan starts in the end state of the line above, so results
 * have to be made from top to bottom. Reading and editing both go by that count, and an edit
 * corrects it before it scans.
 */
#include "BrovikSyntax/Document.h"

#include "Core/Fatal.h"

namespace BrovikKit::Syntax {

Document::Document(LanguagePtr language, const QStringList& lines)
    : Document(std::move(language), lines, lines.size())
{
}

Document::Document(LanguagePtr language, const QStringList& lines, qint64 count)
    : m_language(std::move(language))
{
    m_entries.reserve(lines.size());
    for (const QString& text : lines)
        m_entries.push_back({text});
    scanUpTo(count);
}

State Document::endStateBefore(qint64 index) const
{
    // `index` may be at most `m_scannedLineCount`, as the line above must already have its result.
    return index == 0 ? State::initial : m_entries[index - 1].line->endState;
}

void Document::scan(Entry& entry, State start) const
{
    entry.startState = start;
    entry.line = m_language->scanLine(entry.text, start);
}

qint64 Document::scanUpTo(qint64 count)
{
    const qint64 first = m_scannedLineCount;
    // The member itself counts, so each line finds the result above it in place. A `count` past
    // the end is cut; one already reached scans nothing.
    for (const qint64 end = std::min(count, lineCount()); m_scannedLineCount < end; ++m_scannedLineCount)
        scan(m_entries[m_scannedLineCount], endStateBefore(m_scannedLineCount));
    return m_scannedLineCount - first;
}

const Line* Document::lineAt(qint64 index) const
{
    return index >= 0 && index < m_scannedLineCount ? &*m_entries[index].line : nullptr;
}

QStringList Document::lineTexts() const
{
    QStringList texts;
    texts.reserve(lineCount());
    for (const Entry& entry : m_entries)
        texts += entry.text;
    return texts;
}

std::vector<Line> Document::scannedLines() const
{
    std::vector<Line> lines;
    lines.reserve(m_scannedLineCount);
    for (qint64 i = 0; i < m_scannedLineCount; ++i)
        lines.push_back(*m_entries[i].line);
    return lines;
}

qint64 Document::replaceLines(Range range, const QStringList& lines)
{
    return replaceLinesReturningPrevious(range, lines).scannedLineCount;
}

Document::Replacement Document::replaceLinesReturningPrevious(Range range, const QStringList& lines)
{
    const auto [lower, upper] = range;
    Platform::require(
        0 <= lower && lower <= upper && upper <= lineCount(), "Lines outside the document cannot be replaced.");
    // An edit at the end of a fully scanned text counts as within, so that appended lines are
    // scanned.
    const bool isBeyondScanned = lower > m_scannedLineCount || (lower == m_scannedLineCount && !isFullyScanned());

    Replacement result;
    for (qint64 i = lower; i < std::min(upper, m_scannedLineCount); ++i)
        result.previous.push_back(std::move(*m_entries[i].line));
    const auto removed = qint64(result.previous.size());

    std::vector<Entry> entries;
    entries.reserve(lines.size());
    for (const QString& text : lines)
        entries.push_back({text});
    // Lines below move only when the number of lines changes.
    const auto exchanged = entries.begin() + std::min<qint64>(lines.size(), upper - lower);
    const auto rest = std::move(entries.begin(), exchanged, m_entries.begin() + lower);
    m_entries.erase(rest, m_entries.begin() + upper);
    m_entries.insert(m_entries.begin() + lower + (exchanged - entries.begin()), std::move_iterator(exchanged),
        std::move_iterator(entries.end()));

    if (isBeyondScanned)
        return result;
    // With 6 of 10 lines scanned, putting one line in place of {4, 8} removes 2 results and leaves
    // 6 + 1 - 2 = 5.
    m_scannedLineCount += lines.size() - removed;
    for (qint64 i = lower; i < m_scannedLineCount; ++i) {
        Entry& entry = m_entries[i];
        const State start = endStateBefore(i);
        if (entry.line) {
            // An old line that starts as before gives the same result, and so do the scanned ones
            // below it.
            if (entry.startState == start)
                break;
            result.previous.push_back(std::move(*entry.line));
        }
        scan(entry, start);
        ++result.scannedLineCount;
    }
    return result;
}

}
