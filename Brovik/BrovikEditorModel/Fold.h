#pragma once

#include "BrovikEditorModel/Edit.h"

#include <span>

namespace BrovikKit::Text {

/// Characters that can be hidden behind a chip on the line above them.
struct Fold {
    /// Without a label of its own, the chip is read as it is written.
    Fold(qsizetype lineStart, TextRange hidden, bool isFolded, const QString& chipText = {},
        const std::optional<QString>& chipAccessibilityLabel = {}, const QString& chevronAccessibilityLabel = {});

    qsizetype lineStart; ///< of the line that stays, and carries chevron and chip
    TextRange hidden;
    bool isFolded;
    QString chipText;
    QString chipAccessibilityLabel;
    QString chevronAccessibilityLabel;

    bool operator==(const Fold&) const = default;

    struct Moved {
        std::vector<TextRange> opened; ///< what the folds that the edit has opened would hide now
        std::optional<TextRange> revealed; ///< the edited range, if it has opened any
        bool anyFolded = false;
        std::vector<qsizetype>
            crossedEnd; ///< the indexes of the folds in which the edit began and whose end it reached

        bool operator==(const Moved&) const = default;
    };
    /// Carries folds across an edit. One that begins in hidden text opens the folds around it; a fold that has nothing
    /// left to hide is open too.
    static Moved move(std::vector<Fold>& folds, const Edit& edit);

    struct Words {
        QString chipText;
        QString chipAccessibilityLabel;
        QString chevronAccessibilityLabel;

        bool operator==(const Words&) const = default;
    };

    /// A host's line index. With it and a `Wording`, the words of a fold stay right while lines come and go.
    class LineSource {
    public:
        virtual ~LineSource() = default;
        /// Calls `use` with the places at which lines begin, as in `LineNumbers::starts`.
        virtual void withLineStarts(const std::function<void(std::span<const qsizetype>)>& use) const = 0;
    };

    class Wording {
    public:
        virtual ~Wording() = default;
        /// Lines count from 0: the one that stays, and the last one that is hidden.
        virtual Words words(qsizetype firstLine, qsizetype lastLine, bool isFolded) const = 0;
    };
};

}
