#pragma once

#include "Layers/CATextLayer.h"
#include "OrvaneLayers/Palette.h"

namespace Orvane {

/// Every word on a slide, in the notes and in the scenes: one text in one font, from the top edge of its bounds and
/// wrapped at their width. A layer of the measured size shows every line.
class TextLayer final : public CATextLayer {
public:
    TextLayer(const QString& text, const QString& fontName, double fontSize, const CGColor& color, double scale);

    const Platform::LayerKind& kind() const override;

    const QString& text() const { return m_text; }
    void setText(const QString& text);
    void setAlignment(Platform::TextAlignment alignment);
    /// Draws `phrase` in another colour wherever it stands, letter for letter.
    void setHighlight(const QString& phrase, const CGColor& color);

    const QString& fontName() const { return m_fontName; }
    double fontSize() const { return m_fontSize; }

    /// The size of the text when wrapped at `width`, in whole points.
    static CGSize measure(const QString& text, const QString& fontName, double fontSize,
        double width = std::numeric_limits<double>::infinity());
    /// The letters as they lie in the bounds, one path for each colour.
    std::vector<Platform::TextOutline> outlines() const;

private:
    void restyle();

    QString m_text;
    QString m_fontName;
    double m_fontSize;
    CGColor m_color;
    Platform::TextAlignment m_alignment = Platform::TextAlignment::left;
    QString m_phrase;
    CGColor m_phraseColor;
};

}
