#pragma once

#include <QHashFunctions>
#include <QString>
#include <exception>

/// Searching and replacing in texts. Positions and lengths count UTF-16 units. Everything here is a value and can be
/// used from any thread.
namespace BrovikKit::Search {

/// What to look for, as typed, and how it is meant.
struct Query {
    enum class Mode {
        literal,
        regularExpression,
        wildcard, ///< "*" is any run of characters in a line, "?" any one; a backslash takes either as it is
    };

    QString pattern;
    Mode mode = Mode::literal;
    bool isCaseSensitive = false;
    bool matchesAtWordStart = false; ///< a match may not begin inside a word
    bool matchesAtWordEnd = false; ///< nor end there

    bool matchesWholeWord() const { return matchesAtWordStart && matchesAtWordEnd; }
    void setMatchesWholeWord(bool whole) { matchesAtWordStart = matchesAtWordEnd = whole; }

    bool operator==(const Query&) const = default;
};

std::size_t qHash(const Query& query, std::size_t seed = 0);

/// A name for settings and command lines: "literal", "regularExpression", "wildcard".
QString rawValue(Query::Mode mode);

/// Why a query or a replacement cannot be used.
class Problem : public std::exception {
public:
    enum class Kind {
        invalidPattern, ///< the detail says why
        namedGroupInTemplate, ///< the detail is the group, as written behind the dollar sign
        takesTooLong, ///< the search in a text was given up
    };

    explicit Problem(Kind kind, const QString& detail = {})
        : m_kind(kind)
        , m_detail(detail)
    {
    }

    Kind kind() const { return m_kind; }
    const QString& detail() const { return m_detail; }
    /// The sentence to show.
    QString message() const;
    const char* what() const noexcept override;

    bool operator==(const Problem& other) const { return m_kind == other.m_kind && m_detail == other.m_detail; }

private:
    Kind m_kind;
    QString m_detail;
};

/// "1 match", "0 matches", "12 matches".
QString counted(qint64 count, const char* singular, const char* plural);

}
