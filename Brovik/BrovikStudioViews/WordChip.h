/*
 * Declares a view for a single word whose preferred size comes from the word itself; the layers
 * are made with the object and filled by the two hooks.
 */
#pragma once

#include "BrovikStudioViews/StudioView.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATextLayer.h"

namespace BrovikKit::Studio {

/// One word of code in a rounded outline.
class WordChip final : public StudioView<Controls::TopLeftView> {
public:
    explicit WordChip(const QString& word, QWidget* parent = nullptr);

    const QString& word() const { return m_word; }
    /// A word that does not fit ends in "…".
    void setWord(const QString& word);

    // Needs no chip, so a layout can measure a word beforehand.
    static QSize fittingSize(const QString& word);
    QSize fittingSize() const { return fittingSize(m_word); }
    QSize sizeHint() const override { return fittingSize(); }

private:
    void layoutHook() override;
    void appearanceHook() override;

    QString m_word;
    // Declared before m_label so that it lies beneath the text, as addLayer puts each new layer on
    // top.
    const std::shared_ptr<CAShapeLayer> m_outline = addLayer<CAShapeLayer>("outline");
    const std::shared_ptr<CATextLayer> m_label = addLayer<CATextLayer>("label");
};

}
