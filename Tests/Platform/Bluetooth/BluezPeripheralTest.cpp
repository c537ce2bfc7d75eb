/*
 * Runs a real PeripheralManager against a mock of BlueZ on a private message bus. A test asks the
 * mock to act as adapter or remote device, the manager passes what arrives to the Listener, and
 * the checks compare what the listener and the mock have recorded. Nearly everything arrives
 * through the event loop, so the tests wait for conditions with qWaitFor() instead of reading
 * results at once.
 */
#include "Bluetooth/PeripheralManager.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDBusPendingCall>
#include <QProcess>
#include <QTest>
#include <gmock/gmock.h>

using namespace Platform;

namespace {

using State = PeripheralManager::State;

/// Notes what it hears.
struct Listener final : PeripheralManager::Delegate {
    void stateChanged() override { }
    // Without an error the bare word is noted; an error text would be glued to it and spoil the
    // comparison.
    void serviceAdded(const QString& error) override { answers += "service" + error; }
    void advertisingStarted(const QString& error) override { answers += "advertising" + error; }
    GattResult read(const GattRequest& request, QByteArray& answer) override
    {
        requests += request.device + " reads " + request.characteristic;
        // The answer starts at the requested offset: after a write of the bytes 0, 1, 2, a read at
        // offset 1 gives 1, 2.
        answer = value.mid(request.offset);
        return result;
    }
    GattResult write(const GattRequest& request, const QByteArray& written) override
    {
        requests += request.device + " writes " + request.characteristic;
        // What was written last is what the next read returns.
        value = written;
        return result;
    }
    void deviceLeft(const QString& device) override { left += device; }
    // Counted rather than flagged, so that a test can note the number, cause something and wait
    // for an increase.
    void readyToNotify() override { ++timesReady; }

    QStringList answers, requests, left;
    int timesReady = 0;
    QByteArray value;
    // The verdict on every request from now on; a test changes it to see which D-Bus error the
    // device gets.
    GattResult result = GattResult::success;
};

/// The peripheral on a message bus of its own, with a mock of BlueZ beside it.
class BluezPeripheralTest : public testing::Test {
protected:
    // Starts the bus and makes its address that of the system bus. This has to happen before
    // anything connects to the system bus, or the connection would go to the machine's real one.
    // The session configuration lets any client own a name, which the mock needs for org.bluez.
    static void SetUpTestSuite()
    {
        bus = new QProcess; // one for all tests: the bus library remembers its first address
        bus->start("dbus-daemon", {"--session", "--nofork", "--print-address"});
        if (bus->waitForReadyRead())
            qputenv("DBUS_SYSTEM_BUS_ADDRESS", bus->readLine().trimmed());
    }

    static void TearDownTestSuite()
    {
        bus->kill();
        bus->waitForFinished();
        delete bus;
    }

    // The manager is made before the mock starts, so each test also checks that it copes with a
    // bus without BlueZ and notices when org.bluez appears later.
    void SetUp() override
    {
        constexpr const char* python = "/usr/bin/python3"; // the one that Debian's packages are for
        if (QProcess::execute(python, {"-c", "import dbusmock"}) != 0)
            GTEST_SKIP() << "python3-dbusmock is not installed";
        connection = QDBusConnection::connectToBus(QDBusConnection::SystemBus, "test");
        manager = PeripheralManager::make(listener);
        // No events have been handled since make(), so the manager cannot have an answer yet.
        EXPECT_EQ(manager->state(), State::unknown);
        EXPECT_TRUE(QTest::qWaitFor([&] { return manager->state() == State::unsupported; }));

        bluez.setStandardOutputFile(QProcess::nullDevice());
        bluez.start(python, {"-m", "dbusmock", "--template", FAKE_BLUEZ});
        ASSERT_TRUE(QTest::qWaitFor([&] { return connection.interface()->isServiceRegistered("org.bluez").value(); }));
    }

    // Runs after a skipped SetUp() too; killing a process that was never started does nothing.
    void TearDown() override
    {
        bluez.kill();
        bluez.waitForFinished();
        QDBusConnection::disconnectFromBus("test");
    }

    // Sends a question to the mock and handles events until the reply is there. A blocking call
    // would stop this thread's event loop, which the manager needs to answer requests that the
    // mock makes in the meantime.
    template <class... Arguments> QDBusMessage ask(const QString& method, const Arguments&... arguments)
    {
        auto question = QDBusMessage::createMethodCall("org.bluez", "/", "org.bluez.Mock", method);
        // The D-Bus type of each argument follows from its C++ type, which is why callers write
        // QString("c0") and ushort(1) instead of plain literals.
        question.setArguments({QVariant::fromValue(arguments)...});
        const QDBusPendingCall answer = connection.asyncCall(question);
        EXPECT_TRUE(QTest::qWaitFor([&] { return answer.isFinished(); }));
        return answer.reply();
    }
    // Empty when the reply is not an error.
    template <class... Arguments> std::string errorOf(const Arguments&... question)
    {
        return ask(question...).errorName().toStdString();
    }

    // Brings up an adapter and adds a service with c0 for writing and c1 for reading and
    // notifying. The same service is added twice, and both calls have to succeed.
    void offerService(bool hasOneChannel = false)
    {
        ask("AddLowEnergyAdapter", hasOneChannel);
        EXPECT_TRUE(QTest::qWaitFor([&] { return manager->state() == State::poweredOn; }));
        manager->addService({"5e", {{"c0", {"write"}}, {"c1", {"read", "notify"}}}});
        manager->addService({"5e", {{"c0", {"write"}}, {"c1", {"read", "notify"}}}});
        EXPECT_TRUE(QTest::qWaitFor([&] { return listener.answers == QStringList({"service", "service"}); }));
    }

    QDBusObjectPath connectDevice(const QString& address)
    {
        // Noted before the device connects, since the signal may already arrive while ask()
        // handles events.
        const int timesReady = listener.timesReady;
        const auto path = ask("AddDevice", adapter, address, QString("device")).arguments().value(0).toString();
        ask("ConnectDevice", adapter, address);
        EXPECT_TRUE(QTest::qWaitFor([&] { return listener.timesReady > timesReady; }));
        return QDBusObjectPath(path);
    }

    // The mock's answer is everything the device has received so far, joined: "1" and then "3"
    // read "13". The comparison is exact, so a value sent to the wrong device shows up as well.
    bool receives(const QDBusObjectPath& device, const QByteArray& values)
    {
        return QTest::qWaitFor([&] { return ask("Received", device).arguments().value(0) == values; });
    }

    const QString adapter = "hci0", phone = "4A:00:00:00:00:01", stranger = "4A:00:00:00:00:02";
    inline static QProcess* bus = nullptr;
    QProcess bluez;
    // A placeholder name without a connection behind it, until SetUp() replaces it.
    QDBusConnection connection{"none"};
    Listener listener;
    // Declared after the listener and so destroyed before it.
    std::unique_ptr<PeripheralManager> manager;
};

TEST_F(BluezPeripheralTest, isFoundAndAnswers)
{
    offerService();
    manager->startAdvertising("Orvane");
    EXPECT_TRUE(QTest::qWaitFor([&] { return listener.answers.contains("advertising"); }));
    const auto advertised = qdbus_cast<QVariantMap>(ask("Advertised").arguments().value(0));
    EXPECT_EQ(advertised["LocalName"], "Orvane");
    EXPECT_EQ(advertised["ServiceUUIDs"], QStringList("5e"));
    EXPECT_TRUE(manager->isAdvertising());
    // Here the mock ends the advertising, and the manager has to notice without having asked for
    // it.
    ask("StopAdvertising");
    EXPECT_FALSE(manager->isAdvertising());

    const QDBusObjectPath device = connectDevice(phone);
    EXPECT_EQ(errorOf("Write", device, QString("c0"), QByteArray("\0\1\2", 3)), "");
    // This write is refused before the delegate hears of it: the requests compared below hold one
    // write and one read only.
    EXPECT_THAT(errorOf("Forge", device, QString("c0"), QByteArray("x")), testing::HasSubstr(".Error.Unknown"));
    EXPECT_EQ(ask("Read", device, QString("c1"), ushort(1)).arguments().value(0), QByteArray("\1\2"));
    EXPECT_EQ(listener.requests, QStringList({phone + " writes c0", phone + " reads c1"}));
    const std::pair<GattResult, const char*> errors[]{
        {GattResult::notSupported, "org.bluez.Error.NotSupported"},
        {GattResult::invalidOffset, "org.bluez.Error.InvalidOffset"},
        {GattResult::notAuthorized, "org.bluez.Error.NotAuthorized"},
    };
    // Reads and writes have to translate a delegate's result into the same error name.
    for (const auto& [result, name] : errors) {
        listener.result = result;
        EXPECT_EQ(errorOf("Read", device, QString("c1"), ushort(0)), name);
        EXPECT_EQ(errorOf("Write", device, QString("c0"), QByteArray()), name);
    }

    // The adapter goes while the phone is still connected, so the manager itself has to report the
    // phone as gone.
    ask("RemoveAdapterWithDevices", adapter);
    EXPECT_TRUE(QTest::qWaitFor([&] { return manager->state() == State::unsupported; }));
    EXPECT_EQ(listener.left, QStringList(phone));
    manager.reset();
    EXPECT_TRUE(QTest::qWaitFor([&] { return errorOf("Advertised") == "org.freedesktop.DBus.Error.ServiceUnknown"; }));
}

TEST_F(BluezPeripheralTest, notifiesNobodyElse)
{
    offerService();
    const QDBusObjectPath first = connectDevice(phone);
    ask("Subscribe", first, QString("c1"));
    EXPECT_TRUE(manager->notify("1", {phone}));
    EXPECT_TRUE(receives(first, "1"));

    const QDBusObjectPath second = connectDevice(stranger);
    EXPECT_FALSE(manager->notify("2", {phone})) << "the stranger may listen to the same channel";
    // Once the stranger has subscribed too, a value can go to the phone alone. The refused "2" was
    // not kept for later, so the phone has "13".
    ask("Subscribe", second, QString("c1"));
    EXPECT_TRUE(manager->notify("3", {phone}));
    EXPECT_TRUE(receives(first, "13"));
    EXPECT_TRUE(manager->notify("4", {phone, stranger}));
    // The stranger has only "4", which shows that "3" did not reach it.
    EXPECT_TRUE(receives(second, "4"));

    // Unsubscribing counts as leaving, even without a disconnection.
    ask("Unsubscribe", first);
    EXPECT_TRUE(QTest::qWaitFor([&] { return listener.left == QStringList(phone); }));
}

// With one channel for all, a value reaches every subscriber, so notify() has to refuse unless all
// of them are named.
TEST_F(BluezPeripheralTest, notifiesNobodyElseOverASharedChannel)
{
    offerService(true);
    const QDBusObjectPath first = connectDevice(phone), second = connectDevice(stranger);
    const QString mouse = "4A:00:00:00:00:03";
    // The mouse is connected but paired and never subscribes. It must not hold up the notification
    // below, which does not name it.
    ask("MarkPaired", connectDevice(mouse));
    ask("Subscribe", first, QString("c1"));
    ask("Subscribe", second, QString("c1"));
    EXPECT_FALSE(manager->notify("1", {phone}));
    EXPECT_TRUE(manager->notify("2", {phone, stranger}));
    EXPECT_TRUE(receives(second, "2"));

    const int timesReady = listener.timesReady;
    ask("DisconnectDevice", adapter, stranger);
    // A departure has to be followed by readyToNotify(), the cue that a refused value may be tried
    // again: with the stranger gone, the phone alone is a valid audience.
    EXPECT_TRUE(QTest::qWaitFor([&] { return listener.timesReady > timesReady; }));
    EXPECT_EQ(listener.left, QStringList(stranger));
    EXPECT_TRUE(manager->notify("3", {phone}));
    EXPECT_TRUE(receives(first, "23"));
}

}
