#include <QApplication>
#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>

/// Tests run without a display, a sound and Bluetooth, and see nothing of the user's folders and settings.
int main(int argc, char** argv)
{
    ::testing::InitGoogleTest(&argc, argv);
    QTemporaryDir home;
    qputenv("HOME", home.path().toUtf8());
    for (const char* folder : {"XDG_CONFIG_HOME", "XDG_CACHE_HOME", "XDG_DATA_HOME"})
        qunsetenv(folder);
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    if (qEnvironmentVariableIsEmpty("XDG_RUNTIME_DIR"))
        qputenv("XDG_RUNTIME_DIR", home.path().toUtf8());
    qputenv("SPEECHD_ADDRESS", "unix_socket:" + home.path().toUtf8() + "/silence");
    qputenv("DBUS_SYSTEM_BUS_ADDRESS", "unix:path=" + home.path().toUtf8() + "/nothing");
    QApplication application(argc, argv);
    return RUN_ALL_TESTS();
}
