/*
 * Pins the bytes of the remote control's messages: commands, the state and the pairing code are
 * encoded and compared with hex, then decoded again. Every test also feeds malformed bytes, which
 * have to decode to nothing rather than to a guess.
 */
#include "RemoteControlProtocol/RemoteCommand.h"
#include "RemoteControlProtocol/RemoteProtocol.h"
#include "RemoteControlProtocol/RemoteState.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

QByteArray bytes(const char* hex)
{
    // fromHex() skips characters that are not hex digits, so spaces may separate the fields.
    return QByteArray::fromHex(hex);
}

}

TEST(RemoteCommand, isOneMessageOfItsExactLength)
{
    // The two directions of a switch have a first byte each and share one command with the value 1
    // or 0. Only a jump has a payload, 16 bits with the high byte first: 01 2c is 300.
    const std::pair<const char*, RemoteCommand> cases[] = {
        {"01", {RemoteCommand::next}},
        {"02", {RemoteCommand::back}},
        {"03", {RemoteCommand::replay}},
        {"04", {RemoteCommand::scrollNotes, 1}},
        {"05", {RemoteCommand::scrollNotes, 0}},
        {"06 01 2c", {RemoteCommand::jump, 300}},
        {"07", {RemoteCommand::togglePause}},
        {"08", {RemoteCommand::speak, 1}},
        {"09", {RemoteCommand::speak, 0}},
        {"0a", {RemoteCommand::fullSlide, 1}},
        {"0b", {RemoteCommand::fullSlide, 0}},
    };
    for (const auto& [hex, command] : cases) {
        EXPECT_EQ(command.encode(), bytes(hex)) << hex;
        EXPECT_EQ(RemoteCommand::decode(bytes(hex)), command) << hex;
    }
    // The length has to fit exactly: a byte after "next" is refused, and so is a jump with one or
    // three bytes of payload.
    for (const char* hex : {"", "00", "0c", "ff", "01 00", "06 01", "06 00 01 00"})
        EXPECT_FALSE(RemoteCommand::decode(bytes(hex))) << hex;
    // Slide numbers count from 1 but a jump counts from 0, so number 0 has no command.
    EXPECT_EQ(RemoteCommand::jumpToSlideNumber(1), (RemoteCommand{RemoteCommand::jump, 0}));
    EXPECT_FALSE(RemoteCommand::jumpToSlideNumber(0));
}

TEST(RemoteState, isNineBytesAndChecked)
{
    const RemoteState state{
        RemoteState::Deck::publicVersion, 300, 301, 2, 5, RemoteState::speechPaused | RemoteState::essayNotes};
    EXPECT_EQ(state.encode(), bytes("01 01 012c 012d 02 05 0a"));
    EXPECT_EQ(RemoteState::decode(state.encode()), state);

    // The last byte, the modes, may be missing: eight bytes decode as a state without modes, while
    // seven or ten are refused below.
    RemoteState withoutModes = state;
    withoutModes.modes = {};
    EXPECT_EQ(RemoteState::decode(state.encode().chopped(1)), withoutModes);

    const char* wrong[] = {
        "02 00 0000 0001 00 01 00", // version
        "01 02 0000 0001 00 01 00", // deck
        "01 00 0000 0000 00 01 00", // no slide
        "01 00 0005 0005 00 01 00", // a slide behind the last
        "01 00 0000 0001 00 00 00", // no step
        "01 00 0000 0001 ff ff 00", // more steps than fit
        "01 00 0000 0001 00",
        "01 00 0000 0001 00 01 00 00",
    };
    for (const char* hex : wrong)
        EXPECT_FALSE(RemoteState::decode(bytes(hex))) << hex;
}

TEST(RemoteProtocol, pairingMessagesCarryACode)
{
    EXPECT_EQ(RemoteProtocol::pairingMessage("0042"), bytes("00 30303432"));
    EXPECT_EQ(RemoteProtocol::pairingCode(bytes("00 30303432")), QString("0042"));
    for (const char* hex : {"", "00", "00 ff", "01 30"})
        EXPECT_FALSE(RemoteProtocol::pairingCode(bytes(hex))) << hex;
}
