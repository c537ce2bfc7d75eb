/*
 * Moves folds through an edit, opens those it disturbs, and reports what came into view and
 * whether a fold is still closed.
 */
#include "BrovikEditorModel/Fold.h"

namespace BrovikKit::Text {

namespace {

bool beginsWithin(const Edit& edit, const Fold& fold)
{
    // An insertion at 10 counts as within {10, 5} if the fold's line starts at 4; it merely pushes
    // the fold if the line starts at 10 too.
    const bool liesBehind = fold.lineStart >= edit.oldEnd() && fold.hidden.start >= edit.oldEnd();
    return !liesBehind && fold.hidden.start <= edit.location && edit.location < fold.hidden.end();
}

}

Fold::Fold(qsizetype lineStart, TextRange hidden, bool isFolded, const QString& chipText,
    const std::optional<QString>& chipAccessibilityLabel, const QString& chevronAccessibilityLabel)
    : lineStart(lineStart)
    , hidden(hidden)
    , isFolded(isFolded)
    , chipText(chipText)
    , chipAccessibilityLabel(chipAccessibilityLabel.value_or(chipText))
    , chevronAccessibilityLabel(chevronAccessibilityLabel)
{
}

Fold::Moved Fold::move(std::vector<Fold>& folds, const Edit& edit)
{
    Moved moved;
    for (Fold& fold : folds) {
        // Asked before the fold moves, since the edit's `oldEnd` and the fold must both speak of
        // the old text.
        const bool isTouched = beginsWithin(edit, fold);
        if (isTouched && edit.oldEnd() >= fold.hidden.end())
            moved.crossedEnd.push_back(&fold - folds.data());
        fold.lineStart = edit.adjustedLocation(fold.lineStart);
        fold.hidden = edit.adjusted(fold.hidden);
        if (isTouched && fold.isFolded) {
            moved.opened.push_back(fold.hidden);
            moved.revealed = edit.editedRange();
        }
        if (isTouched || fold.hidden.length == 0)
            fold.isFolded = false;
        moved.anyFolded |= fold.isFolded;
    }
    return moved;
}

}
