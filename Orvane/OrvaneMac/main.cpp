#include "Core/Memory.h"
#include "OrvaneHost/About/ApplicationIcon.h"
#include "OrvaneHost/DeckWindow.h"
#include "Views/Windows.h"

#include <QApplication>
#include <QProcessEnvironment>
#include <QSocketNotifier>
#include <QToolTip>
#include <csignal>
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

using namespace Orvane;

namespace {

/// What all deck windows of this process share.
struct OrvaneApp {
    DeckHostConfiguration configuration;
    bool startsFullScreen;

    void openWindow() const
    {
        auto* const window = new DeckWindow(configuration, {.newWindow = [this] { openWindow(); }});
        window->setAttribute(Qt::WA_DeleteOnClose);
        if (startsFullScreen)
            Platform::setFullScreen(*window, true);
        else
            window->show();
    }
};

/// The pipe through which the handler of a signal, which may do next to nothing, reaches the event loop.
int signals[2];

/// Has the program end in good order, with everything saved and no questions asked, when it is told to from outside.
void quitOnSignals()
{
    if (pipe2(signals, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    auto* const arrived = new QSocketNotifier(signals[0], QSocketNotifier::Read, qApp);
    QObject::connect(arrived, &QSocketNotifier::activated, qApp, [] { QCoreApplication::exit(); });
    for (const int signal : {SIGTERM, SIGINT, SIGHUP})
        std::signal(signal, [](int) { std::ignore = write(signals[1], "", 1); });
}

/// A deck window saves or rescues its notes as it goes.
void deleteDeckWindows()
{
    QWidgetList windows = QApplication::topLevelWidgets();
    windows.removeIf([](QWidget* window) { return !dynamic_cast<DeckWindow*>(window); });
    qDeleteAll(windows);
}

/// Halls are dark, and so is all that shows beside the slides.
QPalette darkPalette()
{
    const QColor ground(28, 30, 35);
    QPalette palette(QColor(44, 46, 52), ground);
    palette.setColor(QPalette::Base, ground);
    palette.setColor(QPalette::Highlight, QColor(62, 92, 160));
    palette.setColor(QPalette::Link, QColor(120, 160, 255));
    palette.setColor(QPalette::ToolTipBase, QColor(44, 46, 52));
    palette.setColor(QPalette::ToolTipText, Qt::white);
    palette.setColor(QPalette::Disabled, QPalette::Light, ground); // the relief of disabled words
    return palette;
}

QMap<QString, QString> environment()
{
    const auto process = QProcessEnvironment::systemEnvironment();
    QMap<QString, QString> values;
    for (const QString& name : process.keys())
        values[name] = process.value(name);
    return values;
}

}

int main(int argc, char** argv)
{
    Platform::keepMemoryBetweenFrames();
    if (!Platform::hasDisplay()) {
        std::fputs("Orvane needs a display, so please start it from a desktop (X11 or Wayland).\n", stderr);
        return 1;
    }
    QApplication application(argc, argv);
    QApplication::setWindowIcon(applicationIcon());
    QApplication::setPalette(darkPalette());
    QToolTip::setPalette(darkPalette());
    QApplication::setFont(QFont("Inter", 10));
    const QStringList arguments = QApplication::arguments();
    const OrvaneApp app{
        .configuration = DeckHostConfiguration::parse(arguments, environment()),
        .startsFullScreen = !arguments.contains(QStringLiteral("--windowed")),
    };
    quitOnSignals();
    app.openWindow();
    const int code = QApplication::exec();
    deleteDeckWindows();
    return code;
}
