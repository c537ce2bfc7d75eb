#include "Views/DesktopSettings.h"

#include "Core/Notifications.h"
#include "Views/Color.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QGuiApplication>
#include <QTimer>

namespace Platform {

namespace {

using Groups = QMap<QString, QVariantMap>;

constexpr const char* portal = "org.freedesktop.portal.Desktop";
constexpr const char* portalPath = "/org/freedesktop/portal/desktop";
constexpr const char* portalSettings = "org.freedesktop.portal.Settings";

// Desktops that do not know a general setting yet have one of their own.
constexpr const char* general = "org.freedesktop.appearance";
constexpr const char* gnome = "org.gnome.desktop.interface";
constexpr const char* gnomeAccess = "org.gnome.desktop.a11y.interface";

/// Dark when the desktop's colours are, for desktops that say no more. Later the palette may be the program's own.
bool hadDarkPalette()
{
    static const bool atFirst = isDark(QGuiApplication::palette());
    return atFirst;
}

DesktopSettings settingsFrom(const Groups& groups)
{
    const QVariantMap known = groups.value(general);
    const uint scheme = known.value("color-scheme").toUInt(); // 0 no preference, 1 dark, 2 light
    return {
        .isDark = scheme == 0 ? hadDarkPalette() : scheme == 1,
        .increasesContrast
        = known.value("contrast").toUInt() == 1 || groups.value(gnomeAccess).value("high-contrast").toBool(),
        .reducesMotion
        = known.value("reduced-motion").toUInt() == 1 || !groups.value(gnome).value("enable-animations", true).toBool(),
    };
}

class SettingsReader {
public:
    SettingsReader()
    {
        settings.isDark = hadDarkPalette();
        // Several settings often change at once; they are read together afterwards.
        m_readSoon.setSingleShot(true);
        QObject::connect(&m_readSoon, &QTimer::timeout, &m_readSoon, [this] { read(); });
        QDBusConnection::sessionBus().connect(
            portal, portalPath, portalSettings, "SettingChanged", &m_readSoon, SLOT(start()));
        read();
    }

    DesktopSettings settings;

private:
    void read()
    {
        QDBusMessage question = QDBusMessage::createMethodCall(portal, portalPath, portalSettings, "ReadAll");
        question << QStringList{general, gnome, gnomeAccess};
        auto* const answer
            = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(question), &m_readSoon);
        QObject::connect(answer, &QDBusPendingCallWatcher::finished, answer, [this, answer] {
            answer->deleteLater();
            if (!answer->isError())
                take(settingsFrom(qdbus_cast<Groups>(answer->reply().arguments().value(0))));
        });
    }

    void take(const DesktopSettings& now)
    {
        if (settings == now)
            return;
        settings = now;
        NotificationCenter::standard().post({.name = DesktopSettings::changed});
    }

    QTimer m_readSoon;
};

}

const DesktopSettings& DesktopSettings::current()
{
    static auto* const reader = new SettingsReader; // as long as the program: its timer must not outlive the event loop
    return reader->settings;
}

}
