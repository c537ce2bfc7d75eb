#include "BrovikEditorModel/LineNumbers.h"
#include "BrovikText/Annotations/Overlay.h"
#include "BrovikText/Ruler/LineNumberRuler.h"

using namespace Platform;
using namespace BrovikKit::Text;
using BrovikKit::Native::TextView::refreshLineNumberRuler;

namespace {

/// The ranges that only one of the two has.
std::vector<TextRange> difference(const FoldedRanges& a, const FoldedRanges& b)
{
    const auto order = [](TextRange range) { return std::pair(range.start, range.length); };
    std::vector<TextRange> ranges;
    std::ranges::set_symmetric_difference(a.ranges(), b.ranges(), std::back_inserter(ranges), {}, order, order);
    return ranges;
}

/// Only for folds that open or close: a host may set the same folds after every key, a few characters further on.
void tellReadersOfChevrons(const TextView& view)
{
    if (auto* const ruler = BrovikLineNumberRuler::of(view))
        ruler->tellReadersOfFolds();
}

/// With its line a fold loses chip and chevron, and nobody could open it any more.
void openFoldsWithoutLine(std::vector<Fold>& folds, const Edit& edit, Fold::Moved& moved)
{
    for (Fold& fold : folds) {
        if (fold.isFolded && fold.lineStart == edit.location && fold.hidden.start == edit.location) {
            fold.isFolded = false;
            moved.opened.push_back(fold.hidden);
            moved.revealed = edit.editedRange();
        }
    }
}

/// Whether folding `hidden` hides some of `range`, or the caret that it stands for.
bool hides(TextRange hidden, TextRange range, qsizetype textLength)
{
    const FoldedRanges folded({hidden}, textLength);
    return range.length > 0 ? folded.intersects(range) : folded.rangeHiding(range.start, textLength).has_value();
}

}

FoldedRanges BrovikTextAnnotationOverlay::foldedRanges() const
{
    std::vector<TextRange> ranges;
    for (const Fold& fold : folds) {
        if (fold.isFolded)
            ranges.push_back(fold.hidden);
    }
    return {std::move(ranges), view().storage().length()};
}

void BrovikTextAnnotationOverlay::applyFolds()
{
    ++m_foldGeneration;
    m_foldsInOrder = std::ranges::is_sorted(folds, {}, &Fold::lineStart);
    const FoldedRanges old = std::exchange(room.folded, foldedRanges());
    for (const TextRange& range : difference(old, room.folded))
        layoutWithRoom().invalidateHidden(range);
    refreshLineNumberRuler(view());
    redraw();
    if (old != room.folded)
        tellReadersOfChevrons(view());
    view().layoutVisibleText();
}

bool BrovikTextAnnotationOverlay::handleFoldRequest(const FoldRequest& request)
{
    const auto* const toggled = std::get_if<ToggleFold>(&request);
    if (!(toggled ? toggle(toggled->index) : reveal(std::get<RevealRange>(request).range)))
        return false;
    applyFolds();
    if (const auto tell = onFoldRequest) // a copy: the host may set new folds, and with them a new handler
        tell(request);
    return true;
}

bool BrovikTextAnnotationOverlay::toggle(qsizetype index)
{
    if (index < 0 || index >= std::ssize(folds) || folds[index].hidden.length <= 0)
        return false;
    folds[index].isFolded = !folds[index].isFolded;
    return true;
}

bool BrovikTextAnnotationOverlay::reveal(TextRange range)
{
    bool hasOpened = false;
    for (Fold& fold : folds) {
        if (fold.isFolded && hides(fold.hidden, range, view().storage().length())) {
            fold.isFolded = false;
            hasOpened = true;
        }
    }
    return hasOpened;
}

TextRange BrovikTextAnnotationOverlay::filterSelection(std::optional<TextRange> previous, TextRange proposed)
{
    const TextStorage& text = view().storage();
    const auto caretBefore = [&text](TextRange hidden) { return lineEndWithoutBreak(hidden.start, text); };
    const auto answer = FoldSelection::resolve(proposed, previous, text.length(), caretBefore, room.folded);
    if (const auto* const select = std::get_if<FoldSelection::Select>(&answer))
        return select->range;
    if (const auto* const reveal = std::get_if<FoldSelection::Reveal>(&answer))
        handleFoldRequest(RevealRange{reveal->range});
    return proposed;
}

qsizetype BrovikTextAnnotationOverlay::lineEndWithoutBreak(qsizetype index, const TextStorage& text)
{
    if (!isParagraphBreak(text.at(index - 1)))
        return std::clamp<qsizetype>(index, 0, text.length());
    return text.at(index - 1) == u'\n' && text.at(index - 2) == u'\r' ? index - 2 : index - 1;
}

auto BrovikTextAnnotationOverlay::chevronPlacements(const CGRect& rect) const -> std::vector<ChevronPlacement>
{
    std::vector<ChevronPlacement> chevrons;
    if (!showsChevrons || folds.empty())
        return chevrons;
    for (const auto& placed : placement(rect).folds) {
        if (const Fold& fold = folds[placed.index]; fold.hidden.length > 0)
            chevrons.push_back({placed.index, fold.isFolded, placed.row});
    }
    return chevrons;
}

bool BrovikTextAnnotationOverlay::toggleFoldAtY(double y)
{
    for (const ChevronPlacement& chevron : chevronPlacements(strip(y))) {
        if (chevron.row.minY() <= y && y < chevron.row.maxY())
            return handleFoldRequest(ToggleFold{chevron.index});
    }
    return false;
}

Fold::Words BrovikTextAnnotationOverlay::foldWords(qsizetype index) const
{
    const Fold& fold = folds[index];
    Fold::Words words{fold.chipText, fold.chipAccessibilityLabel, fold.chevronAccessibilityLabel};
    if (const auto lines = foldLines.lock(); lines && foldWording && fold.hidden.length > 0) {
        lines->withLineStarts([&](std::span<const qsizetype> starts) {
            words = foldWording->words(LineStarts::indexOf(starts, fold.lineStart),
                LineStarts::indexOf(starts, fold.hidden.end() - 1), fold.isFolded);
        });
    }
    return words;
}

void BrovikTextAnnotationOverlay::moveFolds(const Edit& edit)
{
    for (TextRange& range : m_untoldReveals)
        range = edit.adjusted(range);
    if (folds.empty())
        return;
    ++m_foldGeneration;
    Fold::Moved moved = Fold::move(folds, edit);
    if (moved.anyFolded && edit.oldLength > 0)
        openFoldsWithoutLine(folds, edit, moved);
    room.folded = moved.anyFolded ? foldedRanges() : FoldedRanges();

    // A fold that has lost its end reaches to the end of the edited paragraph.
    if (const TextStorage& text = view().storage(); text.length() > 0) {
        const qsizetype end = text.paragraphRange(std::min(edit.location, text.length() - 1)).end();
        for (const qsizetype index : moved.crossedEnd)
            folds[index].hidden.length = std::max<qsizetype>(0, end - folds[index].hidden.start);
    }

    // The opened text has to show now, while its ranges still hold. The host hears of it when the edit is over.
    for (const TextRange& range : moved.opened)
        layoutWithRoom().invalidateHidden(range);
    if (moved.revealed) {
        m_untoldReveals.push_back(*moved.revealed);
        if (m_untoldReveals.size() == 1)
            m_finishing = after(0, [this] { finishOpenedFolds(); });
    }
}

void BrovikTextAnnotationOverlay::finishOpenedFolds()
{
    refreshLineNumberRuler(view());
    redraw();
    tellReadersOfChevrons(view());
    // One at a time, since the host may edit the text, or close the view, when it hears of one.
    const TextRange revealed = m_untoldReveals.front();
    m_untoldReveals.erase(m_untoldReveals.begin());
    if (!m_untoldReveals.empty())
        m_finishing = after(0, [this] { finishOpenedFolds(); });
    if (const auto tell = onFoldRequest)
        tell(RevealRange{revealed});
}
