/*
 * Feeds hand-made frames to two meters that take frames like a film writer but keep only
 * measurements. One gathers the area that differs from the background and maps it to the slide,
 * the other counts changes between frames. Both are begun repeatedly, which has to clear the
 * earlier results.
 */
#include "OrvaneExport/Films/FrameMeasurers.h"
#include "Films.h"

using namespace Orvane;

TEST(DrawnExtent, gathersWhatStandsOutAndMapsItToTheSlide)
{
    AnimationPlan plan = planOf({100, 100});
    plan.framing = AnimationFraming{{200, 300, 46, 46}, 2, {4, 4, 92, 92}, {100, 100}};
    DrawnExtent meter;
    meter.begin(plan);
    const auto drawDot = [&](QPoint point, int blue) {
        QImage picture = plainPicture({100, 100}, qRgb(50, 50, 50));
        picture.setPixel(point, qRgb(50, 50, blue));
        meter.append({CGImage(picture), 0, 0});
    };
    // Blue differs from the background by 6, which does not count yet; the 7 of the next dots
    // does.
    drawDot({70, 70}, 56);
    EXPECT_EQ(meter.drawnRect(), std::nullopt);
    drawDot({10, 20}, 43);
    // The dot gets one pixel around it, so x runs from 9 to 12: 200 + (9 - 4) / 2 = 202.5, and 3 /
    // 2 = 1.5 wide. Heights count from below: row 20 gives 78 to 81, and 300 + (78 - 4) / 2 = 337.
    EXPECT_EQ(meter.drawnRect(), CGRect(202.5, 337, 1.5, 1.5));
    drawDot({99, 30}, 57);
    EXPECT_EQ(meter.pixels(), QRect(QPoint(10, 20), QPoint(99, 30)));
    // The widened dot would end at 200 + (101 - 4) / 2 = 248.5, so it is cut at the part's edge,
    // 200 + 46.
    EXPECT_EQ(meter.drawnRect()->maxX(), 246);

    EXPECT_EQ(failureOf([&] { meter.append({}); }), FailureKind::imageUnavailable);
    meter.begin(plan);
    EXPECT_EQ(meter.drawnRect(), std::nullopt);
}

TEST(FrameChangeCounter, countsChangesAndComparesTheEnds)
{
    const std::tuple<std::string, int, bool> cases[]{{"aba", 2, false}, {"aab", 1, true}, {"b", 0, false}};
    FrameChangeCounter counter;
    for (const auto& [frames, changed, endsDiffer] : cases) {
        counter.begin(planOf({4, 4}));
        for (const char frame : frames)
            counter.append({CGImage(plainPicture({4, 4}, qRgb(frame, 0, 0))), 0, 0});
        counter.finish();
        EXPECT_EQ(counter.frameCount(), std::ssize(frames));
        EXPECT_EQ(counter.changedFrames(), changed) << frames;
        EXPECT_EQ(counter.lastDiffersFromFirst(), endsDiffer) << frames;
    }
}
