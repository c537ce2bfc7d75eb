#pragma once

#include <QHash>
#include <QVariantMap>
#include <functional>
#include <memory>
#include <vector>

namespace Platform {

struct Notification {
    QString name;
    const void* sender = nullptr;
    QVariantMap info;
};

/// Tells whoever wants to know that something happened. Belongs to the main thread.
class NotificationCenter {
public:
    /// Keeps an observation going for as long as it lives.
    using Token = std::shared_ptr<const void>;
    using Handler = std::function<void(const Notification&)>;

    static NotificationCenter& standard();

    /// Observes notifications called `name`: those of one sender, or of all when none is given.
    [[nodiscard]] Token observe(const QString& name, Handler handler, const void* sender = nullptr);

    /// Calls the observers before it returns, in the order in which they came. One that goes meanwhile is not called
    /// any more, and one that comes meanwhile not yet.
    void post(const Notification& notification);

private:
    struct Observer {
        Handler handler;
        const void* sender;
    };
    QHash<QString, std::vector<std::weak_ptr<const Observer>>> m_observers;
};

}
