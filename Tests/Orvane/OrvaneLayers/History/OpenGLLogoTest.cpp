/*
 * Tests that embers which are lit again burn for their whole time, by reading the shown birth rate
 * of their emitter.
 */
#include "OrvaneLayers/History/OpenGLLogo.h"
#include "Layers/CAEmitterLayer.h"
#include "Orvane/OrvaneLayers/SceneOnTrial.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(OpenGLLogo, letsEmbersFlyForTheirTimeHoweverQuicklyItBurnsAgain)
{
    SceneOnTrial scene{OpenGLLogo::makeDemo};
    const CALayerPtr embers = scene.demo.layer->sublayers()[3];
    const auto rate = [&] { return embers->shownValue(CAEmitterLayer::birthRateKey).valueOr(-1.0); };
    scene.go(1).go(2).go(3).wait(2);
    scene.go(2, false);
    EXPECT_EQ(rate(), 0);
    // The first fire began 2 s earlier, so its end, if still pending, would put out this one
    // before 3 s have passed.
    scene.go(3).wait(3);
    EXPECT_EQ(rate(), 1);
    scene.wait(0.3);
    EXPECT_EQ(rate(), 0);
}
