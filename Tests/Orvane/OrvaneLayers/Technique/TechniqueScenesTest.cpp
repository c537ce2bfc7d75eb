/*
 * Runs demos through a SceneOnTrial, which changes steps with go, lets time pass with wait and
 * gives pictures to compare. The checks read captions, model values, values shown in mid-flight or
 * whole images, so the length of each wait decides which phase of an animation they see.
 */
#include "Orvane/OrvaneLayers/SceneOnTrial.h"
#include "OrvaneLayers/Technique/HostedInSwiftUI.h"
#include "OrvaneLayers/Technique/ImageTransitions.h"
#include "OrvaneLayers/Technique/LayerSpace.h"
#include "OrvaneLayers/Technique/Snow.h"
#include "OrvaneLayers/Technique/TextOutlines.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

std::string captionOf(const SceneOnTrial& scene)
{
    // The cast is unchecked: the demo must have a layer named caption, and it must be a TextLayer.
    return static_cast<const TextLayer&>(*scene.demo.layer->named("caption")).text().toStdString();
}

}

TEST(LayerSpace, neverDrawsACardAgain)
{
    SceneOnTrial scene{LayerSpace::makeDemo};
    EXPECT_EQ(captionOf(scene), "Core Graphics drew 5 cards, once each. Core Animation has been moving them for 0 s.");
    for (int i = 0; i < 3; ++i) {
        scene.picture();
        // Three waits make 6.15 s, which the caption gives as 6 s.
        scene.wait(2.05);
    }
    EXPECT_EQ(captionOf(scene), "Core Graphics drew 5 cards, once each. Core Animation has been moving them for 6 s.");
}

TEST(ImageTransitions, goesThereAndBackThroughEachFilterAndBeginsAgain)
{
    SceneOnTrial scene{ImageTransitions::makeDemo};
    const CALayerPtr picture = scene.demo.layer->sublayers().front();
    scene.wait(2);
    const CGImage second = picture->contents();
    // The flag flips on each pass, so the two pictures take turns. The six filters are an even
    // number, so the seventh pass meets Dissolve in its first direction again.
    for (bool there = true;
         const std::string name : {"Dissolve", "CopyMachine", "Flash", "Mod", "Swipe", "BarsSwipe", "Dissolve"}) {
        EXPECT_EQ(captionOf(scene), "CI" + name + "Transition");
        EXPECT_EQ(picture->contents() == second, std::exchange(there, !there)) << name;
        scene.wait(2.6);
    }
}

TEST(Snow, isGoneAtOnceWhereNothingFallsYet)
{
    SceneOnTrial scene{Snow::makeDemo};
    const QImage clear = scene.go(1).picture();
    scene.go(2).wait(5);
    EXPECT_EQ(scene.go(1, false).picture(), clear);
}

TEST(HostedInSwiftUI, fliesOnlyWhenItComesFromTheFirstStep)
{
    SceneOnTrial scene{HostedInSwiftUI::makeDemo};
    const CALayerPtr carrier = scene.demo.layer->named("carrier");
    // Half a second catches a flight midway, where shown and model positions differ; the further 2
    // s let it end before the next step.
    for (const auto& [step, flies] : {std::pair{1, true}, {3, false}, {1, false}, {0, false}, {2, true}}) {
        scene.go(step).wait(0.5);
        EXPECT_EQ(carrier->shownValue("position") != carrier->value("position"), flies) << step;
        scene.wait(2);
    }
}

TEST(TextOutlines, nothingJumpsAsTheZoomSetsOff)
{
    SceneOnTrial scene{TextOutlines::makeDemo};
    // Hidden so that a caption that differs between the steps cannot make the images differ.
    scene.demo.layer->named("caption")->setHidden(true);
    const QImage close = scene.goAndRest(3).picture();
    EXPECT_EQ(scene.go(4).picture(), close);
}
