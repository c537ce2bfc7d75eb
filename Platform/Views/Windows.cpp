#include "Views/Windows.h"

#include <QScreen>
#include <QTimer>
#include <QVariant>
#include <QWidget>

namespace Platform {

namespace {

/// Long enough for a window manager to have answered, in milliseconds.
constexpr int managerTime = 300;
/// What a window had before we filled the screen ourselves; Qt keeps only what a window manager changed.
constexpr const char* ownGeometry = "geometryBeforeFullScreen";

void fillScreen(QWidget& window)
{
    const QRect before = window.geometry();
    window.showFullScreen();
    QTimer::singleShot(managerTime, &window, [&window, before] {
        if (!window.isFullScreen() || window.geometry() != before || before == window.screen()->geometry())
            return;
        window.setProperty(ownGeometry, before);
        window.setGeometry(window.screen()->geometry());
    });
}

}

void setFullScreen(QWidget& window, bool isFull)
{
    if (isFull && window.isVisible()) {
        fillScreen(window);
    } else if (isFull) {
        window.show();
        QTimer::singleShot(0, &window, [&window] { fillScreen(window); });
    } else {
        window.showNormal();
        const QVariant before = window.property(ownGeometry);
        if (before.isValid())
            window.setGeometry(before.toRect());
        window.setProperty(ownGeometry, {});
    }
}

}
