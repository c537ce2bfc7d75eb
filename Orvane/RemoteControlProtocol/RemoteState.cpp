/*
 * Packs the state of the deck into a message of 9 bytes and reads it back, refusing values that
 * contradict each other. Both directions must name the fields in the same order and widths.
 */
#include "RemoteControlProtocol/RemoteState.h"

#include "Core/Fatal.h"
#include "RemoteControlProtocol/RemoteProtocol.h"

#include <QDataStream>
#include <QIODevice>
#include <algorithm>

namespace Orvane {

// QDataStream writes and reads big-endian numbers, as the message has them.

QByteArray RemoteState::encode() const
{
    Platform::require(step >= 0 && stepCount >= 0, "a remote state needs a step");
    QByteArray message;
    // The slide numbers take two bytes each: index 300 is sent as 01 2C.
    QDataStream(&message, QIODevice::WriteOnly)
        << RemoteProtocol::stateVersion << quint8(deck) << quint16(slideIndex) << quint16(slideCount)
        << quint8(std::min(step, 255)) << quint8(std::min(stepCount, 255)) << quint8(modes.toInt());
    return message;
}

std::optional<RemoteState> RemoteState::decode(const QByteArray& message)
{
    if (message.size() != 9 && message.size() != 8) // older remotes and decks leave out the modes
        return {};
    quint8 version, deck, step, stepCount, modes;
    quint16 slideIndex, slideCount;
    // With 8 bytes there is nothing left for the modes, and QDataStream then sets them to 0.
    QDataStream(message) >> version >> deck >> slideIndex >> slideCount >> step >> stepCount >> modes;
    // Checked before the cast to Deck. The comparisons also refuse counts of 0, as no index is
    // below them.
    if (version != RemoteProtocol::stateVersion || deck > 1 || slideIndex >= slideCount || step >= stepCount)
        return {};
    return RemoteState{Deck(deck), slideIndex, slideCount, step, stepCount, Modes::fromInt(modes)};
}

}
