#pragma once

#include <QCoreApplication>
#include <QProcess>
#include <QTest>
#include <gtest/gtest.h>

/// A screen and a desktop's buses, for the tests called `ScreenReader`: they check what really arrives at one.
namespace OwnDesktop {

constexpr const char* python = "/usr/bin/python3"; // the one that the desktop's packages are for
constexpr int patience = 120'000; // milliseconds; nothing waits that long unless it has failed

/// What the process has printed by its end. The program goes on meanwhile.
inline std::string outputOf(QProcess& process)
{
    if (!QTest::qWaitFor([&] { return process.state() == QProcess::NotRunning; }, patience))
        process.kill();
    return process.readAll().toStdString();
}

inline bool isThere()
{
    return qEnvironmentVariableIsSet("HAS_OWN_DESKTOP");
}

/// Runs the present test once more, in a program that has one.
inline void runTest()
{
    if (QProcess::execute("sh", {"-c", QString("command -v xvfb-run >/dev/null && %1 -c 'import pyatspi'").arg(python)})
        != 0)
        GTEST_SKIP() << "xvfb or python3-pyatspi is not installed";
    QProcess test;
    test.setProcessChannelMode(QProcess::MergedChannels);
    test.start("xvfb-run",
        {"-a", "dbus-run-session", "env", "QT_QPA_PLATFORM=xcb", "QT_LINUX_ACCESSIBILITY_ALWAYS_ON=1",
            "HAS_OWN_DESKTOP=1", QCoreApplication::applicationFilePath(), "--gtest_filter=ScreenReader.*"});
    const std::string output = outputOf(test);
    EXPECT_TRUE(test.exitStatus() == QProcess::NormalExit && test.exitCode() == 0) << output;
}

/// What a reader in Python prints. Its `window(name)` waits for one.
inline std::string read(const QString& reader)
{
    constexpr const char* opening = R"(
import pyatspi, time
from gi.repository import GLib

pyatspi.setTimeout(%1, %1) # else it gives up on a program that takes a second to answer

def window(name):
    while True:
        for program in pyatspi.Registry.getDesktop(0):
            for found in program or []:
                if found and found.name == name:
                    return found
        time.sleep(0.05)
)";
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    process.start(python, {"-u", "-c", QString(opening).arg(patience) + reader});
    return outputOf(process);
}

}
