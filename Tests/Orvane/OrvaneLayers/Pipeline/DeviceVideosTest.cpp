/*
 * Tests scenes that play clips from a folder: which frame shows, what happens when a file is
 * missing, and when the caption can be seen. Each test writes grey clips into a temporary folder,
 * builds a scene whose context finds them there, and reads the frame or the brightness back from
 * the rendered slide. The clips must be written before the scene is made, because the first step
 * looks for its clip at once.
 */
#include "OrvaneLayers/Pipeline/DeviceVideos.h"
#include "../SceneOnTrial.h"
#include "OrvaneLayers/ImageLoading.h"
#include "Platform/Media/GreyClip.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace Orvane;

class DeviceVideosTest : public testing::Test {
protected:
    DemoContext context(bool offScreen) const
    {
        DemoContext context = SceneOnTrial::context();
        context.offScreen = offScreen;
        // The function keeps a pointer to the fixture and asks for the folder at each call, so
        // scenes must not outlive the test.
        context.videoURL = [this](const QString& file) { return FolderImageLoader(folder.path()).url(file); };
        return context;
    }
    static int frameShown(SceneOnTrial& scene)
    {
        const QImage picture = scene.picture();
        // Converting to no layer gives a place in the whole slide. Its y is turned over below,
        // because pictures count from the top.
        const CGPoint middle = scene.demo.layer->convertTo(scene.demo.layer->named("video")->position(), nullptr);
        return GreyClip::frameAt(picture, {int(middle.x), picture.height() - int(middle.y)});
    }
    static TextLayer& caption(const SceneOnTrial& scene)
    {
        return dynamic_cast<TextLayer&>(*scene.demo.layer->sublayers().back());
    }

    QTemporaryDir folder;
};

TEST_F(DeviceVideosTest, aStepRestartsItsClipAndAMissingOneStopsTheLast)
{
    GreyClip::write(folder.filePath("replay-mac.mp4"), 10);
    SceneOnTrial scene(DeviceVideos::makeColdOpen, context(false));
    scene.wait(0.75);
    EXPECT_EQ(frameShown(scene), 7);
    // A step below the first counts as the first, and it begins the clip again at frame 0 although
    // that step was already showing.
    EXPECT_EQ(frameShown(scene.go(-3)), 0);
    EXPECT_TRUE(caption(scene).text().endsWith("has stood still."));

    // A step beyond the last counts as the last. Its clip was not written, so no frame may be left
    // from the one before, and the caption names the missing file.
    EXPECT_EQ(frameShown(scene.go(9)), -1);
    EXPECT_EQ(
        caption(scene).text(), "The iPad Pro, the same test. Nothing freezes. (The clip is missing: replay-ipad.mp4.)");
}

TEST_F(DeviceVideosTest, aFullSlideClipHidesItsCaptionOnlyWhileItPlaysOnScreen)
{
    GreyClip::write(folder.filePath("clock-swiftui.mp4"), 1);
    // The caption gives way only if the clip exists and plays on screen. The second case fails on
    // the screen, the third on the file, since only the clock was written.
    const std::tuple<AppVideo, bool, double> cases[]{
        {AppVideo::clock, false, 0}, {AppVideo::clock, true, 1}, {AppVideo::labels, false, 1}};
    for (const auto& [video, offScreen, opacity] : cases) {
        const SceneOnTrial scene(
            std::bind(DeviceVideos::makeAppVideo, std::placeholders::_1, video), context(offScreen));
        EXPECT_EQ(caption(scene).opacity(), opacity);
        EXPECT_EQ(scene.demo.focus, scene.demo.layer->named("video")->frame());
    }
}

TEST_F(DeviceVideosTest, onAPageTheCaptionLiesOnADarkBandThatGoesWithIt)
{
    GreyClip::write(folder.filePath("clock-swiftui.mp4"), 30);
    SceneOnTrial scene(std::bind(DeviceVideos::makeAppVideo, std::placeholders::_1, AppVideo::clock), context(true));
    scene.wait(2.95); // its lightest frame
    const CGRect words = caption(scene).bounds();
    // The point lies 6 above the top edge of the words, where the band should reach but no letter
    // does.
    const CGPoint above = caption(scene).convertTo(CGPoint{words.midX(), words.maxY() + 6}, nullptr);
    const auto grey = [&] {
        const QImage picture = scene.picture();
        return qGray(picture.pixel(int(above.x), picture.height() - int(above.y)));
    };
    EXPECT_LT(grey(), 60);
    // With the caption gone the same point must be bright, which shows that the darkness came from
    // the band and not from the clip.
    scene.demo.layer->removeSublayers([](const CALayer& layer) { return layer.name() == "caption"; });
    scene.wait(0);
    EXPECT_GT(grey(), 150);
}
