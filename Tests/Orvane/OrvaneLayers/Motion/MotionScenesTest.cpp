/*
 * Tests the timing of three scenes about motion: petals that open and wither, panels that appear
 * by themselves, and dots on springs that must keep together. Each test moves the clock by hand
 * and reads the values shown at that moment, not those of the model, except where a caption's text
 * is compared.
 */
#include "Orvane/OrvaneLayers/SceneOnTrial.h"
#include "OrvaneLayers/Motion/DisneyToSprings.h"
#include "OrvaneLayers/Motion/PetalToWatch.h"
#include "OrvaneLayers/Motion/SpringWitness.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

// A value that cannot be read as a number counts as 0, so a check for 0 does not tell it from a
// real 0.
double shown(const CALayerPtr& layer, const KeyPath& path)
{
    return layer->shownValue(path).valueOr(0.0);
}

}

TEST(PetalToWatch, opensEachPetalBeforeItWithers)
{
    SceneOnTrial scene{PetalToWatch::makeDemo};
    const CALayerPtr lastPetal = scene.demo.layer->sublayers().front()->sublayers()[12];
    // The waits add up, so the petal is looked at 0.5 s, 2 s and 4 s after the start.
    for (const auto& [seconds, opacity] : {std::pair{0.5, 0}, {1.5, 1}, {2.0, 0}}) {
        scene.wait(seconds);
        EXPECT_EQ(shown(lastPetal, "opacity"), opacity);
    }
}

TEST(PetalToWatch, givesASecondBlendItsWholeTime)
{
    SceneOnTrial scene{PetalToWatch::makeDemo};
    const auto caption = std::static_pointer_cast<TextLayer>(scene.demo.layer->named("caption"));
    scene.go(2);
    EXPECT_EQ(caption->text(), "A is two subpaths, B is three: nothing to match.");
    scene.go(3).wait(3);
    // The second blend begins 3 s after the first and is checked 5 s and 6 s into its run. If the
    // end of the first were still pending, the caption would speak of halfway about 3 s too early.
    scene.go(2).go(3).wait(5);
    EXPECT_FALSE(caption->text().contains("halfway"));
    scene.wait(1);
    EXPECT_TRUE(caption->text().contains("halfway"));
}

TEST(DisneyToSprings, showsTheFirstPanelByItselfUnlessTheTalkIsFaster)
{
    for (const bool hurries : {false, true}) {
        SceneOnTrial scene{DisneyToSprings::makeDemo};
        // Going to step 2 before any time has passed must replace the first panel, rather than let
        // it come in later on top.
        if (hurries)
            scene.go(2);
        scene.wait(2);
        const auto& panels = scene.demo.layer->sublayers();
        EXPECT_EQ(shown(panels[0], "opacity"), !hurries);
        EXPECT_EQ(shown(panels[2], "opacity"), hurries);
    }
}

TEST(SpringWitness, keepsTheDotsOfAColumnSideBySide)
{
    SceneOnTrial scene{SpringWitness::makeDemo};
    std::vector<CALayerPtr> dots = scene.demo.layer->sublayers();
    // The dots are told from the still layers by having animations. Those left over are taken in
    // pairs, 0 with 1, 2 with 3 and 4 with 5.
    std::erase_if(dots, [](const CALayerPtr& layer) { return layer->animationKeys().isEmpty(); });
    ASSERT_EQ(dots.size(), 6u);
    for (int moment = 1; moment <= 12; ++moment) {
        scene.wait(0.047);
        for (int i = 0; i < 6; i += 2) {
            // Each dot must still be well away from its place at rest, or two dots that do not
            // move would pass as side by side.
            EXPECT_GT(shown(dots[i], "position.y"), dots[i]->position().y + 10);
            EXPECT_NEAR(shown(dots[i], "position.y"), shown(dots[i + 1], "position.y"), 1.5) << moment;
        }
    }
}
