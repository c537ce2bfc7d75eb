#include "BrovikCore/Desktop/Mail.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusUnixFileDescriptor>
#include <QDesktopServices>
#include <QFile>

namespace BrovikKit::Email {

namespace {

using Files = QList<QDBusUnixFileDescriptor>;

/// Through the desktop, which asks for the files themselves: a mail program in a sandbox could not open their paths.
bool composeOnDesktop(const Mail::Message& message)
{
    qDBusRegisterMetaType<Files>();
    QVariantMap options{{"address", message.recipient}, {"subject", message.subject}, {"body", message.body}};
    if (message.attachment) {
        QFile file(message.attachment->toLocalFile());
        if (!file.open(QIODevice::ReadOnly))
            return false;
        options["attachment_fds"] = QVariant::fromValue(Files{QDBusUnixFileDescriptor(file.handle())});
    }
    QDBusMessage call = QDBusMessage::createMethodCall("org.freedesktop.portal.Desktop",
        "/org/freedesktop/portal/desktop", "org.freedesktop.portal.Email", "ComposeEmail");
    call << QString() << options;
    constexpr int patience = 3000; // milliseconds; it answers before the mail program is there
    return QDBusConnection::sessionBus().call(call, QDBus::Block, patience).type() == QDBusMessage::ReplyMessage;
}

}

Payload payload(const Mail::Message& message)
{
    Payload payload{{message.recipient}, message.subject, {message.body}};
    if (message.attachment)
        payload.items.append(*message.attachment);
    return payload;
}

QUrl link(const Mail::Message& message)
{
    // Everything is encoded, so that no text can add a field.
    const auto encoded = [](const QString& text) { return QString::fromLatin1(QUrl::toPercentEncoding(text)); };
    QString address = encoded(message.recipient);
    return QUrl(QString("mailto:%1?subject=%2&body=%3")
                    .arg(address.replace("%40", "@"), encoded(message.subject), encoded(message.body)),
        QUrl::StrictMode);
}

bool compose(const Mail::Message& message)
{
    return composeOnDesktop(message) || (!message.attachment && QDesktopServices::openUrl(link(message)));
}

}
