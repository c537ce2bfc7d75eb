/*
 * Runs the gallery: picks a page by name, builds it in a window, and then shows it, draws it into
 * a file or times its frames. The arguments are read twice, first to choose the environment that
 * QApplication will start in, then in earnest with errors and help. Palette and direction are set
 * between the application and the page, because pages may read them while they are built.
 */
#include "Page.h"

#include "BrovikCore/Desktop/Application.h"
#include "BrovikCore/Drawing/Snapshot.h"
#include "Core/Memory.h"
#include "Views/Windows.h"

#include <QElapsedTimer>
#include <QFile>
#include <QScrollArea>
#include <cstdio>
#include <ctime>

using namespace BrovikKit;
using Gallery::Page;

namespace {

// The first one is what `--page` falls back to, so the list must not be empty.
std::vector<Page> allPages()
{
    return {
        Gallery::controlsPage(),
        Gallery::treePage(),
        Gallery::studioPage(),
        Gallery::canvasPage(),
    };
}

void addOptions(QCommandLineParser& parser, const std::vector<Page>& pages)
{
    QStringList names;
    for (const Page& page : pages)
        names.append(page.name);
    parser.setApplicationDescription("Shows BrovikKit's views.");
    parser.addHelpOption();
    parser.addOptions({
        {"page", "What to show: " + names.join(", ") + ".", "name", names.front()},
        {"dark", "Light on dark, whatever the desktop says."},
        {"right-to-left", "Laid out as for Arabic or Hebrew."},
        {"picture", "Draws the page into a file and ends.", "file.png"},
        {"frames", "Moves the page at 1920 × 1080 and prints MEDIAN P95 WORST of its frames in milliseconds."},
    });
    for (const Page& page : pages)
        parser.addOptions(page.options);
}

// Gives back the exit code, so that a caller can return the call itself.
int fail(const QString& reason)
{
    std::fprintf(stderr, "brovik-gallery: %s\n", qPrintable(reason));
    return 1;
}

/// A page that scrolls is drawn whole.
int writePicture(QWidget& window, QWidget& page, const QString& path)
{
    auto* const area = qobject_cast<QScrollArea*>(&page);
    // Each side takes the larger value: a window of 560 × 480 around contents of 500 × 2000
    // becomes 560 × 2000. It never shrinks.
    if (area && area->widget())
        window.resize(window.size().expandedTo(area->widget()->sizeHint()));
    window.show();
    QApplication::processEvents();
    QFile file(path);
    // The flush belongs to the test, since a full disk may show only when the buffer is written
    // out.
    if (file.open(QIODevice::WriteOnly) && file.write(Pixels::Snapshot::of(window)->pngData()) > 0 && file.flush())
        return 0;
    return fail("cannot write " + path + ": " + file.errorString());
}

/// A frame is the change, the commit and the painting of the whole window.
int printFrames(QWidget& window, const std::function<void(int frame)>& move)
{
    constexpr int count = 240;
    window.resize(1920, 1080);
    window.show();
    QApplication::processEvents();
    std::vector<double> times;
    const std::clock_t start = std::clock();
    for (int frame = 0; frame < count; ++frame) {
        QElapsedTimer timer;
        timer.start();
        move(frame);
        for (QWidget* const view : window.findChildren<QWidget*>())
            view->update(); // those that are opaque are not painted with their parent
        // Paints before it returns, so the painting falls within the measured time. An update()
        // alone would only ask for it.
        window.repaint();
        times.push_back(timer.nsecsElapsed() / 1e6);
    }
    std::ranges::sort(times);
    // Of 240 sorted times these are number 120, number 228 and the last, counted from 0.
    std::printf("%.1f %.1f %.1f\n", times[count / 2], times[count * 95 / 100], times.back());
    // Goes to stderr, so stdout holds nothing but the three numbers.
    std::fprintf(
        stderr, "%.1f ms of processor time a frame\n", 1000.0 * (std::clock() - start) / CLOCKS_PER_SEC / count);
    return 0;
}

}

int main(int argc, char** argv)
{
    Platform::keepMemoryBetweenFrames();
    const std::vector<Page> pages = allPages();
    QCommandLineParser parser;
    addOptions(parser, pages);
    // Unlike process() below, parse() neither prints nor exits on a wrong option, and it works
    // before there is an application.
    parser.parse(QStringList(argv, argv + argc)); // a first look: pictures and times need no screen
    if (parser.isSet("picture") || parser.isSet("frames") || parser.isSet("help"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    else if (!Platform::hasDisplay())
        return fail("there is no display to show it on");
    // Qt reads this variable and the platform when the application is constructed, so both must be
    // set above that line.
    if (parser.isSet("picture"))
        qputenv("QT_SCALE_FACTOR", QByteArray::number(Pixels::Snapshot::scale));
    QApplication application(argc, argv);
    parser.process(application);

    const auto page = std::ranges::find(pages, parser.value("page"), &Page::name);
    if (page == pages.end())
        return fail("there is no page called " + parser.value("page"));
    // Asked before the page is made, so nothing is built in vain.
    if (parser.isSet("frames") && !page->move)
        return fail("nothing moves on the page " + page->name);
    if (parser.isSet("dark"))
        QApplication::setPalette(
            Native::Application::palette(Studio::Palette::resolve(Studio::Appearance::dark, false)));
    else
        Native::Application::followDesktop();
    if (parser.isSet("right-to-left"))
        QApplication::setLayoutDirection(Qt::RightToLeft);

    std::unique_ptr<QWidget> made = page->make(parser);
    // Taken before the pointer is moved into the window; it is good for as long as the window
    // lives.
    QWidget& content = *made;
    const auto window = Native::Window::make(std::move(made), "BrovikKit", page->size);
    content.setAutoFillBackground(true); // a picture has none of its window
    // Goes first, so with both options given there is a picture and no timing.
    if (parser.isSet("picture"))
        return writePicture(*window, content, parser.value("picture"));
    if (parser.isSet("frames"))
        return printFrames(*window, [&](int frame) { page->move(content, frame); });
    Native::Window::present(*window);
    return QApplication::exec();
}
