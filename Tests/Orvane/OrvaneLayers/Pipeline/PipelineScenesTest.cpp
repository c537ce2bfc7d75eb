/*
 * Tests the scenes about the rendering pipeline: the passes of a motion pulled frame by frame, a
 * block on one of two dots, steps out of range, pictures that are missing, and caches that show
 * when enlarged. The helpers find layers by their animation and build a context whose pictures are
 * told apart by their width. Some tests read the model right after a step, others the rendered
 * slide or a snapshot after a long rest.
 */
#include "../Looks.h"
#include "../SceneOnTrial.h"
#include "OrvaneLayers/Pipeline/BytePictures.h"
#include "OrvaneLayers/Pipeline/CPUVsGPU.h"
#include "OrvaneLayers/Pipeline/DrawingGroup.h"
#include "OrvaneLayers/Pipeline/OffscreenPasses.h"
#include "OrvaneLayers/Pipeline/PulledMotion.h"
#include "OrvaneLayers/Pipeline/RasterizeButterflies.h"
#include "OrvaneLayers/Pipeline/ToolsAllAlong.h"
#include "OrvaneLayers/Pipeline/WhoRunsIt.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

/// The layers that have an animation under `key`, from back to front.
std::vector<CALayerPtr> moving(const CALayerPtr& layer, const QString& key)
{
    // A layer comes before its children and they keep their order, so the result can be used by
    // index.
    std::vector<CALayerPtr> found;
    if (layer->animation(key))
        found.push_back(layer);
    for (const CALayerPtr& child : layer->sublayers())
        std::ranges::copy(moving(child, key), std::back_inserter(found));
    return found;
}

/// The letters of the pictures that show; the width of each tells its letter.
std::string shownPictures(const CALayer& layer)
{
    std::string letters;
    // A transparent layer hides its whole subtree, so the pictures below it are not counted
    // either.
    if (layer.opacity() == 0)
        return letters;
    // The width is the code of the letter. A picture 65 wide reads as A.
    if (layer.contents())
        letters += char(layer.contents().width());
    for (const CALayerPtr& child : layer.sublayers())
        letters += shownPictures(*child);
    return letters;
}

/// A slide with a picture for each letter, and a missing one for each dash.
DemoContext withPictures(std::string_view letters)
{
    // The first letter becomes the main picture and the others become the extra ones, in order.
    // There must be at least one letter, since the first is taken out of the list.
    DemoContext context = SceneOnTrial::context();
    for (const char letter : letters) {
        context.extraPictures.push_back(
            letter == '-' ? CGImage() : CGContext::picture({double(letter), 60}, 1, [](CGContext&) {}));
    }
    context.picture = context.extraPictures.front();
    context.extraPictures.erase(context.extraPictures.begin());
    return context;
}

}

TEST(PulledMotion, passesEachFrameOutsideThePauseAndEndsOnce)
{
    using PulledMotion::Pass, PulledMotion::passes;
    // 2.4 s at 60 frames have 144 intervals and so 145 passes. The pause from 0.9 s to 1.4 s drops
    // frames 54 to 83, which are 30, and leaves 115.
    EXPECT_EQ(passes(2.4, 60).size(), 145u);
    const auto paused = passes(2.4, 60, 0.9, 0.5);
    ASSERT_EQ(paused.size(), 115u);
    EXPECT_EQ(paused[53].time, 53 / 60.0);
    // The pass after the gap is frame 84, with the time and progress that it would have had
    // without a pause. The motion jumps ahead and does not resume where it stopped.
    EXPECT_EQ(paused[54], passes(2.4, 60)[84]);

    // A negative pause drops nothing. Progress follows 3t² - 2t³, which is 0.15625 at a quarter of
    // the time.
    EXPECT_EQ(passes(1, 4, 0.5, -1), (std::vector<Pass>{{0, 0}, {0.25, 0.15625}, {0.5, 0.5}, {0.75, 0.84375}, {1, 1}}));
    // The end always gets a pass of its own, be the motion shorter than a frame or wholly covered
    // by the pause.
    EXPECT_EQ(passes(0.01, 60), (std::vector<Pass>{{0, 0}, {0.01, 1}}));
    EXPECT_EQ(passes(1, 60, 0, 2), (std::vector<Pass>{{1, 1}}));
    for (const auto& [duration, rate] : {std::pair(0.0, 60.0), {-1, 60}, {1, 0}, {1, std::nan("")}})
        EXPECT_TRUE(passes(duration, rate).empty()) << duration << " s at " << rate;
}

TEST(WhoRunsIt, aBlockStopsOnlyTheRightDotAndGoingBackEndsIt)
{
    SceneOnTrial scene{WhoRunsIt::makeDemo};
    const auto dots = moving(scene.go(4).demo.layer, "move");
    ASSERT_EQ(dots.size(), 2u);
    const auto placesAfter = [&](double seconds) {
        scene.wait(seconds);
        return std::pair(
            dots[0]->shownValue("position.x").valueOr(0.0), dots[1]->shownValue("position.x").valueOr(0.0));
    };
    // The three are worked out from left to right, at 1.41 s, 1.89 s and 1.91 s. The right dot
    // stands still between the first two and has jumped to its due place by the third.
    const auto early = placesAfter(1.41), late = placesAfter(0.48), afterwards = placesAfter(0.02);
    EXPECT_GT(late.first, early.first + 100);
    EXPECT_EQ(late.second, early.second);
    EXPECT_GT(afterwards.second, late.second + 100);

    // The step back comes at 1.6 s, while the right dot is still held. The picture right after it
    // must equal the one after a long rest, so nothing of the block may linger.
    scene.go(4).wait(1.6);
    const QImage atOnce = scene.go(3, false).picture();
    EXPECT_EQ(atOnce, scene.goAndRest(3).picture());
}

TEST(PipelineScenes, showTheNearestStepForOneThatTheyDoNotHave)
{
    const DemoBuilder builders[]{OffscreenPasses::makeDemo, BytePictures::makeDemo, CPUVsGPU::makeDemo,
        DrawingGroup::makeDemo, RasterizeButterflies::makeDemo};
    for (const DemoBuilder& make : builders) {
        SceneOnTrial scene{make, withPictures("ABCD")};
        // A snapshot copies the values, so the looks of the first and the last step can be
        // compared after the scene has gone elsewhere.
        const auto lookOf = [&](int step) { return Looks(*scene.goAndRest(step).demo.layer); };
        const Looks first = lookOf(0), last = lookOf(scene.demo.steps - 1);
        EXPECT_EQ(first.difference(lookOf(-1)).toStdString(), "");
        EXPECT_EQ(last.difference(lookOf(scene.demo.steps)).toStdString(), "");
    }
}

TEST(PipelineScenes, showNoPictureUnderTheCaptionOfAnother)
{
    // Each comma ends a step. \"A,AB,A,D,D,\" shows A alone in the third step, because C is
    // missing there. Without either of the first two pictures the drawing group shows none at all.
    const std::tuple<DemoBuilder, const char*, const char*> cases[]{
        {BytePictures::makeDemo, "ABC", "A,B,C,"},
        {BytePictures::makeDemo, "-BC", ",B,C,"},
        {BytePictures::makeDemo, "A", "A,,,"},
        {DrawingGroup::makeDemo, "ABCD", "A,AB,C,D,D,"},
        {DrawingGroup::makeDemo, "AB-D", "A,AB,A,D,D,"},
        {DrawingGroup::makeDemo, "AB", "A,AB,A,AB,,"},
        {DrawingGroup::makeDemo, "A-CD", ",,,,,"},
        {DrawingGroup::makeDemo, "-BCD", ",,,,,"},
    };
    for (const auto& [make, pictures, expected] : cases) {
        SceneOnTrial scene{make, withPictures(pictures)};
        std::string shown;
        // No time passes between the steps. The letters are read from the model, which must be
        // right as soon as the step is taken.
        for (int step = 0; step < scene.demo.steps; ++step)
            shown += shownPictures(*scene.go(step).demo.layer) + ',';
        EXPECT_EQ(shown, expected) << pictures;
    }
}

TEST(RasterizeButterflies, areSmoothInTheCloseUpUnlessTheirCacheIsSmall)
{
    SceneOnTrial scene{RasterizeButterflies::makeDemo};
    // A cache that is enlarged three times repeats its rows.
    const auto repeatedRows = [&](int step) {
        const QImage slide = scene.goAndRest(step).picture();
        const CALayer& stage = *scene.demo.layer->sublayers().front();
        const CGPoint middle = stage.convertTo(stage.bounds().center(), nullptr);
        // A strip 120 wide and one pixel high, y pixels below the middle of the stage.
        const auto row = [&](int y) { return slide.copy(middle.x - 60, slide.height() - middle.y + y, 120, 1); };
        int count = 0;
        // Of the 60 pairs of neighbouring rows, about 40 are equal when each row is repeated three
        // times, hence the limit of 35. In a smooth picture hardly any are.
        for (int y = -30; y < 30; ++y)
            count += row(y) == row(y + 1);
        return count;
    };
    EXPECT_LT(repeatedRows(1), 5);
    EXPECT_GT(repeatedRows(3), 35);
    EXPECT_LT(repeatedRows(4), 5);
}

TEST(ToolsAllAlong, aQuickStepStartsTheFirstPictureAndIsNotUndone)
{
    SceneOnTrial scene{ToolsAllAlong::makeDemo};
    const auto& cards = scene.demo.layer->sublayers();
    const CALayerPtr squares = cards[2]->named("artefact");
    for (const CALayerPtr& square : squares->sublayers())
        EXPECT_TRUE(squares->bounds().inset(-1).contains(square->position() - CGPoint{20, 20}));

    scene.wait(0.3);
    // The step comes while the opening is still under way, and the rest that follows leaves time
    // for anything pending from it to do harm. The second card must still show at the end.
    scene.goAndRest(1);
    EXPECT_FALSE(moving(cards[0], "draw").empty());
    EXPECT_EQ(cards[1]->opacity(), 1);
    EXPECT_TRUE(moving(cards[2], "move").empty());
}
