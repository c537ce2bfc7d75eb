/*
 * Gives hosts access to the folds of a text view, which are kept in its annotation overlay.
 * Reading works without an overlay and then answers as for a view with no folds, while setting
 * folds creates one when there is something to hold. Requests to toggle or reveal are passed on to
 * the overlay, which handles them and says whether they had an effect.
 */
#include "BrovikText/Annotations/Folding.h"

#include "BrovikText/Annotations/Overlay.h"
#include "BrovikText/Ruler/LineNumberRuler.h"

namespace BrovikKit::Native::TextView {

using Overlay = BrovikTextAnnotationOverlay;
using Text::Fold;

const std::vector<Fold>& folds(const Platform::TextView& view)
{
    // Static, because a reference to it is handed out.
    static const std::vector<Fold> none;
    const Overlay* const overlay = annotationOverlay(view);
    return overlay ? overlay->folds : none;
}

void setFolds(
    Platform::TextView& view, std::vector<Fold> folds, std::function<void(const Text::FoldRequest&)> onFoldRequest)
{
    // An empty list goes on when there is an overlay, as it has old folds to clear.
    if (folds.empty() && !annotationOverlay(view))
        return;
    Overlay& overlay = view.requireAid<Overlay>();
    overlay.onFoldRequest = std::move(onFoldRequest);
    overlay.folds = std::move(folds);
    // Has to follow the assignments, as it takes no arguments and works from what the overlay
    // holds.
    overlay.applyFolds();
}

qsizetype foldGeneration(const Platform::TextView& view)
{
    const Overlay* const overlay = annotationOverlay(view);
    return overlay ? overlay->foldGeneration() : 0;
}

void setFoldWording(
    Platform::TextView& view, std::shared_ptr<const Fold::Wording> wording, std::weak_ptr<const Fold::LineSource> lines)
{
    if (Overlay* const overlay = annotationOverlay(view)) {
        overlay->foldWording = std::move(wording);
        overlay->foldLines = std::move(lines);
    }
}

std::optional<Fold::Words> foldWords(const Platform::TextView& view, qsizetype index)
{
    if (index < 0 || index >= std::ssize(folds(view)))
        return {};
    // An index that passed the check means there are folds, and so an overlay to ask.
    return annotationOverlay(view)->foldWords(index);
}

std::vector<Fold> wordedFolds(const Platform::TextView& view)
{
    std::vector<Fold> worded;
    for (const Fold& fold : folds(view)) {
        // The number of folds worded so far is the index of this one, so it is in range and the
        // result can be dereferenced.
        const Fold::Words words = *foldWords(view, std::ssize(worded));
        worded.emplace_back(fold.lineStart, fold.hidden, fold.isFolded, words.chipText, words.chipAccessibilityLabel,
            words.chevronAccessibilityLabel);
    }
    return worded;
}

bool showsFoldChevrons(const Platform::TextView& view)
{
    const Overlay* const overlay = annotationOverlay(view);
    return !overlay || overlay->showsChevrons;
}

void setShowsFoldChevrons(Platform::TextView& view, bool shows)
{
    // Showing is the default without an overlay, so only hiding needs one to remember it.
    if (shows && !annotationOverlay(view))
        return;
    view.requireAid<Overlay>().showsChevrons = shows;
    refreshLineNumberRuler(view);
}

bool toggleFold(Platform::TextView& view, qsizetype index)
{
    Overlay* const overlay = annotationOverlay(view);
    return overlay && overlay->handleFoldRequest(Text::ToggleFold{index});
}

bool revealFolded(Platform::TextView& view, Platform::TextRange range)
{
    Overlay* const overlay = annotationOverlay(view);
    return overlay && overlay->handleFoldRequest(Text::RevealRange{range});
}

bool isInsideFold(const Platform::TextView& view, qsizetype location)
{
    const Overlay* const overlay = annotationOverlay(view);
    return overlay && overlay->room.folded.contains(location);
}

}
