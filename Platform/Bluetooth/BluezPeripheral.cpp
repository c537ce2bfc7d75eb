/*
 * Offers one service to devices nearby by showing BlueZ a tree of objects under one path. Each
 * change in `BluezObjects` runs `followAdapters`, which picks the adapter, then `followDevices`,
 * which depends on it. `addService` fills `m_offered` and registers it, `startAdvertising` builds
 * on that, and BlueZ calls back into `handleMessage` for reads, writes and channels. `notify`
 * sends values by a signal or through those channels, depending on who is connected.
 */
#include "Bluetooth/BluezPeripheral.h"

#include <QDBusArgument>
#include <QDBusMetaType>
#include <QDBusPendingCallWatcher>
#include <QUuid>
#include <algorithm>
#include <sys/socket.h>

namespace Platform {

namespace {

const QString root = QStringLiteral("/peripheral");
const QString advertisement = root + QStringLiteral("/advertisement");

const QString adapterInterface = QStringLiteral("org.bluez.Adapter1");
const QString deviceInterface = QStringLiteral("org.bluez.Device1");
const QString servicesInterface = QStringLiteral("org.bluez.GattManager1");
const QString advertisingInterface = QStringLiteral("org.bluez.LEAdvertisingManager1"); // of Low Energy adapters only
const QString characteristicInterface = QStringLiteral("org.bluez.GattCharacteristic1");

/// The device at /org/bluez/hci0/dev_4A_0F_16_9C_20_71 has the address 4A:0F:16:9C:20:71.
QString addressFrom(const QString& path)
{
    // A path without "/dev_" gives an empty address, which `answer` relies on to turn a request
    // down.
    return path.section(QStringLiteral("/dev_"), 1).replace('_', ':');
}

/// BlueZ knows the numbers on the air by these names.
QDBusMessage answerWith(GattResult result, const QDBusMessage& request, const QVariantList& values = {})
{
    // Values go out with success only. A new result without a case of its own would be answered as
    // success.
    switch (result) {
    case GattResult::success:
        break;
    case GattResult::notSupported:
        return request.createErrorReply(QStringLiteral("org.bluez.Error.NotSupported"), {});
    case GattResult::invalidOffset:
        return request.createErrorReply(QStringLiteral("org.bluez.Error.InvalidOffset"), {});
    case GattResult::notAuthorized:
        return request.createErrorReply(QStringLiteral("org.bluez.Error.NotAuthorized"), {});
    }
    return request.createReply(values);
}

}

std::unique_ptr<PeripheralManager> PeripheralManager::make(Delegate& delegate)
{
    return std::make_unique<BluezPeripheral>(delegate);
}

BluezPeripheral::BluezPeripheral(Delegate& delegate)
    : m_delegate(delegate)
    , m_bus(QDBusConnection::connectToBus(QDBusConnection::SystemBus, QUuid::createUuid().toString()))
    , m_bluez(m_bus, [this] {
        // The adapter comes first, since `followDevices` selects by its path. Neither runs before
        // the constructor is done, because `BluezObjects` reports from the event loop.
        followAdapters();
        followDevices();
    })
{
    // Without these two, Qt could not put `m_offered` into a reply.
    qDBusRegisterMetaType<BusInterfaces>();
    qDBusRegisterMetaType<BusObjects>();
    m_bus.registerVirtualObject(root, this, QDBusConnection::SubPath);
}

BluezPeripheral::~BluezPeripheral()
{
    // Qt's list of connections holds a reference of its own. Once that is dropped, the connection
    // closes with the last copies, `m_bus` and the one in `m_bluez`.
    QDBusConnection::disconnectFromBus(m_bus.name());
}

/// Takes the first adapter that is on, else the first one.
void BluezPeripheral::followAdapters()
{
    const QString adapterBefore = std::exchange(m_adapter, {});
    // Stays when no usable adapter turns up. As the state is never `unknown` after this, the first
    // run reports a change in any case.
    const State stateBefore = std::exchange(
        m_state, m_bluez.error().type() == QDBusError::AccessDenied ? State::unauthorized : State::unsupported);
    for (const auto& [path, interfaces] : m_bluez.all().asKeyValueRange()) {
        const bool isOn = interfaces.value(adapterInterface).value(QStringLiteral("Powered")).toBool();
        const bool isUsable = interfaces.contains(adapterInterface) && interfaces.contains(advertisingInterface);
        // With hci0 off and hci1 on, hci0 is taken first and then replaced by hci1, where the loop
        // ends. With both off, hci1 is skipped and hci0 stays.
        if (!isUsable || (!m_adapter.isEmpty() && !isOn))
            continue;
        m_adapter = path.path();
        m_state = isOn ? State::poweredOn : State::poweredOff;
        if (isOn)
            break;
    }

    if (m_state != stateBefore || m_adapter != adapterBefore) {
        m_isAdvertising = false;
        m_delegate.stateChanged();
    }
}

void BluezPeripheral::followDevices()
{
    const auto devicesBefore = std::exchange(m_devices, {});
    for (const auto& [path, interfaces] : m_bluez.all().asKeyValueRange()) {
        const QVariantMap device = interfaces.value(deviceInterface);
        // The slash keeps hci1 from matching the devices of hci10.
        if (device.value(QStringLiteral("Connected")).toBool() && path.path().startsWith(m_adapter + '/'))
            m_devices[addressFrom(path.path())] = device.value(QStringLiteral("Paired")).toBool();
    }
    for (const QString& device : devicesBefore.keys())
        if (!m_devices.contains(device))
            removeDevice(device);
    // A device that came, left or was paired can change which way `notify` may take, so a refused
    // value gets another chance.
    if (m_devices != devicesBefore)
        m_delegate.readyToNotify();
}

// Called when the device disconnects and when its channel is closed from the other end. If the
// channel closes first, the delegate hears of the same device twice.
void BluezPeripheral::removeDevice(const QString& device)
{
    m_channels.erase(device);
    m_delegate.deviceLeft(device);
}

/// Hands the service an object of ours, in place of what it may still have from before.
void BluezPeripheral::publish(const QString& manager, const QString& kind, const QString& path,
    const std::function<void(const QString& error)>& done)
{
    const auto call = [&](const QString& method, const QVariantList& arguments) {
        QDBusMessage message
            = QDBusMessage::createMethodCall(QStringLiteral("org.bluez"), m_adapter, manager, method + kind);
        message.setArguments(arguments);
        return m_bus.asyncCall(message);
    };
    const auto object = QVariant::fromValue(QDBusObjectPath(path));
    // The answer is ignored, as it is an error whenever nothing was registered before. Both calls
    // go over one connection and arrive in this order, so there is no need to wait.
    call(QStringLiteral("Unregister"), {object});
    auto* const answer = new QDBusPendingCallWatcher(call(QStringLiteral("Register"), {object, QVariantMap()}), this);
    connect(answer, &QDBusPendingCallWatcher::finished, this, [answer, done] {
        answer->deleteLater();
        done(answer->isError() ? answer->error().message() : QString());
    });
}

void BluezPeripheral::addService(const GattService& service)
{
    const QString path = root + QStringLiteral("/service");
    // Replaces the whole tree, an advertisement included, so `startAdvertising` belongs after this
    // call. BlueZ fetches the tree with GetManagedObjects while it registers the application.
    m_offered = {{QDBusObjectPath(path),
        {{QStringLiteral("org.bluez.GattService1"),
            {{QStringLiteral("UUID"), service.uuid}, {QStringLiteral("Primary"), true}}}}}};
    for (int i = 0; i < std::ssize(service.characteristics); ++i) {
        const auto& [uuid, uses] = service.characteristics[i];
        const QString place = path + QStringLiteral("/characteristic%1").arg(i);
        QVariantMap properties{
            {QStringLiteral("UUID"), uuid},
            {QStringLiteral("Service"), QVariant::fromValue(QDBusObjectPath(path))},
            {QStringLiteral("Flags"), uses},
        };
        if (uses.contains(QStringLiteral("notify"))) {
            m_notifying = place;
            properties[QStringLiteral("NotifyAcquired")] = false; // offers channels
        }
        m_offered[QDBusObjectPath(place)][characteristicInterface] = properties;
    }
    publish(servicesInterface, QStringLiteral("Application"), root,
        [this](const QString& error) { m_delegate.serviceAdded(error); });
}

void BluezPeripheral::startAdvertising(const QString& name)
{
    // Needs `addService` first: an empty map has no first entry. The object of the service has
    // just one interface, so the first is the right one.
    const auto service = m_offered.value(QDBusObjectPath(root + QStringLiteral("/service"))).first();
    m_offered[QDBusObjectPath(advertisement)][QStringLiteral("org.bluez.LEAdvertisement1")] = {
        {QStringLiteral("Type"), QStringLiteral("peripheral")},
        {QStringLiteral("ServiceUUIDs"), QStringList(service.value(QStringLiteral("UUID")).toString())},
        {QStringLiteral("LocalName"), name},
        {QStringLiteral("Discoverable"), true},
    };
    // Holds from the request on; the answer takes it back if there was an error.
    m_isAdvertising = true;
    publish(advertisingInterface, QStringLiteral("Advertisement"), advertisement, [this](const QString& error) {
        m_isAdvertising = error.isEmpty();
        m_delegate.advertisingStarted(error);
    });
}

bool BluezPeripheral::notify(const QByteArray& value, const QSet<QString>& devices)
{
    // A changed property reaches every device that wants notifications. One that this computer is paired with, such as
    // the presenter's mouse, is no stranger.
    const auto devicesNow = m_devices.asKeyValueRange();
    // Say A is in `devices`, B is paired and C is neither. With A and B connected the signal is
    // used; once C connects, it could get the value too, so only channels will do.
    const bool hasStrangers = std::any_of(devicesNow.begin(), devicesNow.end(),
        [&](const auto& device) { return !device.second && !devices.contains(device.first); });
    if (!hasStrangers) {
        QDBusMessage signal = QDBusMessage::createSignal(
            m_notifying, QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("PropertiesChanged"));
        signal << characteristicInterface << QVariantMap{{QStringLiteral("Value"), value}} << QStringList();
        return m_bus.send(signal);
    }
    // BlueZ 5.66 opens one channel for all devices together, later ones open one for each.
    if (m_channels.size() < 2)
        return false;
    // Writing to a socket whose other end is closed would raise SIGPIPE and end the program;
    // MSG_NOSIGNAL turns that into an error.
    for (const auto& [device, channel] : m_channels)
        if (devices.contains(device))
            ::send(channel.end.fileDescriptor(), value.data(), value.size(), MSG_NOSIGNAL);
    return true;
}

bool BluezPeripheral::handleMessage(const QDBusMessage& call, const QDBusConnection& bus)
{
    // `false` leaves the call to Qt, which answers with an error. While the service is away, its
    // name is empty and matches no sender.
    if (call.service() != m_bluez.owner())
        return false; // nobody else speaks for devices
    // Runs even when no reply is wanted, as a write still has to reach the delegate.
    const QDBusMessage reply = answer(call);
    return !call.isReplyRequired() || bus.send(reply);
}

QDBusMessage BluezPeripheral::answer(const QDBusMessage& request)
{
    const QString method = request.member();
    const QVariantList arguments = request.arguments();
    const BusInterfaces object = m_offered.value(QDBusObjectPath(request.path()));
    if (method == QLatin1String("GetManagedObjects") && request.path() == root)
        return request.createReply(QVariant::fromValue(m_offered));
    if (method == QLatin1String("GetAll"))
        return request.createReply(object.value(arguments.value(0).toString()));
    if (method == QLatin1String("Release")) {
        m_isAdvertising = false;
        return request.createReply();
    }

    // The options stand last: alone for ReadValue and AcquireNotify, after the value for
    // WriteValue. With no arguments the index is -1, `value` gives an empty variant, and the
    // missing device ends the request below.
    const auto options = qdbus_cast<QVariantMap>(arguments.value(arguments.size() - 1));
    const GattRequest gatt{
        .device = addressFrom(options.value(QStringLiteral("device")).value<QDBusObjectPath>().path()),
        .characteristic = object.value(characteristicInterface).value(QStringLiteral("UUID")).toString(),
        .offset = options.value(QStringLiteral("offset")).toInt(),
    };
    if (gatt.device.isEmpty()) // then nobody could tell a stranger from a friend
        return answerWith(GattResult::notAuthorized, request);
    if (method == QLatin1String("WriteValue"))
        return answerWith(m_delegate.write(gatt, arguments.value(0).toByteArray()), request);
    if (method == QLatin1String("ReadValue")) {
        QByteArray value;
        const GattResult result = m_delegate.read(gatt, value);
        return answerWith(result, request, {value});
    }
    if (method == QLatin1String("AcquireNotify"))
        return openChannel(request, gatt.device);
    return answerWith(GattResult::notSupported, request);
}

QDBusMessage BluezPeripheral::openChannel(const QDBusMessage& request, const QString& device)
{
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_NONBLOCK | SOCK_CLOEXEC, 0, ends) != 0)
        return answerWith(GattResult::notSupported, request);
    QDBusUnixFileDescriptor ours, theirs;
    // `giveFileDescriptor` takes ownership without a duplicate. Our copy of `theirs` therefore
    // closes once the reply is gone; the far end is then held by BlueZ alone, so its closing is
    // noticed here.
    ours.giveFileDescriptor(ends[0]);
    theirs.giveFileDescriptor(ends[1]);
    // An earlier channel goes as a whole: members are destroyed in reverse order, so its notifier
    // stops before its descriptor closes.
    m_channels.erase(device);
    // The end of the stream makes a socket readable, and no data is expected from the other end,
    // so readable is taken as closed.
    auto closed = std::make_unique<QSocketNotifier>(ends[0], QSocketNotifier::Read);
    connect(closed.get(), &QSocketNotifier::activated, this, [this, device] { removeDevice(device); });
    m_channels[device] = {std::move(ours), std::move(closed)};

    constexpr ushort longestValue = 512;
    return request.createReply({QVariant::fromValue(theirs), QVariant::fromValue(longestValue)});
}

}
