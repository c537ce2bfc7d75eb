/*
 * Checks when a layer view paints, which colours land where and at what scale. `CountingView`
 * records each painting and layout, and `eventually` runs the event loop until the records show
 * what is expected. The test of two screens and the one under X11 need a display of another kind:
 * they start this program again through `runOn`, with the same test as filter, and the child takes
 * the first branch of that test.
 */
#include "Views/LayerView.h"
#include "Views/Windows.h"

#include <QElapsedTimer>
#include <QEventLoop>
#include <QGuiApplication>
#include <QProcess>
#include <QScreen>
#include <QStandardPaths>
#include <QTemporaryFile>
#include <QTimer>
#include <gtest/gtest.h>

using namespace Platform;

namespace {

constexpr CGColor red = CGColor::hex(0xff0000);
constexpr CGColor blue = CGColor::hex(0x0000ff);

/// Runs the event loop, with its pauses, until `condition` holds. `QTest::qWaitFor` never lets a turn end.
bool eventually(const std::function<bool()>& condition, int milliseconds = 10000)
{
    QEventLoop loop;
    QTimer look;
    QObject::connect(&look, &QTimer::timeout, &loop, [&] {
        if (condition())
            loop.quit();
    });
    look.start(2);
    // Bound to `loop`, so it is dropped with it when the condition holds early.
    QTimer::singleShot(milliseconds, &loop, &QEventLoop::quit);
    loop.exec();
    // Asks once more, since the condition may have come true between the last look and the end of
    // the time.
    return condition();
}

// A red view with a blue square of 50 in its lower left corner, since the y axis of the layers
// points up: the pixel 10 from the left and 90 from the top is blue.
struct CountingView : LayerView {
    CountingView()
    {
        // Qt then clears nothing behind the view, which has to fill each pixel itself.
        setAttribute(Qt::WA_OpaquePaintEvent);
        resize(200, 100);
        root()->setBackgroundColor(red);
        square->setBackgroundColor(blue);
        square->setFrame({0, 0, 50, 50});
        root()->addSublayer(square);
    }

    void paintEvent(QPaintEvent* event) override
    {
        LayerView::paintEvent(event);
        ++paintings;
    }

    // Notes width and scale, so that a test sees both a missing layout and one too many.
    void layoutLayers(CGSize size, double scale) override
    {
        LayerView::layoutLayers(size, scale);
        layouts.emplace_back(size.width, scale);
    }

    /// Whether nothing is painted while the event loop runs on.
    bool rests()
    {
        const int before = paintings;
        // False as soon as something is painted, true after 100 ms without.
        return !eventually([&] { return paintings > before; }, 100);
    }

    CALayerPtr square = std::make_shared<CALayer>();
    std::vector<std::pair<double, double>> layouts;
    int paintings = 0;
};

/// Runs one test of this program in another process, on another kind of display.
void runOn(const QString& platform, const QString& test, const QString& display = {})
{
    QProcess client;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("DISPLAY", display);
    environment.insert("QT_QPA_PLATFORM", platform);
    client.setProcessEnvironment(environment);
    // Failures in the child show up in the output of this run.
    client.setProcessChannelMode(QProcess::ForwardedChannels);
    client.start(QCoreApplication::applicationFilePath(), {"--gtest_filter=" + test});
    EXPECT_TRUE(client.waitForFinished(60000));
    // The child exits with 0 only if its tests passed.
    EXPECT_EQ(client.exitCode(), 0);
}

}

TEST(LayerView, paintsWhatChangesAndRestsOtherwise)
{
    CountingView view;
    EXPECT_EQ(view.grab().toImage().pixelColor(10, 90), QColor(Qt::blue)) << "even before it is shown";
    view.show();
    // The `grab` above has painted once already, so more than one painting is needed to know that
    // the window itself was drawn.
    ASSERT_TRUE(eventually([&] { return view.paintings > 1 && view.rests(); }));
    EXPECT_EQ(view.grab().toImage().pixelColor(10, 90), QColor(Qt::blue));
    EXPECT_EQ(view.grab().toImage().pixelColor(10, 10), QColor(Qt::red));

    const int before = view.paintings;
    view.root()->setValue("cornerRadius", 10);
    EXPECT_TRUE(eventually([&] { return view.paintings > before; }));

    view.resize(300, 100);
    EXPECT_TRUE(eventually([&] { return view.layouts.size() == 2; }));
    // One layout for each size: the paintings between them have not laid out again.
    EXPECT_EQ(view.layouts, (std::vector<std::pair<double, double>>{{200, 1}, {300, 1}}));
    EXPECT_EQ(view.root()->frame(), CGRect(0, 0, 300, 100));
}

TEST(LayerView, fillsABufferOfAnotherScale)
{
    CountingView view;
    QImage buffer(view.size() * 2, QImage::Format_RGB32);
    buffer.setDevicePixelRatio(2);
    // Black is in neither layer, so a part left unpainted would show.
    buffer.fill(Qt::black);
    view.render(&buffer);
    // Two pixels to a point: (90, 190) is the point (45, 95), still inside the square of 50. At a
    // scale of 1 the square would end at 50 and this pixel would miss it.
    EXPECT_EQ(buffer.pixelColor(90, 190), QColor(Qt::blue));
    EXPECT_EQ(buffer.pixelColor(390, 190), QColor(Qt::red));
}

TEST(LayerView, framesFollowEachOtherAtMostSixtyTimesASecondWhileSomethingMoves)
{
    CountingView view;
    view.show();
    // Waits for quiet first, so that the paintings counted below belong to the animation.
    ASSERT_TRUE(eventually([&] { return view.paintings > 0 && view.rests(); }));
    CABasicAnimation move{.keyPath = "position.x", .toValue = 150};
    // Far longer than the test, so the animation can't run out; removing it is what brings the
    // rest.
    move.timing.duration = 1000;
    view.square->add(move, "move");
    const int before = view.paintings;
    QElapsedTimer time;
    time.start();
    EXPECT_TRUE(eventually([&] { return view.paintings >= before + 10; }));
    // Ten paintings have at least nine gaps between them: 9 × 1000 / 60 = 150 ms, less 10 for the
    // timer's slack.
    EXPECT_GE(time.elapsed(), 9 * 1000 / 60 - 10);
    view.square->removeAllAnimations();
    EXPECT_TRUE(eventually([&] { return view.rests(); }));
}

TEST(OnTwoScreens, layersFollowTheScaleOfTheScreen)
{
    if (QGuiApplication::screens().size() == 2) {
        QWidget window; // the move may resize it, but the view in it has to notice without that
        CountingView view;
        view.setParent(&window);
        window.show();
        ASSERT_TRUE(eventually([&] { return view.paintings > 0; }));
        // The second screen begins at 1000. Its 192 dpi over a base of 96 make a scale of 2, while
        // the width stays 200.
        window.move(1100, 100);
        EXPECT_TRUE(eventually([&] { return view.layouts.size() == 2; }));
        EXPECT_EQ(view.layouts, (std::vector<std::pair<double, double>>{{200, 1}, {200, 2}}));
        return;
    }
    QTemporaryFile screens;
    ASSERT_TRUE(screens.open());
    screens.write(R"({"screens": [
        {"name": "desk", "x": 0, "y": 0, "width": 1000, "height": 800, "logicalDpi": 96, "logicalBaseDpi": 96, "dpr": 1},
        {"name": "wall", "x": 1000, "y": 0, "width": 1000, "height": 800, "logicalDpi": 192, "logicalBaseDpi": 96, "dpr": 1}
    ]})");
    // Writes the contents out before the child reads them. The file itself goes when `screens`
    // does, so it has to live until `runOn` returns.
    screens.close();
    runOn("offscreen:configfile=" + screens.fileName(), "OnTwoScreens.*");
}

TEST(UnderX11, aWindowFillsTheScreenAndShowsItsLayers)
{
    if (QGuiApplication::platformName() == "xcb") {
        CountingView view;
        setFullScreen(view, true);
        const QRect screen = view.screen()->geometry();
        EXPECT_TRUE(eventually([&] { return view.geometry() == screen; })) << "though there is no window manager";
        EXPECT_TRUE(view.isFullScreen());
        // Takes the picture from the screen and not from the view, so it shows what really reached
        // the display.
        const auto shownAt = [&](QPoint place) { return view.screen()->grabWindow().toImage().pixelColor(place); };
        EXPECT_TRUE(eventually([&] { return shownAt(screen.center()) == QColor(Qt::red); }));
        EXPECT_EQ(shownAt(screen.bottomLeft() + QPoint(10, -10)), QColor(Qt::blue));
        // Leaving full screen must bring back the size from before.
        setFullScreen(view, false);
        EXPECT_TRUE(eventually([&] { return view.size() == QSize(200, 100); }));
        return;
    }
    if (QStandardPaths::findExecutable("Xvfb").isEmpty())
        GTEST_SKIP() << "Xvfb is not installed";
    QProcess server;
    // The server picks a free display number itself and writes it to its standard output, from
    // where it is read below.
    server.start("Xvfb", {"-displayfd", "1", "-screen", "0", "640x480x24", "-nolisten", "tcp"});
    ASSERT_TRUE(server.waitForStarted() && server.waitForReadyRead());
    runOn("xcb", "UnderX11.*", ":" + server.readLine().trimmed());
    server.terminate();
    server.waitForFinished();
}
