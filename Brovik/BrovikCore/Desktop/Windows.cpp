#include "BrovikCore/Desktop/Windows.h"

#include "Core/Task.h"

#include <QCoreApplication>
#include <QEvent>

namespace BrovikKit::Windows {

QWidget* WindowWatcher::hostWindow() const
{
    return isWindow() ? nullptr : window();
}

bool WindowWatcher::event(QEvent* event)
{
    const bool isHandled = QWidget::event(event);
    // A parent that moves takes its children along without a word, but it has to be shown again.
    if (event->type() == QEvent::ParentChange || event->type() == QEvent::Show) {
        QWidget* const now = hostWindow();
        if (std::exchange(m_lastWindow, now) != now && now)
            movedToWindow();
    }
    return isHandled;
}

void DocumentView::setEdited(bool edited)
{
    if (std::exchange(m_isEdited, edited) != edited && hostWindow())
        movedToWindow();
}

void DocumentView::movedToWindow()
{
    QWidget& window = *hostWindow();
    if (!window.windowTitle().contains("[*]"))
        window.setWindowTitle(window.windowTitle() + "[*]"); // where Qt puts the mark
    window.setWindowModified(m_isEdited);
}

void KeyView::nextTurn(std::function<void()> action)
{
    Platform::after(0, std::move(action));
}

void KeyView::movedToWindow()
{
    m_schedule([view = QPointer(this)] {
        QWidget* const window = view ? view->hostWindow() : nullptr;
        if (!window)
            return;
        window->show();
        window->raise();
        window->activateWindow();
        if (view && view->onKey)
            view->onKey();
    });
}

QuitGuard::QuitGuard()
{
    qApp->installEventFilter(this);
    connect(qApp, &QCoreApplication::aboutToQuit, this, [this] {
        if (asker)
            asker->willQuit();
    });
}

bool QuitGuard::eventFilter(QObject* watched, QEvent* event)
{
    if (watched != qApp || event->type() != QEvent::Quit || !asker || asker->mayQuit())
        return false;
    event->ignore();
    return true;
}

void requestQuit()
{
    QCoreApplication::quit();
}

}
