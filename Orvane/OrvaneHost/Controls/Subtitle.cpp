/*
 * Draws a sentence as a centred caption on a dark rounded plate near the lower edge of an area.
 * The present method lays out the text, fits the widget around it and sets the fade; paintEvent
 * draws only what present stored.
 */
#include "OrvaneHost/Controls/Subtitle.h"

#include <QPainter>

namespace Orvane {

using namespace Platform;

namespace {
constexpr CGSize padding{22, 12};
constexpr CGSize margin{40, 56}; ///< to the sides and the lower edge of the area
}

Subtitle::Subtitle(QWidget* parent)
    : QWidget(parent)
{
    setObjectName("subtitle");
    setAttribute(Qt::WA_TransparentForMouseEvents);
}

void Subtitle::present(const std::optional<QString>& sentence, const QRect& area)
{
    const bool isShown = sentence && !sentence->isEmpty();
    if (isShown) {
        const StyledText text(
            *sentence, fontNamed(Platform::Face::systemMedium, 26), CGColor::white(), TextAlignment::center);
        // Margin and padding count on both sides: an area 1280 wide leaves 1280 - 2 * (40 + 22) =
        // 1156 for the text.
        const CGSize size = measureText(text, area.width() - 2 * (margin.width + padding.width));
        m_text = layoutText(text, size);
        QRect place(0, 0, int(size.width + 2 * padding.width), int(size.height + 2 * padding.height));
        place.moveCenter(area.center());
        place.moveBottom(area.bottom() - int(margin.height));
        setGeometry(place);
        setAccessibleName(*sentence);
        update();
    }
    // Without a sentence, only the visibility changes. Text and place stay, so a repaint during
    // the fade still has the old sentence to draw.
    m_fade.setVisible(isShown);
}

void Subtitle::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(0, 0, 0, 184));
    painter.drawRoundedRect(rect(), 10, 10);
    drawText(painter, m_text, {padding.width, padding.height});
}

}
