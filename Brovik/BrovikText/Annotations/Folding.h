#pragma once

#include "BrovikEditorModel/Fold.h"
#include "BrovikText/Annotations/Members.h"

/// How a host folds the text of a view. Folds follow the edits of the text, and one that begins in folded text opens
/// it. To keep the selection out of folded text, give the view a `Text::ViewSelectionObserver`.
namespace BrovikKit::Native::TextView {

/// Valid until they are set anew.
const std::vector<Text::Fold>& folds(const Platform::TextView& view);
/// Many folds are quickest in the order of their lines. The handler hears of each request that has changed one.
void setFolds(Platform::TextView& view, std::vector<Text::Fold> folds,
    std::function<void(const Text::FoldRequest&)> onFoldRequest = {});
/// Grows whenever the folds may have changed.
qsizetype foldGeneration(const Platform::TextView& view);

/// Has the words of a fold made from its lines when they are needed. Set some folds first: a view without any forgets
/// it.
void setFoldWording(Platform::TextView& view, std::shared_ptr<const Text::Fold::Wording> wording,
    std::weak_ptr<const Text::Fold::LineSource> lines);
std::optional<Text::Fold::Words> foldWords(const Platform::TextView& view, qsizetype index);
/// The folds with the words that show.
std::vector<Text::Fold> wordedFolds(const Platform::TextView& view);

/// In the ruler. True at first.
bool showsFoldChevrons(const Platform::TextView& view);
void setShowsFoldChevrons(Platform::TextView& view, bool shows);

/// False where there is no such fold, or it has nothing to hide.
bool toggleFold(Platform::TextView& view, qsizetype index);
/// Opens all folds that hide some of a range, or a caret; false where there are none.
bool revealFolded(Platform::TextView& view, Platform::TextRange range);
bool isInsideFold(const Platform::TextView& view, qsizetype location);

}
