/*
 * Sends one request to the feedback service over the session bus without waiting for an answer, so
 * callers do not learn whether it was carried out.
 */
#include "BrovikCore/Input/Haptics.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>

void BrovikKit::Haptics::perform(Haptic haptic)
{
    QDBusMessage call = QDBusMessage::createMethodCall(
        "org.sigxcpu.Feedback", "/org/sigxcpu/Feedback", "org.sigxcpu.Feedback", "TriggerFeedback");
    const QString event = haptic == Haptic::levelChange ? "button-pressed" : "button-released";
    constexpr int once = -1;
    call << QCoreApplication::applicationName() << event << QVariantMap{{"profile", "quiet"}} << once;
    QDBusConnection::sessionBus().send(call);
}
