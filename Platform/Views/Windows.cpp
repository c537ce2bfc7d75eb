#include "Views/Windows.h"

#include <QApplication>
#include <QScreen>
#include <QTimer>
#include <QVariant>
#include <QWidget>
#include <QWindow>

namespace Platform {

namespace {

/// Long enough for a window manager to have answered, in milliseconds.
constexpr int managerTime = 100;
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
        window.windowHandle()->setGeometry(window.screen()->geometry()); // the widget's would end the full screen
    });
}

/// Hides the pointer of the whole program while it stands where it was.
class HiddenPointer final : public QObject {
public:
    explicit HiddenPointer(QObject* parent)
        : QObject(parent)
    {
        QGuiApplication::setOverrideCursor(Qt::BlankCursor);
        parent->installEventFilter(this);
    }

private:
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::MouseMove && QCursor::pos() != m_place) {
            QGuiApplication::restoreOverrideCursor();
            parent()->removeEventFilter(this);
            deleteLater();
        }
        return false;
    }

    const QPoint m_place = QCursor::pos();
};

}

bool hasDisplay()
{
    return !qEnvironmentVariableIsEmpty("DISPLAY") || !qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY")
        || !qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM");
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

void hidePointerUntilItMoves()
{
    if (!QGuiApplication::overrideCursor())
        new HiddenPointer(qApp);
}

}
