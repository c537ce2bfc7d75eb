#include "OrvaneHost/DeckWindow.h"

#include "OrvaneHost/DeckCommands.h"

#include <QApplication>
#include <QMouseEvent>
#include <QWindow>

namespace Orvane {

DeckWindow::DeckWindow(const DeckHostConfiguration& configuration, const Requests& requests)
    : m_host(configuration)
{
    const bool isPresenter = configuration.mode == PresentationMode::presenter;
    setWindowTitle(isPresenter ? QStringLiteral("Orvane, presenter") : QStringLiteral("Orvane"));
    m_host.setParent(this);
    m_menus.setParent(this);
    addDeckCommands(m_menus, *this, requests);
    const QSize bar(0, m_menus.sizeHint().height());
    setMinimumSize(QSize(960, 540) + bar);
    resize((isPresenter ? QSize(1500, 860) : QSize(1100, 640)) + bar);

    m_rest.setSingleShot(true);
    m_rest.setInterval(250);
    m_rest.callOnTimeout([this] { m_menus.show(); });
    m_host.setFocus();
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
    if (event->type() == QEvent::WindowStateChange)
        layOut();
}

void DeckWindow::showEvent(QShowEvent*)
{
    windowHandle()->installEventFilter(this); // sees the pointer wherever it is
}

bool DeckWindow::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::MouseMove || !isFullScreen() || QApplication::activePopupWidget())
        return false;
    const double y = static_cast<const QMouseEvent*>(event)->position().y();
    if (y >= 1)
        m_rest.stop();
    else if (!m_menus.isVisible())
        m_rest.start();
    if (y > m_menus.height())
        m_menus.hide();
    return false;
}

}
