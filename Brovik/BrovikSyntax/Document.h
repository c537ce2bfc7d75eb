#pragma once

#include "BrovikSyntax/Highlighting.h"

#include <QStringList>

namespace BrovikKit::Syntax {

/// The highlighting of a whole text, kept up to date across edits. Lines are scanned from the top, as far as somebody
/// asks for; after an edit only those whose highlighting can have changed are scanned again.
///
///     Document document(language, lines, lastVisibleLine + 1);
///     document.replaceLines({3, 4}, {"/* now a comment"});
///     if (const Line* line = document.lineAt(4)) …
class Document {
public:
    /// Scans all lines.
    Document(LanguagePtr language, const QStringList& lines);
    /// Scans the first `count` lines.
    Document(LanguagePtr language, const QStringList& lines, qint64 count);

    /// Has at least the first `count` lines scanned; returns how many had to be.
    qint64 scanUpTo(qint64 count);

    const LanguagePtr& language() const { return m_language; }
    qint64 lineCount() const { return qint64(m_entries.size()); }
    bool isFullyScanned() const { return m_scannedLineCount == lineCount(); }
    /// None where there is no line, or where it has not been scanned. Valid until the next change.
    const Line* lineAt(qint64 index) const;
    QStringList lineTexts() const;
    /// The results of all lines scanned so far.
    std::vector<Line> scannedLines() const;

    /// Puts other lines in place of those in `range`, which has to lie within the text. Returns how many lines were
    /// scanned, counted from the range's first: the new ones, and those below that now start in another state. Lines
    /// that were never scanned stay so.
    qint64 replaceLines(Range range, const QStringList& lines);

    struct Replacement {
        qint64 scannedLineCount = 0;
        /// What was known of the replaced lines, then of the lines below that were scanned again.
        std::vector<Line> previous;
    };
    Replacement replaceLinesReturningPrevious(Range range, const QStringList& lines);

private:
    struct Entry {
        QString text;
        State startState{};
        std::optional<Line> line{}; ///< present for the first `m_scannedLineCount` lines
    };

    State endStateBefore(qint64 index) const;
    void scan(Entry& entry, State start) const;

    LanguagePtr m_language;
    std::vector<Entry> m_entries;
    qint64 m_scannedLineCount = 0;
};

}
