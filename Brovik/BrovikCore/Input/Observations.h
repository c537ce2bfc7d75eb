#pragma once

#include "Core/Notifications.h"

#include <QEvent>
#include <QObject>

class QMouseEvent;

/// Observes a notification for as long as it lives.
class BrovikNotificationObservation {
public:
    /// Only what `sender` posts, when there is one.
    BrovikNotificationObservation(const QString& name, Platform::NotificationCenter::Handler handler,
        const void* sender = nullptr, Platform::NotificationCenter& center = Platform::NotificationCenter::standard())
        : m_token(center.observe(name, std::move(handler), sender))
    {
    }

private:
    Platform::NotificationCenter::Token m_token;
};

/// Sees the events of these types that reach a window of the program, before any widget does, for as long as it lives.
/// Places in them are counted from the window's corner.
class BrovikEventMonitor final : private QObject {
public:
    /// Returns the event that is to go on: the same one, another in its place, or null for none. The handler keeps the
    /// other one, at least until it is called again.
    using Handler = std::function<QEvent*(QEvent&)>;

    BrovikEventMonitor(std::vector<QEvent::Type> types, Handler handler);

private:
    bool eventFilter(QObject* receiver, QEvent* event) override;

    std::vector<QEvent::Type> m_types;
    Handler m_handler;
    const QEvent* m_replacement = nullptr; ///< while it is on its way
};

namespace BrovikKit {

using LocalMouseDownMonitor = std::unique_ptr<BrovikEventMonitor>;

/// Sees each press of the left button. The handler may put another event in its place, but cannot hold it back: null
/// lets the press go on.
[[nodiscard]] LocalMouseDownMonitor addLocalLeftMouseDownMonitor(std::function<QMouseEvent*(QMouseEvent&)> handler);
inline void removeLocalLeftMouseDownMonitor(LocalMouseDownMonitor& monitor)
{
    monitor.reset();
}

}
