// Linked into the host: looks at its window as soon as it runs, and ends it with code 0 if all is well.

#include "TextSystem/TextView.h"

#include <QApplication>
#include <QTimer>

static bool showsColouredPython()
{
    for (QWidget* const widget : QApplication::allWidgets()) {
        auto* const view = dynamic_cast<Platform::TextView*>(widget);
        if (!view || !view->isVisible() || view->window()->windowTitle() != "Python")
            continue;
        const QImage picture = view->grab(QRect(0, 0, 100, 40)).toImage();
        for (int i = 0; i < picture.width() * picture.height(); ++i) {
            if (picture.pixelColor(i % picture.width(), i / picture.width()).saturation() > 128)
                return true;
        }
    }
    qWarning("The host shows no coloured Python.");
    return false;
}

static void lookSoon()
{
    QTimer::singleShot(0, qApp, [] { QCoreApplication::exit(showsColouredPython() ? 0 : 1); });
}
Q_COREAPP_STARTUP_FUNCTION(lookSoon)
