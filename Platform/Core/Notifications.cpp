/*
 * Passes notifications to the handlers observed under their name; the center holds observers
 * weakly, so each lasts only as long as its token.
 */
#include "Core/Notifications.h"

namespace Platform {

NotificationCenter& NotificationCenter::standard()
{
    static NotificationCenter center;
    return center;
}

NotificationCenter::Token NotificationCenter::observe(const QString& name, Handler handler, const void* sender)
{
    const auto observer = std::make_shared<const Observer>(Observer{std::move(handler), sender});
    auto& observers = m_observers[name];
    std::erase_if(observers, [](const auto& known) { return known.expired(); });
    observers.push_back(observer);
    return observer;
}

void NotificationCenter::post(const Notification& notification)
{
    // A copy, so that handlers may observe while it is walked; the lock below keeps an observer
    // alive until its handler returns.
    const auto observers = m_observers.value(notification.name);
    for (const auto& known : observers) {
        const auto observer = known.lock();
        if (observer && (!observer->sender || observer->sender == notification.sender))
            observer->handler(notification);
    }
}

}
