#pragma once

#include <QDBusConnection>
#include <QDBusError>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDBusServiceWatcher>
#include <QMap>
#include <QVariantMap>
#include <functional>

namespace Platform {

/// Properties by object and interface, as they travel on the message bus.
using BusInterfaces = QMap<QString, QVariantMap>;
using BusObjects = QMap<QDBusObjectPath, BusInterfaces>;

/// The adapters and devices that the Bluetooth service knows, as they are now.
class BluezObjects final : public QObject {
    Q_OBJECT

public:
    BluezObjects(const QDBusConnection& bus, std::function<void()> onChange);

    const BusObjects& all() const { return m_objects; }
    const QString& owner() const { return m_owner; } ///< the service's own name on the bus; empty while it is not there
    const QDBusError& error() const { return m_error; } ///< why it is not

private:
    void read();
    Q_SLOT void follow(const QDBusMessage& signal);

    QDBusConnection m_bus;
    std::function<void()> m_onChange;
    QDBusServiceWatcher m_service;
    QString m_owner;
    QDBusError m_error;
    BusObjects m_objects;
};

}
