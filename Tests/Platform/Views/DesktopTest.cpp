/*
 * Stands in for the desktop's services on a private message bus and checks that the program
 * follows the settings, shows files and holds off the screen saver through them.
 * `FakeDesktop::start` must come before the program first uses the session bus, because it puts
 * the bus address into the environment. Calls then arrive in `handleMessage` from the event loop
 * and are answered or recorded in public fields. Since nothing arrives before the loop runs, the
 * test waits for each effect.
 */
#include "Core/Notifications.h"
#include "Views/Activity.h"
#include "Views/DesktopSettings.h"
#include "Views/FileManager.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusVirtualObject>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QProcess>
#include <QStandardPaths>
#include <QTest>
#include <QTextBrowser>
#include <gtest/gtest.h>

using namespace Platform;

namespace {

using Groups = QMap<QString, QVariantMap>;

/// Plays the desktop on a message bus of its own: the settings portal, the file manager and the screen saver.
class FakeDesktop : public QDBusVirtualObject {
public:
    // By group, then key. `ReadAll` answers with all of it, whatever groups were asked for.
    Groups settings;
    QStringList shown;
    // The reasons of the activities that keep the screen awake now; giving back the cookie empties
    // the list.
    QStringList activities;

    // False when the daemon does not start or tell no address, or when a name can't be had. The
    // object is registered before the names, so a caller that finds a name also finds something
    // that answers.
    bool start()
    {
        // Without forking, the daemon stays the child of `m_bus`, and the destructor can end it.
        m_bus.start("dbus-daemon", {"--session", "--nofork", "--print-address"});
        if (!m_bus.waitForStarted() || !m_bus.waitForReadyRead())
            return false;
        const QByteArray address = m_bus.readLine().trimmed();
        qputenv("DBUS_SESSION_BUS_ADDRESS", address);
        // Qt can put this map into a reply only once its type is registered.
        qDBusRegisterMetaType<Groups>();
        m_connection = QDBusConnection::connectToBus(address, "FakeDesktop");
        // One object answers for every path below this one, so the three services need none of
        // their own.
        return m_connection.registerVirtualObject("/org/freedesktop", this, QDBusConnection::SubPath)
            && m_connection.registerService("org.freedesktop.portal.Desktop")
            && m_connection.registerService("org.freedesktop.FileManager1")
            && m_connection.registerService("org.freedesktop.ScreenSaver");
    }

    ~FakeDesktop() override
    {
        m_bus.kill();
        m_bus.waitForFinished();
    }

    // Stores the value before it is signalled, so that a later `ReadAll` agrees with the signal.
    void change(const QString& group, const QString& key, const QVariant& value)
    {
        settings[group][key] = value;
        QDBusMessage signal = QDBusMessage::createSignal(
            "/org/freedesktop/portal/desktop", "org.freedesktop.portal.Settings", "SettingChanged");
        // The signal carries a variant as its third argument; without the wrapper the bare number
        // or truth value would be sent, under another signature.
        signal << group << key << QVariant::fromValue(QDBusVariant(value));
        m_connection.send(signal);
    }

    // Calls to the file manager fail from here on, as on a desktop without one.
    void closeFileManager() { m_connection.unregisterService("org.freedesktop.FileManager1"); }

private:
    QString introspect(const QString&) const override { return {}; }

    // Goes by the name of the method alone. `value()` gives an empty variant for a missing
    // argument, so a short call records nothing useful but does not crash.
    bool handleMessage(const QDBusMessage& message, const QDBusConnection& connection) override
    {
        if (message.member() == "ReadAll")
            return connection.send(message.createReply(QVariant::fromValue(settings)));
        if (message.member() == "ShowItems") {
            shown += message.arguments().value(0).toStringList();
            return connection.send(message.createReply());
        }
        if (message.member() == "Inhibit") {
            activities += message.arguments().value(1).toString();
            // The cookie that `UnInhibit` has to bring back, with the same unsigned type; another
            // number leaves `activities` as it is.
            return connection.send(message.createReply(7u));
        }
        if (message.member() == "UnInhibit" && message.arguments() == QVariantList{7u})
            activities.clear();
        return false;
    }

    QProcess m_bus;
    // The class has no default constructor; this is an unconnected one until `start` replaces it.
    QDBusConnection m_connection{"none"};
};

}

TEST(Desktop, tellsItsSettingsShowsFilesAndStaysAwake)
{
    if (QStandardPaths::findExecutable("dbus-daemon").isEmpty())
        GTEST_SKIP() << "dbus-daemon is not installed";
    FakeDesktop desktop;
    // Set before the start, so that the first reading finds it.
    desktop.settings["org.freedesktop.appearance"]["color-scheme"] = 1u;
    ASSERT_TRUE(desktop.start());

    int changes = 0;
    const auto token = NotificationCenter::standard().observe(DesktopSettings::changed, [&](auto&) { ++changes; });
    // The first call can't wait for the bus and tells the defaults; the answer comes later, with a
    // notice.
    EXPECT_FALSE(DesktopSettings::current().isDark);
    EXPECT_TRUE(QTest::qWaitFor([] { return DesktopSettings::current().isDark; }));
    EXPECT_EQ(DesktopSettings::current(), DesktopSettings{.isDark = true});

    desktop.change("org.freedesktop.appearance", "contrast", 1u);
    desktop.change("org.gnome.desktop.interface", "enable-animations", false);
    // Signals from one sender arrive in order, so once the second setting is here, the contrast is
    // too.
    EXPECT_TRUE(QTest::qWaitFor([] { return DesktopSettings::current().reducesMotion; }));
    EXPECT_TRUE(DesktopSettings::current().increasesContrast);
    // One notice for the dark scheme, then one or two for the other settings, which may be told
    // together.
    EXPECT_LE(changes, 3);
    EXPECT_GE(changes, 2);

    const QPalette light = QGuiApplication::palette();
    // The black palette must not be taken for the desktop's wish: with no preference left, the
    // settings have to say light although the program itself is dark.
    QGuiApplication::setPalette(Qt::black); // as a program does that follows the desktop
    desktop.change("org.freedesktop.appearance", "color-scheme", 0u);
    EXPECT_TRUE(QTest::qWaitFor([] { return !DesktopSettings::current().isDark; })) << "no preference any more";
    QGuiApplication::setPalette(light);

    showInFileManager("/tmp/My talk #1.pdf");
    EXPECT_TRUE(QTest::qWaitFor([&] { return !desktop.shown.isEmpty(); }));
    // The blank and the "#" must be escaped; a bare "#" would begin a fragment and cut the name
    // short.
    EXPECT_EQ(desktop.shown, QStringList("file:///tmp/My%20talk%20%231.pdf"));

    desktop.closeFileManager();
    QTextBrowser opener;
    // Catches the address in place of the program that would open it. With the file manager gone,
    // the folder is opened and not the file.
    QDesktopServices::setUrlHandler("file", &opener, "setSource");
    showInFileManager("/tmp/My talk #1.pdf");
    EXPECT_TRUE(QTest::qWaitFor([&] { return !opener.source().isEmpty(); }));
    EXPECT_EQ(opener.source(), QUrl::fromLocalFile("/tmp"));
    // `opener` is a local object, so the handler must not stay behind it.
    QDesktopServices::unsetUrlHandler("file");

    auto talk = std::make_unique<Activity>("a talk");
    EXPECT_TRUE(QTest::qWaitFor([&] { return desktop.activities == QStringList("a talk"); }));
    // The end of the object ends the inhibition.
    talk.reset();
    EXPECT_TRUE(QTest::qWaitFor([&] { return desktop.activities.isEmpty(); }));
}
