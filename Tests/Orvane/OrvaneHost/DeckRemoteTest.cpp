/*
 * Drives a deck through a remote whose Bluetooth is a fake, then looks at the deck's state and at
 * the line over its slides. What the test writes to the fake arrives like a phone's message, and
 * what the remote sends back is kept in `notified`. The second test needs no fake: it moves a
 * clock by hand to see when a window starts its remote.
 */
#include "OrvaneHost/DeckRemote.h"

#include "Core/MediaClock.h"
#include "Orvane/RemoteControlBluetooth/FakePeripheral.h"
#include "OrvaneHost/DeckHost.h"
#include "OrvaneLayers/TextLayer.h"
#include "RemoteControlBluetooth/RemoteCodeStore.h"

#include <QTest>
#include <gtest/gtest.h>

using namespace Orvane;

namespace {

/// The line about the remote over the window.
std::string badge(DeckController& deck)
{
    // Takes the first text layer right under the root and does not look deeper; without one the
    // badge counts as empty.
    for (const CALayerPtr& layer : deck.presenter().rootLayer()->sublayers())
        if (const auto* text = dynamic_cast<const TextLayer*>(layer.get()))
            return text->text().toStdString();
    return {};
}

}

TEST(DeckRemote, drivesTheTalkAndShowsTheCodeToItsSpeakerOnly)
{
    Platform::Settings::standard().set(RemoteCodeStore::key, "0042");
    DeckController deck({.mode = PresentationMode::presenter});
    deck.presenter().resize(1500, 860, 1);
    FakePeripheral* bluetooth = nullptr;
    // The maker fills in `bluetooth` while the remote is built, so the pointer is null before this
    // line, and nothing here uses it after the remote is gone.
    auto remote = std::make_unique<DeckRemote>(deck, FakePeripheral::maker(bluetooth));
    EXPECT_EQ(deck.state().remote, RemoteIndicator{RemoteIndicator::Waiting{"0042"}});
    EXPECT_EQ(badge(deck), "Remote code 0042: starting");
    bluetooth->turnOn();
    // With the slide alone in view the code has to vanish, and it comes back with the notes.
    deck.toggleSlideFocus();
    EXPECT_EQ(badge(deck), "");
    deck.toggleSlideFocus();
    EXPECT_EQ(badge(deck), "Remote code 0042: waiting for a phone or watch");

    bluetooth->write("phone", RemoteProtocol::pairingMessage("0042"));
    EXPECT_EQ(deck.state().remote, RemoteIndicator{RemoteIndicator::Paired{1}});
    EXPECT_EQ(badge(deck), "");
    bluetooth->write("phone", RemoteCommand{RemoteCommand::jump, 5}.encode());
    EXPECT_EQ(deck.state().slideIndex, 5);
    // The phone is told of the jump too: the last message sent decodes to the state the presenter
    // has now.
    EXPECT_EQ(RemoteState::decode(bluetooth->notified.last().first), deck.presenter().remoteState());

    bluetooth->change(Platform::PeripheralManager::State::poweredOff);
    EXPECT_EQ(deck.state().remote, RemoteIndicator{RemoteIndicator::Off{"Bluetooth is off"}});
    EXPECT_EQ(badge(deck), "Remote off: Bluetooth is off");
    remote.reset();
    // The deck outlives its remote, so this step must not reach into the destroyed one.
    deck.next();
}

TEST(DeckRemote, startsASecondAfterItsWindowUnlessItIsSwitchedOff)
{
    const auto clock = std::make_shared<Platform::HandClock>();
    // The scope stands before the windows are made, so that their delay runs on this clock.
    const Platform::ClockScope scope(clock);
    for (const bool isEnabled : {true, false}) {
        DeckHost window({.mode = PresentationMode::presenter, .remoteEnabled = isEnabled});
        clock->advance(0.9);
        EXPECT_EQ(window.controller().state().remote, RemoteIndicator());
        // Now 1.1 seconds have passed, after 0.9 at the first look: one check on either side of
        // the second.
        clock->advance(0.2);
        const QString reason = "This computer has no Bluetooth Low Energy"; // as in all tests
        const auto expected = isEnabled ? RemoteIndicator{RemoteIndicator::Off{reason}} : RemoteIndicator();
        // Moving the clock does not bring the answer about Bluetooth, so this waits in real time;
        // for the window with its remote switched off the condition holds at once.
        EXPECT_TRUE(QTest::qWaitFor([&] { return window.controller().state().remote == expected; }));
    }
}
