#pragma once

#include "OrvaneHost/DeckController.h"
#include "RemoteControlBluetooth/RemoteBluetoothHost.h"
#include "Views/Activity.h"

namespace Orvane {

/// Joins a deck window to the phones and watches that drive its talk, and shows how that is going. Ends with the
/// object.
class DeckRemote {
public:
    using Manager = RemoteBluetoothHost::Manager;
    explicit DeckRemote(DeckController& deck,
        const std::function<std::unique_ptr<Manager>(Manager::Delegate&)>& makeManager = Manager::make);
    ~DeckRemote();

private:
    void follow(const RemoteBluetoothHost::Status& status);
    void showBadge();

    DeckController& m_deck;
    QString m_code;
    QString m_badge;
    RemoteBluetoothHost m_host;
    Platform::Activity m_activity{QStringLiteral("Orvane is waiting for its remote")};
};

}
