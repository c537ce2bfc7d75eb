/*
 * Drives layer animations with a clock that the test moves by hand, and reads the shown values
 * between steps.
 */
#include "LayerKit/Motion.h"
#include "LayerKit/Makers.h"
#include "Platform/Layers/LayersOnTrial.h"

using namespace Platform::LayerKit;

using MotionTest = LayersOnTrial;

TEST_F(MotionTest, jumpEndsOnlyWhatMovesItsOwnComponent)
{
    const auto layer = shownLayer();
    change(*layer, "position.x", 100, {.duration = 1});
    change(*layer, "position.y", 100, {.duration = 1});
    clock->advance(0.5);
    jump(*layer, "position.y", 10);
    CATransaction::flush();
    // Halfway through its second x is at 50, untouched by the jump of y. The jump of the whole
    // position then ends the change of x too.
    EXPECT_EQ(layer->shownValue("position"), LayerValue(CGPoint{50, 10}));
    jump(*layer, "position", CGPoint{1, 2});
    EXPECT_TRUE(layer->animationKeys().isEmpty());
}

TEST_F(MotionTest, aChangeWithoutDurationJumpsAfterItsDelay)
{
    const auto layer = shownLayer();
    fadeTo(*layer, 0, {.duration = 0, .delay = 1});
    clock->advance(0.99);
    EXPECT_EQ(opacityOf(layer), 1);
    clock->advance(0.02);
    EXPECT_EQ(opacityOf(layer), 0);
}

TEST_F(MotionTest, aLoopingSpringRestsAtBothEndsInEachPeriod)
{
    const auto layer = shownLayer();
    layer->add(springLoop("position.x", 10, 20, 5, {.delay = 1}), "loop");
    // The waits add up to 0.5, 4.5, 5.5 and 9.5 seconds, so both rounds of five seconds are seen
    // near their start, at 10, and near their end, at 20.
    for (const auto& [wait, x] : {std::pair{0.5, 10}, {4, 20}, {1, 10}, {4, 20}}) {
        clock->advance(wait);
        EXPECT_NEAR(layer->shownValue("position.x").valueOr(0.0), x, 0.05) << clock->now();
    }
}
