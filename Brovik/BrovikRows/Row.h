#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "BrovikEditorModel/RowsPosition.h"
#include "Core/Characters.h"

namespace BrovikKit::Rows {

/// Of rows, or of the UTF-16 units in one.
using Range = Platform::TextRange;

struct Run {
    Range range; ///< one that does not lie wholly within its row is left out
    Color color;
    bool underline = false;
};

struct Row {
    QString text; ///< without a line break
    std::optional<QString> gutter{};
    std::vector<Run> runs{}; ///< where they overlap the later one wins
};

/// Where a view gets its rows from.
class Source {
public:
    virtual ~Source() = default;

    virtual qsizetype rowCount() const = 0;
    /// `range` lies within the rows. Where the answer is shorter, the rest is asked for again later.
    virtual std::vector<Row> rows(Range range) = 0;
};

struct Selection {
    Position lower, upper;

    static Selection between(Position a, Position b) { return {std::min(a, b), std::max(a, b)}; }
    bool isEmpty() const { return lower == upper; }
    /// What it holds of one of its rows, which is `length` long.
    Range columnsIn(qsizetype row, qsizetype length) const
    {
        const qsizetype start = row == lower.row ? lower.column : 0;
        return Range{start, (row == upper.row ? upper.column : length) - start}.clamped(length);
    }
    bool operator==(const Selection&) const = default;
};

/// What an input method is composing. It shows within a row, but is no part of the host's text.
struct Composition {
    qsizetype row = 0;
    qsizetype column = 0;
    QString text;
    Range selected; ///< within `text`

    qsizetype length() const { return text.size(); }
    bool operator==(const Composition&) const = default;
};

}
