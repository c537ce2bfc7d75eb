#include "RemoteControlProtocol/RemoteProtocol.h"

#include <QStringDecoder>

namespace Orvane {

QByteArray RemoteProtocol::pairingMessage(const QString& code)
{
    return char(pairingKind) + code.toUtf8();
}

std::optional<QString> RemoteProtocol::pairingCode(const QByteArray& message)
{
    if (message.size() < 2 || quint8(message[0]) != pairingKind)
        return {};
    QStringDecoder decoder(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    const QString code = decoder(QByteArrayView(message).sliced(1));
    if (decoder.hasError())
        return {};
    return code;
}

}
