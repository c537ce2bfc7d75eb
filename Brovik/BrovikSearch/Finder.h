#pragma once

#include "BrovikSearch/Clue.h"
#include "Core/Regex.h"

#include <functional>

namespace BrovikKit::Search {

using Platform::TextRange;

class PlainPattern;

struct Match {
    TextRange range;
    std::vector<std::optional<TextRange>> groups; ///< the whole match first; none for a group that took no part
    bool operator==(const Match&) const = default;
};

/// A match with its line, for lists. Lines count from 0 and end at LF, CR or both.
struct Hit {
    TextRange range;
    qint64 line = 0;
    QString lineText; ///< without its break; the hits of one line share it
    TextRange rangeInLine; ///< cut at the end of the line
    bool operator==(const Hit&) const = default;
};

/// What was found in a text, from its start on.
template <typename T> struct Found {
    QList<T> list;
    bool isStopped = false; ///< the pattern took too long or too much memory, and the rest was not searched
    bool operator==(const Found&) const = default;
};

struct Edit {
    TextRange range; ///< in the text before all edits
    QString replacement;
    bool operator==(const Edit&) const = default;
};

/// The text with all edits applied; they are in order and do not overlap.
QString applyingEdits(const std::vector<Edit>& edits, const QString& text);

struct Replaced {
    QString text;
    qint64 count = 0;
    bool operator==(const Replaced&) const = default;

    /// "Replaced 3 matches", "Nothing replaced".
    QString summary() const { return summary(count); }
    static QString summary(qint64 count);
};

struct Document {
    QString name, text;
    bool operator==(const Document&) const = default;
};

struct Change {
    QString name, original, replaced;
    qint64 count = 0;
    bool operator==(const Change&) const = default;
};

struct FileHits {
    QString name;
    QList<Hit> hits;
    bool isStopped = false; ///< as in `Found`
    bool operator==(const FileHits&) const = default;
};

struct Results {
    QList<FileHits> files; ///< those with hits, and those whose search was stopped
    bool isComplete = true; ///< not cancelled before the last document
    bool operator==(const Results&) const = default;

    qint64 matchCount() const;
};

/// Finds a query in texts. Made once, it serves any number of texts, also at the same time. An empty pattern finds
/// nothing. A match never splits a character as people see it.
///
/// In a replacement, `$1` stands for group 1 of a regular expression; for the other modes it is plain text.
class Finder {
public:
    /// Throws `Problem`.
    explicit Finder(const Query& query);

    const Query& query() const { return m_query; }
    /// For those who search bytes: see `Excerpt`.
    const std::optional<Clue>& clue() const { return m_clue; }

    Found<Match> matches(const QString& text) const;
    Found<Hit> hits(const QString& text) const;
    /// The first match at `position` or later.
    std::optional<Match> firstMatch(const QString& text, qsizetype position = 0) const;
    /// The match behind or before a selection. Both go round at the end of the text.
    std::optional<Match> next(const QString& text, TextRange selection) const;
    std::optional<Match> previous(const QString& text, TextRange selection) const;

    /// One edit for each match. Throws `Problem`, also when the search had to be stopped.
    std::vector<Edit> edits(const QString& text, const QString& replacement) const;
    Replaced replaceAll(const QString& text, const QString& replacement) const;
    /// What takes the place of a match that is known. Throws `Problem`.
    QString replacementForRange(const QString& text, TextRange range, const QString& replacement) const;
    /// The same from nothing but the line of a hit; none when the line does not tell.
    std::optional<QString> replacementForHit(const Hit& hit, const QString& replacement) const;

    /// `isCancelled` is asked before each document.
    Results results(const std::vector<Document>& documents, const std::function<bool()>& isCancelled) const;
    std::vector<Change> changes(const std::vector<Document>& documents, const QString& replacement) const;

    /// The first group that a replacement names, as written behind its dollar sign: "name", "{name}".
    static std::optional<QString> namedGroup(const QString& replacement);

private:
    class Scan;
    bool expandsTemplates() const { return m_expression && m_query.mode == Query::Mode::regularExpression; }
    void checkReplacement(const QString& replacement) const;
    bool searchesFromSelection() const;

    Query m_query;
    std::optional<Clue> m_clue;
    std::optional<Platform::Regex> m_expression;
    std::shared_ptr<const PlainPattern> m_plain;
};

}
