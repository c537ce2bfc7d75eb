/*
 * Shows subtitles and the export banner over an empty window and checks their size, place and
 * fading. Time for Qt's animations is moved by hand, so a fade of some hundred milliseconds needs
 * no waiting. The captions are children of the fixture's window and are placed within the
 * rectangle given to them.
 */
#include "OrvaneHost/Controls/ExportBanner.h"
#include "OrvaneHost/Controls/Subtitle.h"

#include <QAnimationDriver>
#include <QCoreApplication>
#include <gtest/gtest.h>

using namespace Orvane;

namespace {

/// Qt's own animations go by this while it lives.
class HandDriver : public QAnimationDriver {
public:
    HandDriver() { install(); }
    void pass(int milliseconds)
    {
        constexpr int frame = 20;
        // Goes in small steps, as a display would: 400 milliseconds are 20 frames, each with a
        // turn of the event loop before it.
        for (int passed = 0; passed < milliseconds; passed += frame) {
            QCoreApplication::processEvents(); // an animation takes some turns to start
            m_elapsed += frame;
            advance();
        }
    }

private:
    qint64 elapsed() const override { return m_elapsed; }
    void start() override
    {
        // Each start counts from zero again, and has to do so before Qt begins to ask for the
        // time.
        m_elapsed = 0;
        QAnimationDriver::start();
    }

    qint64 m_elapsed = 0;
};

/// What shows over the slides without being touched.
class CaptionsTest : public testing::Test {
protected:
    CaptionsTest()
    {
        window.resize(960, 540);
        window.show();
    }
    void expectWithinWindowAndClicksThrough(const QWidget& caption)
    {
        EXPECT_TRUE(window.rect().contains(caption.geometry()));
        // Qt's childAt passes over widgets that let the mouse through, so finding nothing at the
        // caption's centre means that clicks reach the window.
        EXPECT_EQ(window.childAt(caption.geometry().center()), nullptr);
    }
    bool isGoneSoon(const QWidget& caption)
    {
        time.pass(400);
        return !caption.isVisible();
    }

    HandDriver time;
    QWidget window;
    const QString longText = QStringLiteral("and on it goes ").repeated(20);
};

TEST_F(CaptionsTest, subtitleGrowsWithItsSentence)
{
    Subtitle subtitle(&window);
    subtitle.present("", window.rect());
    EXPECT_FALSE(subtitle.isVisible());
    subtitle.present("Yes.", window.rect());
    EXPECT_TRUE(subtitle.isVisible());
    // The height of a single line, the measure for the long text.
    const int line = subtitle.height();
    subtitle.present(longText, window.rect());
    EXPECT_GT(subtitle.height(), 2 * line);
    EXPECT_GE(subtitle.x(), 40);
    expectWithinWindowAndClicksThrough(subtitle);
    subtitle.present({}, window.rect());
    EXPECT_TRUE(isGoneSoon(subtitle));
}

TEST_F(CaptionsTest, bannerFollowsTheExport)
{
    ExportBanner banner(&window);
    banner.present({}, window.rect());
    EXPECT_FALSE(banner.isVisible());
    banner.present({PDFExportStatus::Drawing{3, 68}}, window.rect());
    EXPECT_TRUE(banner.isVisible());
    banner.present({PDFExportStatus::Failed{longText}}, window.rect());
    expectWithinWindowAndClicksThrough(banner);
    banner.present({}, window.rect());
    // The pending fade must not hide the new status: the 400 milliseconds that follow are enough
    // to make a banner vanish, as the last check shows.
    banner.present({PDFExportStatus::Composing{}}, window.rect()); // comes back while it fades
    time.pass(400);
    EXPECT_TRUE(banner.isVisible());
    banner.present({}, window.rect());
    EXPECT_TRUE(isGoneSoon(banner));
}

}
