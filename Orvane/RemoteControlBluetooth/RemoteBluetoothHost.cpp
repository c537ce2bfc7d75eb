/*
 * Offers the deck as a Bluetooth service and lets paired devices use it. The way there is a chain
 * of callbacks: stateChanged() adds the service once Bluetooth is on, serviceAdded() starts the
 * advertising, and advertisingStarted() sets the status. A device then writes the code, which
 * m_authorizer judges, and after that its commands go to m_onCommand. In the other direction,
 * publish() keeps the encoded state, for devices that read it and for pushState(), which sends it
 * to the paired ones.
 */
#include "RemoteControlBluetooth/RemoteBluetoothHost.h"

#include "RemoteControlProtocol/RemoteProtocol.h"

namespace Orvane {

using Platform::GattRequest;
using Platform::GattResult;

static const QString advertisedName = QStringLiteral("Orvane");

RemoteBluetoothHost::RemoteBluetoothHost(const QString& code, std::function<void(const RemoteCommand&)> onCommand,
    std::function<void(const Status&)> onStatus)
    : m_authorizer(code)
    , m_onCommand(std::move(onCommand))
    , m_onStatus(std::move(onStatus))
{
}

void RemoteBluetoothHost::start(const std::function<std::unique_ptr<Manager>(Manager::Delegate&)>& makeManager)
{
    if (m_manager)
        return;
    // The callbacks use m_manager, so the manager must not call them before it has been returned
    // here. A second start() does nothing.
    m_manager = makeManager(*this);
    m_advertisingCheck = keepAdvertising(this);
}

void RemoteBluetoothHost::stateChanged()
{
    const auto off = [](const char* reason) { return Status{.kind = Status::bluetoothOff, .reason = reason}; };
    // After any change the service has to be added anew. Until that has succeeded, refreshStatus()
    // and checkAdvertising() do nothing.
    m_isServiceAdded = false;
    switch (m_manager->state()) {
    case Manager::State::unknown:
        return setStatus({});
    case Manager::State::unsupported:
        return setStatus(off("This computer has no Bluetooth Low Energy"));
    case Manager::State::unauthorized:
        return setStatus(off("Bluetooth is not allowed for this app"));
    case Manager::State::poweredOff:
        return setStatus(off("Bluetooth is off"));
    case Manager::State::poweredOn:
        m_manager->addService({
            .uuid = RemoteProtocol::serviceUUID,
            .characteristics = {
                {RemoteProtocol::commandUUID, {"write", "write-without-response"}},
                {RemoteProtocol::stateUUID, {"read", "notify"}},
            },
        });
    }
}

void RemoteBluetoothHost::serviceAdded(const QString& error)
{
    // Bluetooth may have gone off in the meantime; the status that stateChanged() has set then
    // stays.
    if (m_manager->state() != Manager::State::poweredOn)
        return;
    if (!error.isEmpty())
        return setStatus({.kind = Status::bluetoothOff, .reason = "Could not add the service: " + error});
    // Set before the advertising starts, or refreshStatus() would ignore its result.
    m_isServiceAdded = true;
    m_manager->startAdvertising(advertisedName);
}

void RemoteBluetoothHost::advertisingStarted(const QString& error)
{
    // An empty error clears that of an earlier attempt.
    m_advertisingError = error;
    refreshStatus();
}

/// Other programs, and the computer's sleep, can end the advertising at any time.
Platform::Task RemoteBluetoothHost::keepAdvertising(RemoteBluetoothHost* host)
{
    for (;;) {
        // The host is a bare pointer, so it must not be touched once the sleep has returned false.
        const bool isAwake = co_await Platform::sleep(20);
        if (!isAwake)
            co_return;
        host->checkAdvertising();
    }
}

void RemoteBluetoothHost::checkAdvertising()
{
    if (!m_isServiceAdded || m_manager->isAdvertising())
        return;
    qInfo("[remote-host] advertising had stopped: starting it again");
    m_manager->startAdvertising(advertisedName);
}

GattResult RemoteBluetoothHost::write(const GattRequest& request, const QByteArray& value)
{
    const auto command = RemoteCommand::decode(value);
    // Only commands are logged whole: nobody shall read the pairing code there, however badly it was sent.
    const QByteArray logged = command ? value : value.left(1);
    // A pairing message begins with 0, which decode() takes for no command: 00 30 30 34 32 is
    // logged as 00.
    qInfo("[remote-host] write %s from %s, offset %d", logged.toHex().data(), qPrintable(request.device.left(8)),
        request.offset);

    // Comes before the check for authorization, as this is the one message that an unpaired device
    // may send.
    if (const auto code = RemoteProtocol::pairingCode(value)) {
        if (m_authorizer.attempt(*code, request.device).kind != RemoteAuthorizer::Outcome::accepted)
            return GattResult::notAuthorized;
        refreshStatus();
        // The new remote gets the latest state at once, without waiting for the next publish().
        pushState();
        return GattResult::success;
    }
    if (!command || !m_authorizer.isAuthorized(request.device))
        return GattResult::notAuthorized;
    m_onCommand(*command);
    return GattResult::success;
}

GattResult RemoteBluetoothHost::read(const GattRequest& request, QByteArray& value)
{
    if (request.characteristic != QLatin1String(RemoteProtocol::stateUUID))
        return GattResult::notSupported;
    if (!m_authorizer.isAuthorized(request.device))
        return GattResult::notAuthorized;
    // An offset equal to the size is valid and gives an empty value: with 9 bytes, 9 is answered
    // and 10 refused.
    if (request.offset > m_latestState.size())
        return GattResult::invalidOffset;
    value = m_latestState.sliced(request.offset);
    return GattResult::success;
}

void RemoteBluetoothHost::deviceLeft(const QString& device)
{
    // Pairing again is open to this device even when too many wrong codes have shut out new ones,
    // unless it has used up its own tries.
    m_authorizer.revoke(device);
    refreshStatus();
    checkAdvertising();
}

void RemoteBluetoothHost::publish(const RemoteState& state)
{
    m_latestState = state.encode();
    pushState();
}

void RemoteBluetoothHost::pushState()
{
    const QSet<QString>& remotes = m_authorizer.authorized();
    // If the manager could not take the state, readyToNotify() tries again with the latest one, so
    // states missed in between are skipped.
    if (!m_latestState.isEmpty() && !remotes.isEmpty())
        m_needsResend = !m_manager->notify(m_latestState, remotes);
}

void RemoteBluetoothHost::readyToNotify()
{
    if (m_needsResend)
        pushState();
}

void RemoteBluetoothHost::refreshStatus()
{
    if (!m_isServiceAdded)
        return; // what keeps it from being there is the status
    // A paired remote counts for more than an advertising error, since it is connected already.
    const int count = int(m_authorizer.authorized().size());
    if (count > 0)
        setStatus({.kind = Status::paired, .count = count});
    else if (!m_advertisingError.isEmpty())
        setStatus({.kind = Status::bluetoothOff, .reason = "Could not advertise the remote: " + m_advertisingError});
    else
        setStatus({.kind = Status::advertising});
}

void RemoteBluetoothHost::setStatus(const Status& status)
{
    // The observer hears of changes only.
    if (m_status == status)
        return;
    m_status = status;
    m_onStatus(status);
}

}
