/*
 * Asks the desktop's file manager over D-Bus to show an item and returns at once. If the call
 * fails, the folder that holds the item is opened instead.
 */
#include "Views/FileManager.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDesktopServices>
#include <QFileInfo>
#include <QUrl>

namespace Platform {

void showInFileManager(const QString& path)
{
    const QFileInfo file(path);
    QDBusMessage show = QDBusMessage::createMethodCall(
        "org.freedesktop.FileManager1", "/org/freedesktop/FileManager1", "org.freedesktop.FileManager1", "ShowItems");
    // Absolute, since the file manager has a working directory of its own.
    show << QStringList(QUrl::fromLocalFile(file.absoluteFilePath()).toString(QUrl::FullyEncoded)) << QString();
    // It has no parent and deletes itself after the answer.
    auto* const answer = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(show));
    QObject::connect(answer, &QDBusPendingCallWatcher::finished, answer, [answer, folder = file.absolutePath()] {
        if (answer->isError())
            QDesktopServices::openUrl(QUrl::fromLocalFile(folder));
        answer->deleteLater();
    });
}

}
