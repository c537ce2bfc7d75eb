#pragma once

#include "BrovikEditorConfiguration/Vim/Motions.h"
#include "Core/NamedCases.h"

/// Modal editing, with the keys of Vim. The engine keeps nothing: a key, a state and a text give the next state and the
/// next text. An editor hands in each key and does what comes back:
///
///     Vim::Step step = Vim::step(key, state, {text, caret});
///     state = step.state;
///     replaceText(step.buffer);
///     if (step.outcome == Vim::Outcome::passThrough)
///         insert(key);
///     if (step.request)
///         perform(*step.request);
///
/// A key is one character as people see it; the constants below stand for those without a sign.
namespace BrovikKit::EditorKeys::Vim {

inline const QString escapeKey = QStringLiteral("\u001B");
inline const QString redoKey = QStringLiteral("\u0012"); ///< control and R

enum class Mode { normal, insert, search };
constexpr auto caseNames(Mode)
{
    return std::array{"normal", "insert", "search"};
}

enum class Outcome {
    pending, ///< taken; the command goes on
    performed, ///< a command ended, even when there was nothing to do
    passThrough, ///< the editor is to insert the key
    rejected ///< the key means nothing here, and what was begun is dropped
};

/// Text that was deleted or copied.
struct Register {
    QString text;
    bool isLinewise = false; ///< whole lines, without the last line feed
    bool operator==(const Register&) const = default;
};

struct Buffer {
    QString text;
    qsizetype caret = 0;

    /// With the caret where it may rest in normal mode.
    Buffer clamped() const { return {text, clampCaret(text, caret)}; }
    bool operator==(const Buffer&) const = default;
};

struct State {
    Mode mode = Mode::normal;
    std::optional<Register> register_;
    std::optional<qint64> count; ///< being typed
    std::optional<qint64> operatorCount; ///< typed before the operator
    std::optional<QString> operatorKey; ///< "d", "c" or "y", waiting for its motion
    bool pendingG = false; ///< a "g" waits for the second one
    std::optional<qsizetype> desiredColumn; ///< kept while the caret goes up and down
    QString prompt; ///< the search that is being typed
    bool promptForward = true;
    bool lastSearchForward = true;

    bool operator==(const State&) const = default;
};

/// What only the editor can do.
struct Undo {
    qint64 count;
    bool operator==(const Undo&) const = default;
};
struct Redo {
    qint64 count;
    bool operator==(const Redo&) const = default;
};
struct Search {
    std::optional<QString> pattern; ///< none: the last one again
    bool forward;
    qint64 count; ///< the first match, the second …
    bool operator==(const Search&) const = default;
};
/// Searches for the word at the caret.
struct SearchWord {
    bool forward;
    qint64 count;
    bool operator==(const SearchWord&) const = default;
};
using Request = std::variant<Undo, Redo, Search, SearchWord>;

struct Step {
    State state;
    Buffer buffer;
    Outcome outcome;
    std::optional<Request> request;
    bool operator==(const Step&) const = default;
};

Step step(const QString& key, const State& state, const Buffer& buffer);

/// The result of several keys. What they type in insert mode is missing from the text: that is the editor's part.
struct Run {
    State state;
    Buffer buffer;
    std::vector<Outcome> outcomes; ///< one for each key
    std::vector<Request> requests;
    bool operator==(const Run&) const = default;
};
Run run(const QString& keys, const Buffer& buffer, const State& state = {});

}
