/*
 * Finds a fold by the place where its line starts, not by its index, which other folds can shift.
 * The press, the label and the value each look it up at that moment, and the frame asks the layout
 * for the line. If the lookup finds nothing, label and value are empty and the press returns
 * false.
 */
#include "BrovikText/Ruler/FoldChevronElement.h"

#include "BrovikText/Annotations/Folding.h"
#include "BrovikText/Annotations/Overlay.h"

using namespace BrovikKit::Native::TextView;
using BrovikKit::Text::Fold;

BrovikFoldChevronElement::BrovikFoldChevronElement(QWidget& ruler, Platform::TextView& textView, Identity identity)
    : Element(ruler)
    , identity(identity)
    , m_textView(&textView)
{
    role = QAccessible::Button;
    BrovikKit::Accessibility::setIdentifier(*this, "editor.fold.line:" + QString::number(identity.line));
    press = [this] {
        const auto index = fold();
        return index && toggleFold(*m_textView, *index);
    };
}

std::optional<qsizetype> BrovikFoldChevronElement::fold() const
{
    const BrovikTextAnnotationOverlay* const overlay = m_textView ? annotationOverlay(*m_textView) : nullptr;
    if (!overlay)
        return {};
    const std::vector<Fold>& folds = overlay->folds;
    // Both ways give the first fold of the line, but the binary search is right only while the
    // folds are sorted. With starts 0, 40, 40, 90 and lineStart 40 the index is 1.
    const auto found = overlay->foldsInOrder()
        ? std::ranges::lower_bound(folds, identity.lineStart, {}, &Fold::lineStart)
        : std::ranges::find(folds, identity.lineStart, &Fold::lineStart);
    // lower_bound stops at the first start that is not smaller: looking for 50 among 0, 40, 90 it
    // lands on 90, which is another fold.
    if (found == folds.end() || found->lineStart != identity.lineStart)
        return {};
    return found - folds.begin();
}

void BrovikFoldChevronElement::refresh()
{
    const auto index = fold();
    label = index ? foldWords(*m_textView, *index)->chevronAccessibilityLabel : QString();
    value = !index ? "" : folds(*m_textView)[*index].isFolded ? "folded" : "open";
}

CGRect BrovikFoldChevronElement::currentFrame() const
{
    constexpr double width = 18;
    if (!view || !m_textView)
        return {};
    const CGRect line = m_textView->toWidget(m_textView->layoutManager().caretRect(identity.lineStart));
    return {view->width() - width, line.minY(), width, std::max(1.0, line.height())};
}
