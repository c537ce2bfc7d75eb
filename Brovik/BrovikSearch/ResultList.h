#pragma once

#include "BrovikSearch/Finder.h"

namespace BrovikKit::Search {

/// The matches of one text condensed into lines to show, however long the text and its lines are.
struct ResultList {
    struct Row {
        qint64 line = 0; ///< from 0
        QString text; ///< the line, or a part of it with "…" where it was cut
        std::vector<TextRange> ranges; ///< of the matches, in `text`; an empty one marks an empty match
        qint64 matchCount = 0; ///< that start on this line
        TextRange first; ///< the first match, in the whole text
        bool operator==(const Row&) const = default;

        qint64 lineNumber() const { return line + 1; }
        /// "Line 3, 2 matches: the text".
        QString label() const;
    };

    static constexpr int defaultLineLimit = 200;
    static constexpr int defaultWidth = 240; ///< UTF-16 units of a row's text

    std::vector<Row> rows;
    qint64 matchCount = 0; ///< of the whole text
    qint64 lineCount = 0; ///< with matches, shown or not
    bool operator==(const ResultList&) const = default;

    static ResultList build(
        const QString& text, const Finder& finder, int lineLimit = defaultLineLimit, int width = defaultWidth);
    /// For ranges found elsewhere, in order.
    static ResultList fromRanges(const std::vector<TextRange>& ranges, const QString& text,
        int lineLimit = defaultLineLimit, int width = defaultWidth);

    qint64 notShownLineCount() const { return lineCount - std::ssize(rows); }
    qint64 notShownMatchCount() const;
    QString summary() const;
};

/// Without spaces and tabs at both ends.
QString trimmedBlanks(const QString& text);

}
