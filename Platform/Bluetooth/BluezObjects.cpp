/*
 * Keeps a local copy of what BlueZ publishes on the message bus. `read` replaces the whole copy
 * with an answer that comes later, `follow` changes it signal by signal, and both end in the
 * callback. A signal is applied only when it comes from the owner found with the last answer;
 * until there is one, or after a restart, it leads to a new read instead.
 */
#include "Bluetooth/BluezObjects.h"

#include <QDBusArgument>
#include <QDBusConnectionInterface>
#include <QDBusPendingCallWatcher>
#include <QTimer>

namespace Platform {

namespace {
constexpr const char* bluez = "org.bluez";
constexpr const char* objectManager = "org.freedesktop.DBus.ObjectManager";
}

BluezObjects::BluezObjects(const QDBusConnection& bus, std::function<void()> onChange)
    : m_bus(bus)
    , m_onChange(std::move(onChange))
    , m_service(bluez, bus)
{
    connect(&m_service, &QDBusServiceWatcher::serviceOwnerChanged, this, [this] { read(); });
    // Subscribed before the first read, so that no change between the answer and the subscription
    // is missed.
    for (const char* signal : {"InterfacesAdded", "InterfacesRemoved"})
        m_bus.connect(bluez, "/", objectManager, signal, this, SLOT(follow(QDBusMessage)));
    m_bus.connect(bluez, {}, "org.freedesktop.DBus.Properties", "PropertiesChanged", this, SLOT(follow(QDBusMessage)));
    read();
}

void BluezObjects::read()
{
    // The callback comes from the event loop here too, as whoever holds this object may still be
    // under construction.
    if (!m_bus.isConnected()) // then no answer ever comes
        return QTimer::singleShot(0, this, m_onChange);
    QDBusMessage question = QDBusMessage::createMethodCall(bluez, "/", objectManager, "GetManagedObjects");
    question.setAutoStartService(false); // it runs wherever there is an adapter, unless somebody stopped it
    auto* const answer = new QDBusPendingCallWatcher(m_bus.asyncCall(question), this);
    connect(answer, &QDBusPendingCallWatcher::finished, this, [this, answer] {
        answer->deleteLater();
        m_error = answer->error();
        // Newer versions of Qt do not tell who sent a reply.
        m_owner = answer->isError() ? QString() : m_bus.interface()->serviceOwner(bluez).value();
        // An error holds no such map, so the cast gives an empty one and the objects of a service
        // that left are gone.
        m_objects = qdbus_cast<BusObjects>(answer->reply().arguments().value(0));
        m_onChange();
    });
}

void BluezObjects::follow(const QDBusMessage& signal)
{
    if (signal.service() != m_owner)
        return read(); // the answer that is under way may be older
    const QVariantList arguments = signal.arguments();
    if (signal.member() == QLatin1String("PropertiesChanged")) {
        // Merges: properties that the signal does not name keep their values.
        m_objects[QDBusObjectPath(signal.path())][arguments.value(0).toString()].insert(
            qdbus_cast<QVariantMap>(arguments.value(1)));
    } else {
        BusInterfaces& object = m_objects[arguments.value(0).value<QDBusObjectPath>()];
        if (signal.member() == QLatin1String("InterfacesAdded"))
            object.insert(qdbus_cast<BusInterfaces>(arguments.value(1)));
        else
            for (const QString& interface : arguments.value(1).toStringList())
                object.remove(interface);
    }
    m_onChange();
}

}
