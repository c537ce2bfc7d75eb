/*
 * Tests the animated stories about views and their graph, mostly by asking whether a given text is
 * in the tree after a move. Timing matters in the main story, where a token travels between nodes
 * and changes them on arrival, so its tests stop the clock just before and just after that, or
 * leave the step early. The others check that pictures handed in replace the drawn ones as a set,
 * and that captions name the right subgraphs.
 */
#include "../SceneOnTrial.h"
#include "../ShownTexts.h"
#include "OrvaneLayers/GraphStories/AttributeGraphScript.h"
#include "OrvaneLayers/GraphStories/AttributeGraphStory.h"
#include "OrvaneLayers/GraphStories/LeaveAndReturnPictures.h"
#include "OrvaneLayers/GraphStories/ParadigmDemo.h"
#include "OrvaneLayers/GraphStories/PropertyLivesDemo.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

bool says(const CALayer& layer, const QString& words)
{
    // Looks for a text equal to `words` as a whole; a part of a longer text does not count.
    return shownTexts(layer).contains(words);
}

}

TEST(AttributeGraphStory, changesANodeWhenTheTokenArrivesOrTheTalkMovesOn)
{
    const QString newCount = "\"Count: 1\"";
    SceneOnTrial scene{AttributeGraphStory::makeDemo};
    // The token arrives between 1.15 and 1.25 seconds into step 8.
    scene.go(8).wait(1.15);
    EXPECT_FALSE(says(scene.slide(), newCount));
    scene.wait(0.1);
    EXPECT_TRUE(says(scene.slide(), newCount));

    // Moving on at once must apply the change without waiting for the token, while leaving
    // backwards, as on the next line, must drop it even after time has passed.
    EXPECT_TRUE(says(scene.go(8).go(9).slide(), newCount));
    EXPECT_FALSE(says(scene.go(8).goAndRest(0, false).slide(), newCount)) << "the token of a step that was left";
    EXPECT_TRUE(says(scene.goAndRest(14).slide(), "redrawn in place")) << "after two trips";
    EXPECT_TRUE(says(scene.go(14).goAndRest(99).slide(), "to the render server"));
}

TEST(AttributeGraphStory, showsTheWordsOfEveryNodeWhereverTheCameraIs)
{
    SceneOnTrial scene{AttributeGraphStory::makeDemo};
    for (int step = 0; step < scene.demo.steps; ++step) {
        scene.go(step);
        for (const auto& role : AttributeGraphStory::roles())
            EXPECT_TRUE(says(scene.slide(), role.name)) << "step " << step;
    }
}

TEST(AttributeGraphStory, keepsTheTokenInViewWhileTheCameraMoves)
{
    SceneOnTrial scene{AttributeGraphStory::makeDemo};
    // The stage carries the camera as its transform, and its superlayer is the fixed window
    // through which it is seen.
    const CALayerPtr token = scene.demo.layer->named("token"), stage = token->superlayer();
    const CGRect view = stage->superlayer()->bounds();
    int sightings = 0;
    for (int step = 1; step < scene.demo.steps; ++step) {
        scene.go(step);
        // Samples two seconds of each step. The divisor is a floating-point number because 1 / 30
        // in whole numbers is 0 and the clock would stand still.
        for (int frame = 0; frame < 60; ++frame, scene.wait(1 / 30.0)) {
            const auto shown = token->presentation();
            // A token less than half visible may be out of view.
            if (shown->get(CALayer::opacityKey) < 0.5)
                continue;
            const CGAffineTransform camera = stage->presentation()->get(CALayer::transformKey).affine();
            // The token's position is in the stage's coordinates, so the camera's momentary
            // transform has to be applied before it is compared with the window.
            EXPECT_TRUE(view.contains(camera.apply(shown->get(CALayer::positionKey)))) << step << ", frame " << frame;
            ++sightings;
        }
    }
    // Guards against a pass in which the token was hardly ever visible and nearly nothing was
    // checked.
    EXPECT_GT(sightings, 100);
}

TEST(PictureFrames, showTheSpeakersPicturesOnlyWhenNoneIsMissing)
{
    const CGImage picture = softDot(8);
    for (const bool complete : {true, false}) {
        DemoContext context = SceneOnTrial::context();
        context.picture = picture;
        // Leaves out just the first of the extra pictures; the other pictures must then give way
        // to the drawn version too.
        context.extraPictures = {complete ? picture : CGImage(), picture};
        {
            SceneOnTrial scene{
                [](const auto& context) { return ParadigmDemo::makeDemo(context, ParadigmPlan::beats()); }, context};
            EXPECT_EQ(says(scene.go(3).slide(), "12 views, 4 layers"), complete);
            EXPECT_EQ(says(scene.slide(), "graph: 105 nodes, 2 subgraphs"), !complete);
        }
        SceneOnTrial scene{PropertyLivesDemo::makeDemo, context};
        EXPECT_EQ(says(scene.go(2).slide(), "2. It is removed"), complete);
        EXPECT_EQ(says(scene.slide(), "id 1 (new)"), !complete);
        EXPECT_EQ(says(scene.slide(), "VIEW: a value"), !complete);
    }
}

TEST(LeaveAndReturnPictures, nameTheSubgraphsThatWentAndCame)
{
    QStringList lines;
    for (const auto& caption : LeaveAndReturnPictures::captions())
        lines << caption.counts + "; " + caption.change;
    // The totals return to 5 subgraphs and 96 nodes, so it takes the ids to show that new
    // subgraphs came and the old ones did not return.
    EXPECT_EQ(lines,
        (QStringList{"5 subgraphs, 96 nodes; ids 7 3 5 6 4", "4 subgraphs, 75 nodes; 7 and 5 are gone",
            "5 subgraphs, 96 nodes; 10 and 9 are new"}));
}
