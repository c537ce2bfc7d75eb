/*
 * Exports slides as series of frames and checks their timing, framing, cropping and cancelling. A
 * recorder takes the place of a film file: its log keeps the order of calls, its list the
 * pictures. The fixture puts a hand-moved clock in force and draws a slide of 640 by 360 at scale
 * 0.5, so whole slides give frames of 320 by 180. Where a picture's content matters, the expected
 * one comes from a second, separately driven stage.
 */
#include "Core/MediaClock.h"
#include "Films.h"
#include "OrvaneExport/OffScreenSlide.h"

using namespace Orvane;

namespace {

/// Writes down what it is told: "begin 0/0 1/0 … finish", frames as index and step.
struct Recorder final : AnimationFrameWriter {
    void begin(const AnimationPlan&) override { log += "begin"; }
    void append(const AnimationFrame& frame) override
    {
        // Throws before anything is written down, so the frame that fails leaves no trace in the
        // log. Indices count from 0, so the default of -1 fails at none.
        if (frame.index == failsAt)
            throw std::range_error("full");
        log += " " + std::to_string(frame.index) + "/" + std::to_string(frame.step);
        frames.push_back(frame.image.pixels());
    }
    void finish() override { log += " finish"; }
    void cancel() noexcept override { log += " cancel"; }

    std::string log;
    std::vector<QImage> frames;
    int failsAt = -1;
};

}

class AnimationExports : public testing::Test {
protected:
    // Members are made in this order: the scope needs the clock, and the exporter needs the images
    // and the size.
    const std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope{clock};
    const std::shared_ptr<const ImageLoading> images = std::make_shared<FolderImageLoader>("nowhere");
    const CGSize size{640, 360};
    const SlideExporter exporter{images, size, 0.5};
    const Slide twoSteps{.id = "two", .title = "Two steps", .demo = PlainDemo::coldOpen};
    const std::shared_ptr<Recorder> recorder = std::make_shared<Recorder>();
};

TEST(AnimationTiming, roundsItsFramesAndRefusesNonsense)
{
    // 30 frames a second for 1.25 seconds make 37.5, rounded up to 38. The next case makes 0.25,
    // which would round to none, yet a step keeps at least one frame.
    EXPECT_EQ(AnimationTiming(30, 1.25).framesPerStep(), 38);
    EXPECT_EQ(AnimationTiming(25, 0.01).framesPerStep(), 1);
    const std::pair<int, double> cases[]{{0, 1}, {30, 0}, {30, -1}, {30, INFINITY}, {30, NAN}, {30, 1e300}};
    for (const auto& wrong : cases)
        EXPECT_EQ(failureOf([&] { AnimationTiming(wrong.first, wrong.second); }), FailureKind::invalidTiming);
}

TEST(AnimationFraming, fitsAPartWithItsMarginIntoTheFrame)
{
    const auto fit = [](CGRect part, double margin, bool shrinks) {
        return AnimationFraming::fit(part, margin, {1280, 720}, {640, 640}, shrinks);
    };
    // A margin of 0.03 of 200 adds 6 on each side: 100 - 6 = 94 and 200 + 12 = 212.
    EXPECT_EQ(fit({100, 100, 200, 100}, 0.03, false)->part, CGRect(94, 94, 212, 112));
    // The part is scaled by 640 / 212 to a height of about 338.11, and centring leaves (640 -
    // 338.11) / 2 = 150.94 below it. With shrinking, the frame gives up that space and becomes 338
    // high.
    EXPECT_NEAR(fit({100, 100, 200, 100}, 0.03, false)->placed.minY(), 150.94, 0.01);
    EXPECT_EQ(fit({100, 100, 200, 100}, 0.03, true)->frame, (CGSize{640, 338}));
    // The margin of 3 is cut off at the slide's edges: 1280 - 1197 = 83 and 720 - 647 = 73.
    EXPECT_EQ(fit({1200, 650, 100, 100}, 0.03, true)->part, CGRect(1197, 647, 83, 73));
    EXPECT_FALSE(fit({100, 100, 200, 100}, -0.01, false));
    EXPECT_FALSE(fit({2000, 100, 200, 100}, 0, false));
}

TEST_F(AnimationExports, showEachStepAtTheMomentsOfItsFrames)
{
    const Slide slide{.id = "moves", .title = "It moves", .demo = PlainDemo::pdfVersusPostScript};
    // 4 frames a second for 0.6 seconds make 2.4, so each step gets 2 frames, and frame 2 already
    // belongs to step 1.
    const AnimationPlan plan = exporter.exportAnimation(slide, {4, 0.6}, AnimationView::slide(), {recorder});
    EXPECT_EQ(plan, (AnimationPlan{"moves", plan.steps, {4, 0.6}, 320, 180}));
    EXPECT_THAT(recorder->log, testing::StartsWith("begin 0/0 1/0 2/1 3/1"));
    ASSERT_EQ(std::ssize(recorder->frames), plan.frameCount());

    OffScreenSlide stage(slide, images, size, 0.5);
    // Frame 3 is the second of step 1. The first step lasts its full 0.6 seconds, not the 0.5 that
    // its two frames cover, and a quarter of a second follows.
    stage.wait(0.6);
    stage.advance();
    stage.wait(0.25);
    EXPECT_EQ(recorder->frames[3], stage.picture().pixels());
}

TEST_F(AnimationExports, cropToWhatADemonstrationDrawsOrNames)
{
    AnimationView view{AnimationCrop::Demo{0}, false, CGSize{200, 200}, true};
    const auto planFor = [&](std::optional<Demo> demo) {
        return exporter.exportAnimation({.id = "a", .title = "A", .demo = demo}, {2, 2}, view, {recorder});
    };
    // The black box of a missing clip, less wide than its area and without the caption below it.
    const AnimationPlan measured = planFor(PlainDemo::deviceVideos);
    const OffScreenSlide stage({.id = "a", .title = "A", .demo = PlainDemo::deviceVideos}, images, size, 1);
    EXPECT_NEAR(measured.framing->part.width(), stage.rootLayer()->named("video")->frame().width(), 6);
    EXPECT_EQ(recorder->frames.back().size(), QSize(measured.pixelWidth, measured.pixelHeight));
    // The recorder's list grows over all exports of a test, so this count holds only before the
    // next call of planFor.
    EXPECT_EQ(std::ssize(recorder->frames), measured.frameCount()) << "the measuring is nobody else's business";

    const AnimationPlan named = planFor(AppVideo::clock);
    EXPECT_EQ(QSize(named.pixelWidth, named.pixelHeight), QSize(200, 126));

    // Without a demonstration there is nothing to crop to: the plan is that of the whole slide,
    // and the 200 by 200 still set in the view has no effect.
    EXPECT_EQ(planFor({}), (AnimationPlan{"a", 1, {2, 2}, 320, 180}));
    view.pixelSize = CGSize{1e9, 1e9};
    EXPECT_EQ(failureOf([&] { planFor(AppVideo::clock); }), FailureKind::invalidSize);
}

TEST_F(AnimationExports, cancelAllWritersWhenOneFails)
{
    const auto failing = std::make_shared<Recorder>();
    failing->failsAt = 2;
    // The failing writer stands first, so frame 2 reaches neither log. Both writers are told to
    // cancel, and the writer's own exception comes out unchanged.
    EXPECT_THROW(
        exporter.exportAnimation(twoSteps, {2, 1}, AnimationView::slide(), {failing, recorder}), std::range_error);
    EXPECT_EQ(failing->log, "begin 0/0 1/0 cancel");
    EXPECT_EQ(recorder->log, failing->log);
}

TEST_F(AnimationExports, runBetweenOtherWorkAndCanBeCancelled)
{
    // Lives outside the lambda because the callback writes to it after start has returned.
    SlideExporter::AnimationOutcome outcome;
    const auto start = [&] {
        recorder->log.clear();
        return exporter.exportAnimationInRealTime(
            twoSteps, {2, 1}, AnimationView::slide(), {recorder}, [&](const auto& result) { outcome = result; });
    };
    // The returned task is dropped here, and the export still runs to its end.
    start();
    EXPECT_EQ(recorder->log, "");
    // Work begins when the clock moves. One second of it is enough for a film of two, so the
    // frames are not held back to the film's own pace.
    clock->advance(1);
    EXPECT_EQ(recorder->log, "begin 0/0 1/0 2/1 3/1 finish");
    EXPECT_EQ(std::get<AnimationPlan>(outcome).duration(), 2);

    Platform::Task task = start();
    // Long enough for one frame and too short for the second, so the cancelling falls in the
    // middle of the export.
    clock->advance(0.0015);
    task.cancel();
    clock->advance(1);
    EXPECT_EQ(recorder->log, "begin 0/0 cancel");
    EXPECT_EQ(
        failureOf([&] { std::rethrow_exception(std::get<std::exception_ptr>(outcome)); }), FailureKind::cancelled);
}
