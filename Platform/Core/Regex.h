#pragma once

#include "Core/Characters.h"

#include <memory>
#include <stdexcept>

namespace Platform {

/// A pattern that cannot be understood; `what()` says why, without a full stop.
class RegexError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// A regular expression in ICU's syntax. Copies are cheap. Usable from any thread.
class Regex {
public:
    struct Options {
        bool ignoresCase = false;
        bool anchorsMatchLines = false; ///< "^" and "$" also match at the ends of lines
    };

    /// Throws `RegexError`.
    explicit Regex(const QString& pattern)
        : Regex(pattern, Options{})
    {
    }
    Regex(const QString& pattern, Options options);

    /// The text with each match replaced by the expanded template (see `RegexSearch::expanded`). None when the search
    /// had to be stopped.
    std::optional<QString> replaceAll(const QString& text, const QString& replacement) const;

    /// A pattern that matches just this text.
    static QString escaped(const QString& text);

private:
    friend class RegexSearch;
    struct Pattern;
    std::shared_ptr<const Pattern> m_pattern;
};

/// Looks for a pattern in one text, which has to outlive the search.
///
///     RegexSearch search(year, text);
///     for (bool found = search.find(0); found; found = search.findNext())
///         mark(search.range());
///
/// Some patterns would take for ever, or all memory, on some texts. Such a search gives up, and `isStopped` tells: a
/// false answer then does not mean that there is no match.
class RegexSearch {
public:
    RegexSearch(const Regex& regex, QStringView text);
    ~RegexSearch();

    /// The first match that starts at `from` or later. What stands before counts for look-behind and anchors.
    bool find(qsizetype from);
    /// The first match behind the last one; after an empty match, one character further.
    bool findNext();
    /// Whether the pattern matches just the range. The text around it counts for look-around and anchors.
    bool matches(TextRange range);
    bool isStopped() const;

    /// The last match, and its groups counted from 1; none for a group that took no part or does not exist.
    TextRange range() const;
    std::optional<TextRange> group(int number) const;
    int groupCount() const;

    /// `$1` in the template stands for the text of group 1, `$0` for the whole match; a backslash takes the character
    /// behind it as it is. A group without text gives nothing, and a lone `$` stays.
    QString expanded(const QString& replacement) const;

private:
    struct Matcher;
    std::unique_ptr<Matcher> m_matcher;
};

}
