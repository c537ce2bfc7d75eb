#pragma once

#include "Bluetooth/BluezObjects.h"
#include "Bluetooth/PeripheralManager.h"

#include <QDBusUnixFileDescriptor>
#include <QDBusVirtualObject>
#include <QHash>
#include <QSocketNotifier>
#include <map>

namespace Platform {

/// A peripheral by way of BlueZ, the Bluetooth service of Linux: it reads what we offer from objects that we show it on
/// the message bus, and calls them for each request of a device.
class BluezPeripheral final : public PeripheralManager, private QDBusVirtualObject {
public:
    explicit BluezPeripheral(Delegate& delegate);
    ~BluezPeripheral() override;

    State state() const override { return m_state; }
    void addService(const GattService& service) override;
    void startAdvertising(const QString& name) override;
    bool isAdvertising() const override { return m_isAdvertising; }
    bool notify(const QByteArray& value, const QSet<QString>& devices) override;

private:
    /// What is written to it reaches one device.
    struct Channel {
        QDBusUnixFileDescriptor end;
        std::unique_ptr<QSocketNotifier> closed;
    };

    void followAdapters();
    void followDevices();
    void removeDevice(const QString& device);
    void publish(const QString& manager, const QString& kind, const QString& path,
        const std::function<void(const QString& error)>& done);
    QString introspect(const QString&) const override { return {}; }
    bool handleMessage(const QDBusMessage& call, const QDBusConnection& bus) override;
    QDBusMessage answer(const QDBusMessage& request);
    QDBusMessage openChannel(const QDBusMessage& request, const QString& device);

    Delegate& m_delegate;
    QDBusConnection m_bus; ///< our own: when it closes, the service forgets all that we offered
    BluezObjects m_bluez;
    State m_state = State::unknown;
    QString m_adapter;
    QHash<QString, bool> m_devices; ///< those connected, and whether this computer is paired with them
    BusObjects m_offered;
    QString m_notifying; ///< the object of the characteristic that notifies
    bool m_isAdvertising = false;
    std::map<QString, Channel> m_channels; ///< by device
};

}
