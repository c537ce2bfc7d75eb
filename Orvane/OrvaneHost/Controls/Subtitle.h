#pragma once

#include "Graphics/Text.h"
#include "OrvaneHost/Controls/Fade.h"

namespace Orvane {

/// The sentence that is being spoken, at the lower edge of the slides. Clicks go through it.
class Subtitle final : public QWidget {
public:
    explicit Subtitle(QWidget* parent);

    void present(const std::optional<QString>& sentence, const QRect& area);

private:
    void paintEvent(QPaintEvent* event) override;

    Platform::TextLayout m_text;
    Fade m_fade{*this, 250};
};

}
