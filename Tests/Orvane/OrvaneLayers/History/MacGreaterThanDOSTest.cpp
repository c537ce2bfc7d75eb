/*
 * Tests that a sign which is still springing open at step 1 shrinks to nothing soon after step 0,
 * read from the horizontal scale of its shown transform.
 */
#include "OrvaneLayers/History/MacGreaterThanDOS.h"
#include "Orvane/OrvaneLayers/SceneOnTrial.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(MacGreaterThanDOS, closesTheSignForGoodWhileItStillSprings)
{
    SceneOnTrial scene{MacGreaterThanDOS::makeDemo};
    const CALayerPtr sign = scene.demo.layer->sublayers()[2];
    const auto width = [&] { return std::get<CATransform3D>(sign->shownValue(CALayer::transformKey)).m11; };
    scene.go(1).wait(1.2);
    EXPECT_GT(width(), 0.5);
    scene.go(0).wait(0.35);
    EXPECT_LT(width(), 0.01);
}
