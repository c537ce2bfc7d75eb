/*
 * Lays the menu bar above the deck host by hand, and brings the bar back in full screen once the
 * pointer rests at the top edge. Resizes and changes of the window's state both end in layOut,
 * which places the two. Closing first has the notes session write what is pending, and asks the
 * presenter when something stays unwritten.
 */
#include "OrvaneHost/DeckWindow.h"

#include <QApplication>
#include <QMessageBox>
#include <QMouseEvent>
#include <QPushButton>
#include <QScreen>
#include <QWindow>

namespace Orvane {

namespace {
constexpr QSize smallestContent(960, 540);
constexpr QSize frameAllowance(16, 48); // a window's own frame is not known before it is shown
}

DeckWindow::DeckWindow(const DeckHostConfiguration& configuration, const ProgramRequests& requests)
    : m_host(configuration)
    , m_menus(*this, &m_host.controller(), requests)
{
    const bool isPresenter = configuration.mode == PresentationMode::presenter;
    setWindowTitle(isPresenter ? QStringLiteral("Orvane, presenter") : QStringLiteral("Orvane"));
    m_host.setParent(this);
    m_menus.raise();
    setMinimumSize(fitted(smallestContent));
    resize(fitted(isPresenter ? QSize(1500, 860) : QSize(1100, 640)));

    // Starting a running timer begins its 250 ms anew, so moves along the edge put the bar off
    // until the pointer holds still.
    m_rest.setSingleShot(true);
    m_rest.setInterval(250);
    m_rest.callOnTimeout([this] { m_menus.show(); });
    m_host.setFocus();
}

/// The size of a window with so much below its menus, as far as the screen has room.
QSize DeckWindow::fitted(QSize content) const
{
    // With 1366 x 768 available, the limit is 1350 x 720: a content of 1500 x 860 is cut to that
    // on both sides.
    return (content + QSize(0, m_menus.sizeHint().height())).boundedTo(screen()->availableSize() - frameAllowance);
}

void DeckWindow::layOut()
{
    const int bar = m_menus.sizeHint().height();
    m_menus.setVisible(!isFullScreen());
    m_menus.setGeometry(0, 0, width(), bar);
    m_host.setGeometry(rect().adjusted(0, isFullScreen() ? 0 : bar, 0, 0));
}

void DeckWindow::resizeEvent(QResizeEvent*)
{
    layOut();
}

void DeckWindow::changeEvent(QEvent* event)
{
    QWidget::changeEvent(event);
    if (event->type() != QEvent::WindowStateChange)
        return;
    // The minimum made for a framed window is lifted in full screen, and worked out again on the
    // way back.
    setMinimumSize(isFullScreen() ? QSize(0, 0) : fitted(smallestContent));
    layOut();
}

void DeckWindow::closeEvent(QCloseEvent* event)
{
    MyNotesSession& notes = m_host.controller().notes();
    notes.saveNow();
    // Must follow saveNow, which shows a file error instead of throwing it: pages left in
    // unwritten() are the sign that it failed.
    event->setAccepted(notes.unwritten().empty() || mayCloseWithUnwrittenNotes());
}

bool DeckWindow::mayCloseWithUnwrittenNotes()
{
    MyNotesSession& notes = m_host.controller().notes();
    const QString copy = notes.rescue();
    const QString outcome = copy.isEmpty()
        ? QStringLiteral("No copy could be made anywhere else. If you close the window, the text is only printed to "
                         "the terminal. You can copy it from the details below.")
        : QStringLiteral("A copy of what you typed is in “%1”.").arg(copy);
    QMessageBox question(QMessageBox::Warning, windowTitle(), "Your notes have not been saved.", {}, this);
    question.setInformativeText(
        notes.status() + "\n\n" + outcome + "\n\nOrvane keeps trying while the window is open.");
    question.setDetailedText(MyNotesRescue::joined(notes.unwritten()));
    question.setDefaultButton(question.addButton("Keep Open", QMessageBox::RejectRole));
    const QPushButton* const close = question.addButton("Close Anyway", QMessageBox::DestructiveRole);
    question.exec();
    // Escape counts as the button with the reject role, so it keeps the window open.
    return question.clickedButton() == close;
}

void DeckWindow::showEvent(QShowEvent*)
{
    // The native window exists by the time of a show event. Showing again does not double the
    // filter, as Qt moves one that is already installed.
    windowHandle()->installEventFilter(this); // sees the pointer wherever it is
}

bool DeckWindow::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::MouseMove || !isFullScreen() || QApplication::activePopupWidget())
        return false;
    const double y = static_cast<const QMouseEvent*>(event)->position().y();
    // The topmost row alone starts the timer. Further down, a bar that is shown stays until the
    // pointer has left its height.
    if (y >= 1)
        m_rest.stop();
    else if (!m_menus.isVisible())
        m_rest.start();
    if (y > m_menus.height())
        m_menus.hide();
    return false;
}

}
