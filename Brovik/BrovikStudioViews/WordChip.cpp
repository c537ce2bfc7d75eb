/*
 * Draws a word centred in a rounded outline. Setting the word updates the text, the label for
 * screen readers and the size hint, while the outline's path follows the view's bounds in the
 * layout hook.
 */
#include "BrovikStudioViews/WordChip.h"

#include "BrovikCore/Drawing/Fonts.h"

namespace BrovikKit::Studio {

namespace {

constexpr int chipHeight = 20, padding = 6;

Platform::Font chipFont()
{
    return Fonts::monospacedSystem(TypeScale::caption);
}

}

WordChip::WordChip(const QString& word, QWidget* parent)
    : StudioView(parent)
{
    m_outline->setFill({});
    m_label->setTruncated(true);
    Accessibility::setRole(*this, QAccessible::StaticText);
    setWord(word);
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
    // Needs setWord to have run, as the size is worked out from m_word.
    setFrameSize(fittingSize());
}

QSize WordChip::fittingSize(const QString& word)
{
    // Rounded up so that no part of the text is cut: a word 30.2 wide gives 42.2, hence 43.
    return {int(std::ceil(lineWidth(word, chipFont()) + 2 * padding)), chipHeight};
}

void WordChip::setWord(const QString& word)
{
    m_word = word;
    Accessibility::setLabel(*this, word);
    appearanceHook();
    updateGeometry();
}

void WordChip::appearanceHook()
{
    const CATransaction quiet{{.disableActions = true}};
    m_outline->setStroke(colors().edge.cgColor());
    m_label->setString({m_word, chipFont(), colors().accentText.cgColor(), Platform::TextAlignment::center});
}

void WordChip::layoutHook()
{
    const CATransaction quiet{{.disableActions = true}};
    // The stroke is centred on its path, so half a unit inwards keeps a line of width 1 inside the
    // view.
    const CGRect edge = bounds().inset(0.5);
    m_outline->setPath(edge.isNull() ? CGPath() : CGPath::roundedRect(edge, Grid::smallCornerRadius));
    m_label->setFrame(CGRect::around(bounds().center(), {bounds().width(), TypeScale::lineHeight(TypeScale::caption)}));
    m_label->setContentsScale(devicePixelRatioF());
}

}
