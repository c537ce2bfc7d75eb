/*
 * Keeps the desktop from going idle by a pair of D-Bus calls to its screen saver service. The
 * constructor sends Inhibit without waiting; its answer holds the value that UnInhibit must give
 * back, so the destructor leaves a watcher behind to do that.
 */
#include "Views/Activity.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>

namespace Platform {

static QDBusMessage callToScreenSaver(const QString& method)
{
    return QDBusMessage::createMethodCall(
        "org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver", "org.freedesktop.ScreenSaver", method);
}

Activity::Activity(const QString& reason)
    : m_inhibition(QDBusConnection::sessionBus().asyncCall(
        callToScreenSaver("Inhibit") << QCoreApplication::applicationName() << reason))
{
}

Activity::~Activity()
{
    // The watcher belongs to the application because the Activity is gone when it reports. It
    // reports from the event loop even if the answer came long ago.
    auto* const answer = new QDBusPendingCallWatcher(m_inhibition, qApp); // it may still be under way
    QObject::connect(answer, &QDBusPendingCallWatcher::finished, answer, [answer] {
        if (!answer->isError())
            QDBusConnection::sessionBus().send(callToScreenSaver("UnInhibit") << answer->reply().arguments().value(0));
        answer->deleteLater();
    });
}

}
