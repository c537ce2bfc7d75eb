/*
 * Tests the computer's side of the remote control against a pretended Bluetooth. The fixture
 * starts the host with the code 0042 and turns Bluetooth on, so each test begins with a host that
 * advertises. Devices then write codes and commands, and the tests look at the answers, the
 * commands passed on, the notifications, the status and the log. Time comes from a clock moved by
 * hand.
 */
#include "RemoteControlBluetooth/RemoteBluetoothHost.h"

#include "Core/MediaClock.h"
#include "Orvane/RemoteControlBluetooth/FakePeripheral.h"

#include <gmock/gmock.h>

using namespace Orvane;
using namespace Platform;
using State = PeripheralManager::State;
using Status = RemoteBluetoothHost::Status;

namespace {

// Global because Qt takes a plain function as message handler, and a lambda that captures the
// fixture would not convert to one.
QByteArray logged;

class RemoteBluetoothHostTest : public testing::Test {
protected:
    RemoteBluetoothHostTest()
    {
        logged.clear();
        // Installed before the host starts, so the log also covers its start.
        qInstallMessageHandler(
            [](QtMsgType, const QMessageLogContext&, const QString& line) { logged += line.toUtf8(); });
        // Calls the maker, which fills in the pointer used on the next line.
        host.start(FakePeripheral::maker(bluetooth));
        bluetooth->turnOn();
    }
    // Gives Qt its own handler back, so later tests do not write into this log.
    ~RemoteBluetoothHostTest() override { qInstallMessageHandler(nullptr); }

    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>();
    ClockScope scope{clock};
    QList<RemoteCommand> commands;
    // Declared before the host, whose callback compares with it and writes to it.
    Status status;
    RemoteBluetoothHost host{"0042", [this](const RemoteCommand& command) { commands += command; },
        [this](const Status& now) {
            // Runs in every test of this fixture: the host may report a status only if it differs
            // from the last one.
            EXPECT_NE(now, status);
            status = now;
        }};
    FakePeripheral* bluetooth = nullptr;

    const RemoteState state{RemoteState::Deck::presenter, 3, 9, 0, 1};
    const QByteArray rightCode = RemoteProtocol::pairingMessage("0042");
    const QByteArray next = RemoteCommand{RemoteCommand::next}.encode();
};

TEST_F(RemoteBluetoothHostTest, noStrangerDrivesTheTalk)
{
    host.publish(state);
    bluetooth->write("phone", rightCode);
    bluetooth->notified.clear();
    // Tries lengths from 0 to 20 with every possible first byte; the other bytes are 1.
    for (int size = 0; size <= 20; ++size)
        for (int kind = 0; kind < 256; ++kind) {
            QByteArray message(size, '\1');
            if (size > 0)
                message[0] = char(kind);
            EXPECT_EQ(bluetooth->write("stranger", message), GattResult::notAuthorized);
            // The paired phone sends only what is neither a command nor a code. A real command
            // would be obeyed, and commands must stay empty. Malformed messages are refused even
            // from the phone, yet it stays paired.
            const bool isMalformed = !RemoteCommand::decode(message) && !RemoteProtocol::pairingCode(message);
            EXPECT_TRUE(!isMalformed || bluetooth->write("phone", message) == GattResult::notAuthorized);
        }
    EXPECT_EQ(bluetooth->read("stranger"), GattResult::notAuthorized);
    EXPECT_THAT(commands, testing::IsEmpty());
    EXPECT_THAT(bluetooth->notified, testing::IsEmpty());
    EXPECT_EQ(status, (Status{.kind = Status::paired, .count = 1}));
    EXPECT_EQ(bluetooth->write("stranger", rightCode), GattResult::notAuthorized) << "after all those wrong codes";
}

TEST_F(RemoteBluetoothHostTest, obeysARemoteUntilItLeaves)
{
    // Published while nobody is paired: the host keeps the state and sends it to the phone as soon
    // as that has given the code.
    host.publish(state);
    EXPECT_EQ(status, Status{.kind = Status::advertising});
    EXPECT_EQ(bluetooth->write("phone", rightCode), GattResult::success);
    EXPECT_EQ(bluetooth->notified.last(), std::pair(state.encode(), QSet<QString>{"phone"}));
    EXPECT_EQ(bluetooth->write("phone", next), GattResult::success);
    EXPECT_THAT(commands, testing::ElementsAre(RemoteCommand{RemoteCommand::next}));

    bluetooth->write("watch", rightCode);
    EXPECT_EQ(status, (Status{.kind = Status::paired, .count = 2}));
    bluetooth->host.deviceLeft("phone");
    EXPECT_EQ(status, (Status{.kind = Status::paired, .count = 1}));
    // Leaving ends the pairing, so the phone needs the code again.
    EXPECT_EQ(bluetooth->write("phone", next), GattResult::notAuthorized);
    // The same state once more is still sent, but only to those who are left.
    host.publish(state);
    EXPECT_EQ(bluetooth->notified.last().second, QSet<QString>{"watch"});
    bluetooth->host.deviceLeft("watch");
    EXPECT_EQ(status, Status{.kind = Status::advertising});
    EXPECT_EQ(bluetooth->write("phone", rightCode), GattResult::success);
}

TEST_F(RemoteBluetoothHostTest, answersReadsFromTheirOffset)
{
    bluetooth->write("phone", rightCode);
    EXPECT_EQ(bluetooth->read("phone"), GattResult::success);
    // With no state the value is empty: offset 0 is its end and allowed, 1 lies beyond it.
    EXPECT_EQ(bluetooth->read("phone", 1), GattResult::invalidOffset) << "nothing is published yet";
    host.publish(state);
    EXPECT_EQ(bluetooth->read("phone", 2), GattResult::success);
    EXPECT_EQ(bluetooth->answer, state.encode().sliced(2));
    // The encoded state has 9 bytes. Reading from 9 gives an empty rest, which tells a device that
    // reads in pieces that it has everything; 10 is an error.
    EXPECT_EQ(bluetooth->read("phone", 9), GattResult::success);
    EXPECT_EQ(bluetooth->answer, "");
    EXPECT_EQ(bluetooth->read("phone", 10), GattResult::invalidOffset);
    EXPECT_EQ(bluetooth->read("phone", 0, RemoteProtocol::commandUUID), GattResult::notSupported);
}

TEST_F(RemoteBluetoothHostTest, sendsTheLatestStateOnceItCan)
{
    bluetooth->write("phone", rightCode);
    // Both states published now are refused. Only the later one may be sent when there is room,
    // and the second readyToNotify() finds nothing left to send.
    bluetooth->isFull = true;
    host.publish(state);
    RemoteState later = state;
    later.slideIndex = 4;
    host.publish(later);
    bluetooth->isFull = false;
    bluetooth->host.readyToNotify();
    bluetooth->host.readyToNotify();
    EXPECT_THAT(bluetooth->notified, testing::ElementsAre(std::pair(later.encode(), QSet<QString>{"phone"})));
}

TEST_F(RemoteBluetoothHostTest, saysWhyThereIsNoRemote)
{
    const std::pair<State, const char*> reasons[]{
        {State::unsupported, "This computer has no Bluetooth Low Energy"},
        {State::unauthorized, "Bluetooth is not allowed for this app"},
        {State::poweredOff, "Bluetooth is off"},
    };
    for (const auto& [state, reason] : reasons) {
        bluetooth->change(state);
        // Late events must not replace the reason: without Bluetooth, neither a leaving device nor
        // an added service brings back advertising.
        bluetooth->host.deviceLeft("phone");
        bluetooth->host.serviceAdded({}); // an answer from before
        EXPECT_EQ(status, (Status{.kind = Status::bluetoothOff, .reason = reason}));
    }
    bluetooth->turnOn();
    EXPECT_EQ(status, Status{.kind = Status::advertising});
    // Once in the fixture and once here: after a loss of power the host has to add its service
    // again.
    EXPECT_EQ(bluetooth->servicesAdded, 2);
    bluetooth->host.serviceAdded("no room");
    EXPECT_EQ(status.reason, "Could not add the service: no room");
}

TEST_F(RemoteBluetoothHostTest, advertisesAgainWhenThatHasEnded)
{
    // As long as advertising goes on, the host has nothing to log.
    clock->advance(60);
    EXPECT_EQ(logged, "");
    // Ends without an event. The host finds out by looking from time to time, and 20 seconds must
    // be enough for that.
    bluetooth->advertises = false;
    clock->advance(20);
    EXPECT_TRUE(bluetooth->advertises);
    bluetooth->host.advertisingStarted("too many");
    EXPECT_EQ(status.reason, "Could not advertise the remote: too many");
    bluetooth->host.advertisingStarted({});
    EXPECT_EQ(status, Status{.kind = Status::advertising});
}

TEST_F(RemoteBluetoothHostTest, logsNoCode)
{
    // The code as it should come, with a byte too many, without its prefix, and behind a wrong
    // first byte. A message that fails to parse may still contain the code.
    for (const QByteArray& message : {rightCode, rightCode + '\xff', QByteArray("0042"), "\x06" + rightCode})
        bluetooth->write("4A:0F:16:9C:20:71", message);
    bluetooth->write("4A:0F:16:9C:20:71", next);
    // Of the address only the first three of six parts are logged.
    EXPECT_THAT(logged.toStdString(), testing::HasSubstr("write 01 from 4A:0F:16, offset 0"));
    // The second is the first in hexadecimal, byte by byte: '0' is 30, '4' is 34 and '2' is 32.
    for (const char* code : {"0042", "30303432"})
        EXPECT_THAT(logged.toStdString(), testing::Not(testing::HasSubstr(code)));
}

}
