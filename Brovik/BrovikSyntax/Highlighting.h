#pragma once

#include "Core/TextOrder.h"

#include <QHashFunctions>
#include <QString>
#include <memory>
#include <optional>
#include <vector>

/// What the words of a text are, found out line by line. All offsets count UTF-16 units; lines come without the
/// characters that end them.
namespace BrovikKit::Syntax {

/// From `lowerBound` up to, but without, `upperBound`.
struct Range {
    qint64 lowerBound = 0;
    qint64 upperBound = 0;

    bool operator==(const Range&) const = default;
};

/// What a stretch of text is. The languages here know these kinds; others may be made up.
struct Kind {
    QString name;

    static const Kind plain; ///< what no run covers
    static const Kind keyword, string, number, comment, type, function, punctuation, operatorSymbol;
    static const Kind heading, link, emphasis;

    friend bool operator==(const Kind& a, const Kind& b) { return Platform::canonicallyEqual(a.name, b.name); }
    friend size_t qHash(const Kind& kind, size_t seed = 0) { return Platform::canonicalHash(kind.name) ^ seed; }
};
inline const Kind Kind::plain{QStringLiteral("plain")};
inline const Kind Kind::keyword{QStringLiteral("keyword")};
inline const Kind Kind::string{QStringLiteral("string")};
inline const Kind Kind::number{QStringLiteral("number")};
inline const Kind Kind::comment{QStringLiteral("comment")};
inline const Kind Kind::type{QStringLiteral("type")};
inline const Kind Kind::function{QStringLiteral("function")};
inline const Kind Kind::punctuation{QStringLiteral("punctuation")};
inline const Kind Kind::operatorSymbol{QStringLiteral("operatorSymbol")};
inline const Kind Kind::heading{QStringLiteral("heading")};
inline const Kind Kind::link{QStringLiteral("link")};
inline const Kind Kind::emphasis{QStringLiteral("emphasis")};

/// One highlighted stretch of a line.
struct Run {
    Range range;
    Kind kind;

    bool operator==(const Run&) const = default;
};

/// What a line leaves open for the next one, such as a comment. What the number means is known only to the language
/// that made it; 0 means that nothing is open.
struct State {
    qint64 rawValue = 0;

    static const State initial;

    bool operator==(const State&) const = default;
    friend size_t qHash(State state, size_t seed = 0) { return ::qHash(state.rawValue, seed); }
};
inline constexpr State State::initial{};

/// What is known about one line.
struct Line {
    /// None is empty, none overlaps another. In the order of the text, but for the header of a block scalar in YAML,
    /// which comes last.
    std::vector<Run> runs;
    State endState;

    bool operator==(const Line&) const = default;
};

/// Knows a language well enough to colour it. Languages never change once they are made, and may be used on several
/// threads at once.
class Language {
public:
    virtual ~Language() = default;

    /// The name to show.
    virtual QString name() const = 0;
    /// What opens a comment that runs to the end of the line.
    virtual std::optional<QString> lineComment() const = 0;
    /// Whether people write sentences in it, not code.
    virtual bool isProse() const = 0;
    /// Equal text and an equal start give an equal result.
    virtual Line scanLine(QStringView text, State start) const = 0;
};
using LanguagePtr = std::shared_ptr<const Language>;

}
