#pragma once

#include <QVariantAnimation>
#include <QWidget>

namespace Orvane {

/// Shows and hides a widget by fading it. It begins hidden.
class Fade {
public:
    Fade(QWidget& widget, int milliseconds);

    void setVisible(bool visible);

private:
    QWidget& m_widget;
    QVariantAnimation m_motion;
    bool m_isVisible = false;
};

}
