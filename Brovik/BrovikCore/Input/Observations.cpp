/*
 * Filters the whole application's events and lets a handler pass, replace or drop those that reach
 * a window; the mouse variant wraps its handler so that nothing is dropped.
 */
#include "BrovikCore/Input/Observations.h"

#include <QCoreApplication>
#include <QMouseEvent>
#include <QPointer>
#include <algorithm>

BrovikEventMonitor::BrovikEventMonitor(std::vector<QEvent::Type> types, Handler handler)
    : m_types(std::move(types))
    , m_handler(std::move(handler))
{
    qApp->installEventFilter(this);
}

bool BrovikEventMonitor::eventFilter(QObject* receiver, QEvent* event)
{
    // Widgets get the same event from their window afterwards, some of them several times.
    if (!receiver->isWindowType() || event == m_replacement || std::ranges::count(m_types, event->type()) == 0)
        return false;
    // The handler and the nested delivery can both destroy the monitor, so members are touched
    // afterwards only while this is still set.
    const QPointer<QObject> self = this;
    const Handler handler = m_handler; // it may end this monitor
    QEvent* const next = handler(*event);
    if (next && next != event) {
        // The replacement comes through this filter as well; remembering it keeps the handler from
        // seeing it.
        if (self)
            m_replacement = next;
        QCoreApplication::sendEvent(receiver, next);
        if (self)
            m_replacement = nullptr;
    }
    // True stops the original, whether it was replaced or dropped.
    return next != event;
}

BrovikKit::LocalMouseDownMonitor BrovikKit::addLocalLeftMouseDownMonitor(
    std::function<QMouseEvent*(QMouseEvent&)> handler)
{
    return std::make_unique<BrovikEventMonitor>(
        std::vector{QEvent::MouseButtonPress}, [handler = std::move(handler)](QEvent& event) -> QEvent* {
            auto& press = static_cast<QMouseEvent&>(event);
            QMouseEvent* const next = press.button() == Qt::LeftButton ? handler(press) : nullptr;
            return next ? next : &event;
        });
}
