#include "Views/Windows.h"

#include <QApplication>
#include <QKeyEvent>
#include <QScreen>
#include <QTimer>
#include <QVariant>
#include <QWidget>
#include <QWindow>

namespace Platform {

namespace {

/// Long enough for most window managers to have answered, in milliseconds.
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
        // On X11 Qt 6.4 has taken back the request even so, and the manager may only be late.
        window.windowHandle()->setWindowStates(Qt::WindowFullScreen);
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

/// X repeats a key as a release and a press of the same moment. Qt marks them only if both have arrived by the time it
/// looks at the first, which on a busy machine they often have not.
class EscapeFilter final : public QObject {
public:
    using QObject::QObject;

private:
    bool eventFilter(QObject* window, QEvent* event) override
    {
        const bool isPress = event->type() == QEvent::KeyPress;
        const auto* key = isPress || event->type() == QEvent::KeyRelease ? static_cast<QKeyEvent*>(event) : nullptr;
        if (!key || key->key() != Qt::Key_Escape)
            return false;
        if (!isPress && key->timestamp() != 0) // events that a program makes have no time
            m_releaseTime = key->timestamp();
        else if (isPress && !key->isAutoRepeat() && key->timestamp() != m_releaseTime)
            static_cast<QWidget*>(window)->close();
        event->accept();
        return true;
    }

    std::optional<quint64> m_releaseTime;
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

void closeOnEscape(QWidget& window)
{
    window.installEventFilter(new EscapeFilter(&window));
}

void hidePointerUntilItMoves()
{
    if (!QGuiApplication::overrideCursor())
        new HiddenPointer(qApp);
}

}
