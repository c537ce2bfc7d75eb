/*
 * Lets views follow the window they sit in and lets one guard decide whether the program may end.
 * The watcher compares windows after each change of parent or show, and calls movedToWindow only
 * for a new one; the subclasses then mark that window's title or bring it forward. The guard
 * filters the whole application's events and swallows a quit, or the close of the last main
 * window, when its asker refuses.
 */
#include "BrovikCore/Desktop/Windows.h"

#include "Core/Task.h"

#include <QApplication>
#include <QEvent>

namespace BrovikKit::Windows {

namespace {

/// Those that keep the program going.
QWidgetList mainWindows()
{
    QWidgetList windows = QApplication::topLevelWidgets();
    windows.removeIf([](const QWidget* window) {
        return !window->isVisible() || window->parentWidget() || !window->testAttribute(Qt::WA_QuitOnClose);
    });
    return windows;
}

bool endsProgram(const QObject& receiver, const QEvent& event)
{
    if (event.type() != QEvent::Close || !QApplication::quitOnLastWindowClosed())
        return event.type() == QEvent::Quit && &receiver == qApp;
    const QWidgetList windows = mainWindows();
    return windows.size() == 1 && windows.first() == &receiver;
}

}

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
        // The exchange stores null as well, so a view that leaves a window and comes back to it
        // counts as moved.
        if (std::exchange(m_lastWindow, now) != now && now)
            movedToWindow();
    }
    return isHandled;
}

void DocumentView::setEdited(bool edited)
{
    if (std::exchange(m_isEdited, edited) != edited && hostWindow())
        markWindow();
}

void DocumentView::movedToWindow()
{
    hostWindow()->installEventFilter(this);
    markWindow();
}

void DocumentView::markWindow()
{
    QWidget& window = *hostWindow();
    if (!window.windowTitle().contains("[*]"))
        window.setWindowTitle(window.windowTitle() + "[*]"); // where Qt puts the mark
    window.setWindowModified(m_isEdited);
}

bool DocumentView::eventFilter(QObject* watched, QEvent* event)
{
    // The filter stays on windows the view has left, hence the comparison. The title that
    // markWindow sets comes through here too, but then already holds the mark, so this ends.
    if (event->type() == QEvent::WindowTitleChange && watched == hostWindow())
        markWindow(); // the new title has no place for the mark
    return false;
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
        // Showing or activating the window can run code that destroys the view, so the pointer is
        // checked again.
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
    if (event->type() == QEvent::Show && watched->isWindowType())
        m_hasAgreed = false;
    if (!endsProgram(*watched, *event) || mayQuit())
        return false;
    event->ignore();
    return true;
}

bool QuitGuard::mayQuit()
{
    // Quitting closes the last window, and closing that quits: one answer serves for both, unless a window stays.
    if (!asker || m_hasAgreed)
        return true;
    m_hasAgreed = asker->mayQuit();
    // Runs once the current event is done: the agreement lasts only if no main window is left by
    // then, otherwise the next attempt asks anew.
    QMetaObject::invokeMethod(
        this, [this] { m_hasAgreed &= mainWindows().isEmpty(); }, Qt::QueuedConnection);
    return m_hasAgreed;
}

void requestQuit()
{
    QCoreApplication::quit();
}

}
