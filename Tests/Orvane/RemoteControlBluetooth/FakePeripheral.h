/*
 * Plays both ends of the Bluetooth connection in memory. Tests call write() and read() as a device
 * would, and the host's delegate answers at once. In the other direction the host's calls are only
 * recorded, and their outcome is reported when a test says so.
 */
#pragma once

#include "Bluetooth/PeripheralManager.h"
#include "RemoteControlProtocol/RemoteProtocol.h"

namespace Orvane {

/// Stands for the Bluetooth of this computer, and for the devices around it.
class FakePeripheral final : public Platform::PeripheralManager {
public:
    explicit FakePeripheral(Delegate& host)
        : host(host)
    {
    }

    /// Makes one, and says where it is.
    static auto maker(FakePeripheral*& place)
    {
        // The host owns the object and the test keeps a bare pointer to it, valid only while the
        // host keeps it. The variable behind place must still exist when the host calls this
        // function.
        return [&place](Delegate& host) {
            auto made = std::make_unique<FakePeripheral>(host);
            place = made.get();
            return made;
        };
    }

    void change(State state)
    {
        m_state = state;
        host.stateChanged();
    }
    void turnOn()
    {
        // Power comes first, then the answers to what the host asks for in response. An empty text
        // means no error.
        change(State::poweredOn);
        host.serviceAdded({});
        host.advertisingStarted({});
    }

    Platform::GattResult write(const QString& device, const QByteArray& value)
    {
        return host.write({device, RemoteProtocol::commandUUID}, value);
    }
    Platform::GattResult read(
        const QString& device, int offset = 0, const char* characteristic = RemoteProtocol::stateUUID)
    {
        return host.read({device, characteristic, offset}, answer);
    }

    State state() const override { return m_state; }
    void addService(const Platform::GattService&) override { ++servicesAdded; }
    void startAdvertising(const QString&) override { advertises = true; }
    bool isAdvertising() const override { return advertises; }
    bool notify(const QByteArray& value, const QSet<QString>& devices) override
    {
        // A refused value is not recorded. The test has to call readyToNotify() to have the host
        // try again.
        if (isFull)
            return false;
        notified += std::pair(value, devices);
        return true;
    }

    // Public, so that tests can send events that have no helper here, such as a device leaving.
    Delegate& host;
    int servicesAdded = 0;
    bool advertises = false;
    bool isFull = false;
    QByteArray answer;
    QList<std::pair<QByteArray, QSet<QString>>> notified;

private:
    State m_state = State::unknown;
};

}
