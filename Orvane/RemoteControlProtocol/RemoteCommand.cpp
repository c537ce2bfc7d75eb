/*
 * Translates commands to bytes and back through one table, so the order of its entries is part of
 * the protocol: moving one changes the meaning of messages. First byte 0 belongs to no command,
 * which leaves it to the pairing message.
 */
#include "RemoteControlProtocol/RemoteCommand.h"

#include <algorithm>
#include <iterator>

namespace Orvane {

namespace {

/// The command of a message is the one at its first byte, less 1. A jump has its slide in two more bytes, high first.
constexpr RemoteCommand commands[] = {
    {RemoteCommand::next},
    {RemoteCommand::back},
    {RemoteCommand::replay},
    {RemoteCommand::scrollNotes, 1},
    {RemoteCommand::scrollNotes, 0},
    {RemoteCommand::jump},
    {RemoteCommand::togglePause},
    {RemoteCommand::speak, 1},
    {RemoteCommand::speak, 0},
    {RemoteCommand::fullSlide, 1},
    {RemoteCommand::fullSlide, 0},
};

}

std::optional<RemoteCommand> RemoteCommand::jumpToSlideNumber(int number)
{
    if (number < 1)
        return {};
    return RemoteCommand{jump, number - 1};
}

QByteArray RemoteCommand::encode() const
{
    // A jump is found by its kind alone, as its slide is not in the table; others must match in
    // argument too.
    const auto same = [this](const RemoteCommand& other) { return kind == jump ? other.kind == jump : *this == other; };
    const auto place = std::find_if(std::begin(commands), std::end(commands), same) - std::begin(commands);
    // A jump to index 300 becomes 06 01 2C.
    QByteArray message(1, char(place + 1));
    if (kind == jump)
        message.append(char(argument >> 8)).append(char(argument));
    return message;
}

std::optional<RemoteCommand> RemoteCommand::decode(const QByteArray& message)
{
    // Without quint8, bytes from 128 on could turn negative where char is signed.
    const int place = message.isEmpty() ? -1 : quint8(message[0]) - 1;
    if (place < 0 || place >= std::ssize(commands))
        return {};
    RemoteCommand command = commands[place];
    // Messages that are too long are refused like those cut short.
    if (message.size() != (command.kind == jump ? 3 : 1))
        return {};
    if (command.kind == jump)
        command.argument = quint8(message[1]) << 8 | quint8(message[2]);
    return command;
}

}
