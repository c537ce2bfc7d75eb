#pragma once

#include "Bluetooth/PeripheralManager.h"
#include "Core/Task.h"
#include "RemoteControlProtocol/RemoteAuthorizer.h"
#include "RemoteControlProtocol/RemoteCommand.h"
#include "RemoteControlProtocol/RemoteState.h"

#include <functional>

namespace Orvane {

/// Lets phones and watches nearby drive the deck, once they have sent the pairing code. All others can connect, and
/// neither change nor learn anything. A remote that disconnects has to pair again.
class RemoteBluetoothHost final : private Platform::PeripheralManager::Delegate {
public:
    struct Status {
        enum Kind { idle, advertising, paired, bluetoothOff };
        Kind kind = idle;
        int count = 0; ///< of paired remotes
        QString reason{}; ///< why there can be no remote
        bool operator==(const Status&) const = default;
    };
    using Manager = Platform::PeripheralManager;

    RemoteBluetoothHost(const QString& code, std::function<void(const RemoteCommand&)> onCommand,
        std::function<void(const Status&)> onStatus);

    /// Can be found and used from now on, for as long as it lives.
    void start(const std::function<std::unique_ptr<Manager>(Manager::Delegate&)>& makeManager = Manager::make);
    /// Sends the deck's state to the paired remotes, and to those that pair later.
    void publish(const RemoteState& state);

private:
    void stateChanged() override;
    void serviceAdded(const QString& error) override;
    void advertisingStarted(const QString& error) override;
    Platform::GattResult read(const Platform::GattRequest& request, QByteArray& value) override;
    Platform::GattResult write(const Platform::GattRequest& request, const QByteArray& value) override;
    void deviceLeft(const QString& device) override;
    void readyToNotify() override;

    static Platform::Task keepAdvertising(RemoteBluetoothHost* host);
    void checkAdvertising();
    void pushState();
    void refreshStatus();
    void setStatus(const Status& status);

    RemoteAuthorizer m_authorizer;
    std::function<void(const RemoteCommand&)> m_onCommand;
    std::function<void(const Status&)> m_onStatus;
    Status m_status;
    QByteArray m_latestState;
    bool m_needsResend = false;
    bool m_isServiceAdded = false;
    QString m_advertisingError;
    std::unique_ptr<Manager> m_manager;
    Platform::TaskHolder m_advertisingCheck;
};

}
