#pragma once

#include "BrovikEditorConfiguration/Vim/Lines.h"

#include <optional>
#include <variant>

/// Where motions lead, and which text they span. Pure functions of a text and a caret.
namespace BrovikKit::EditorKeys::Vim {

enum class Motion { left, right, lineStart, lineEnd, down, up, wordForward, wordBack, wordEnd, firstLine, lastLine };

std::optional<Motion> motionForKey(const QString& key);

/// Words are runs of characters of one class. Marks count as the character that they stand on.
enum class CharacterClass { blank, word, other };
CharacterClass characterClass(QStringView text, qsizetype offset);

struct Target {
    qsizetype caret;
    std::optional<qsizetype> column; ///< that a motion up or down aims at, to be kept for the next one
};
/// Where the caret goes in normal mode; none when it cannot move that way. `column` comes from the motion before.
std::optional<Target> target(Motion motion, std::optional<qint64> count, QStringView text, qsizetype caret,
    std::optional<qsizetype> column = {});

/// Whole lines, both included.
struct LineSpan {
    qsizetype first, last;
    bool operator==(const LineSpan&) const = default;
};
using Span = std::variant<Platform::TextRange, LineSpan>;

/// What an operator with a motion acts on; without a motion, whole lines. None when there is nothing.
std::optional<Span> operatorSpan(const QString& operatorKey, std::optional<Motion> motion, std::optional<qint64> count,
    QStringView text, qsizetype caret, std::optional<qsizetype> column = {});

}
