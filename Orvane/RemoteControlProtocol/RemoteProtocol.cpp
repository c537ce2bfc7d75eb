/*
 * Writes and reads the pairing message, a zero byte followed by the code in UTF-8: "0042" becomes
 * 00 30 30 34 32.
 */
#include "RemoteControlProtocol/RemoteProtocol.h"

#include "Core/Characters.h"

namespace Orvane {

QByteArray RemoteProtocol::pairingMessage(const QString& code)
{
    return char(pairingKind) + code.toUtf8();
}

std::optional<QString> RemoteProtocol::pairingCode(const QByteArray& message)
{
    if (message.size() < 2 || quint8(message[0]) != pairingKind)
        return {};
    return Platform::decodeUtf8(QByteArrayView(message).sliced(1));
}

}
