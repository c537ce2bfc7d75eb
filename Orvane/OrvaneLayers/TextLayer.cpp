/*
 * Keeps text, font, colours and alignment as separate values and builds from them the styled
 * string that the base class shows. The constructor and the setters lead to restyle, which makes
 * the whole string anew, so a string set directly lasts only until the next restyle.
 */
#include "OrvaneLayers/TextLayer.h"

#include "Layers/Commit/LayerNode.h"

namespace Orvane {

TextLayer::TextLayer(const QString& text, const QString& fontName, double fontSize, const CGColor& color, double scale)
    : m_text(text)
    , m_fontName(fontName)
    , m_fontSize(fontSize)
    , m_color(color)
{
    setContentsScale(scale);
    restyle();
}

const Platform::LayerKind& TextLayer::kind() const
{
    static const Platform::LayerKind kind{"TextLayer", CATextLayer::kind().show};
    return kind;
}

void TextLayer::setText(const QString& text)
{
    // The new text is stored first and compared with the old one, so setting the same text again
    // costs no restyle.
    if (std::exchange(m_text, text) != text)
        restyle();
}

void TextLayer::setAlignment(Platform::TextAlignment alignment)
{
    if (std::exchange(m_alignment, alignment) != alignment)
        restyle();
}

void TextLayer::setHighlight(const QString& phrase, const CGColor& color)
{
    m_phrase = phrase;
    m_phraseColor = color;
    restyle();
}

void TextLayer::restyle()
{
    Platform::StyledText styled(m_text, Platform::fontNamed(m_fontName, m_fontSize), m_color, m_alignment);
    // An empty phrase would be found everywhere with length 0, and the loop below would never move
    // on.
    qsizetype place = m_phrase.isEmpty() ? -1 : m_text.indexOf(m_phrase);
    while (place >= 0) {
        styled.setColor(place, m_phrase.size(), m_phraseColor);
        // The search goes on behind the match, so matches do not overlap.
        place = m_text.indexOf(m_phrase, place + m_phrase.size());
    }
    setString(styled);
}

CGSize TextLayer::measure(const QString& text, const QString& fontName, double fontSize, double width)
{
    return Platform::measureText(text, Platform::fontNamed(fontName, fontSize), width);
}

// Lays the text out in the present bounds, so these have to be set first.
std::vector<Platform::TextOutline> TextLayer::outlines() const
{
    const CGSize size = bounds().size;
    return Platform::textOutlines(Platform::layoutText(string(), size, 0, true), size.height);
}

}
