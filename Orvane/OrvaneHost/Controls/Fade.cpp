/*
 * Fades a widget by animating an opacity effect that exists only while the fade runs. `setVisible`
 * records the goal and sets the direction, and the end of the motion applies that goal.
 */
#include "OrvaneHost/Controls/Fade.h"

#include <QGraphicsOpacityEffect>

namespace Orvane {

Fade::Fade(QWidget& widget, int milliseconds)
    : m_widget(widget)
{
    widget.hide();
    m_motion.setDuration(milliseconds);
    m_motion.setEasingCurve(QEasingCurve::InOutSine);
    m_motion.setStartValue(0.0);
    m_motion.setEndValue(1.0);
    QObject::connect(&m_motion, &QVariantAnimation::valueChanged, &widget, [&widget](const QVariant& opacity) {
        if (auto* const effect = qobject_cast<QGraphicsOpacityEffect*>(widget.graphicsEffect()))
            effect->setOpacity(opacity.toDouble());
    });
    // This serves both directions: the widget is really hidden only here, once it is fully
    // transparent.
    QObject::connect(&m_motion, &QVariantAnimation::finished, &widget, [this] {
        m_widget.setVisible(m_isVisible);
        m_widget.setGraphicsEffect(nullptr); // it makes every painting dearer
    });
}

void Fade::setVisible(bool visible)
{
    if (visible == m_isVisible)
        return;
    m_isVisible = visible;
    // Under a missing or hidden parent no fade would be seen, so the change is made at once.
    if (!m_widget.parentWidget() || !m_widget.parentWidget()->isVisible()) {
        m_widget.setVisible(visible);
        return;
    }
    // An effect still in place means a fade is under way; keeping it lets the motion turn back
    // from the present opacity without a jump.
    if (!m_widget.graphicsEffect()) {
        auto* const effect = new QGraphicsOpacityEffect;
        effect->setOpacity(visible ? 0 : 1);
        m_widget.setGraphicsEffect(effect);
    }
    m_widget.show();
    m_motion.setDirection(visible ? QVariantAnimation::Forward : QVariantAnimation::Backward);
    if (m_motion.state() != QVariantAnimation::Running)
        m_motion.start();
}

}
