#include "OrvaneLayers/History/Chart/HistoryChart.h"
#include "../SceneOnTrial.h"
#include "OrvaneLayers/History/Chart/TagPlaces.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(TagPlaces, hangBelowTheirPinsWithoutTouching)
{
    struct Case {
        std::vector<double> pins;
        std::vector<double> widths;
        std::vector<TagPlace> places;
    };
    const Case cases[]{
        {{}, {}, {}}, {{10, 50}, {20, 20}, {{5, 0}, {45, 0}}}, // each begins at its pin
        {{90}, {40}, {{60, 0}}}, // left from the edge
        {{30, 50}, {40, 20}, {{3, 0}, {45, 0}}}, // left from the next
        {{30, 34}, {40, 40}, {{25, 0}, {29, 1}}}, // no room beside each other
        {{50}, {300}, {{0, 0}}}, // wider than all
    };
    for (const Case& each : cases)
        EXPECT_EQ(placeTags(each.pins, each.widths, 100, 5, 2), each.places) << "with " << each.pins.size() << " pins";
}

TEST(HistoryChart, aNewStartReplacesTheOneBefore)
{
    SceneOnTrial scene([](const DemoContext& context) { return HistoryChart::makeDemo(context, Period::glass); });
    scene.wait(1.5);
    scene.demo.start();
    scene.wait(2.7);
    EXPECT_FALSE(scene.demo.isSettled());
    scene.wait(0.2);
    EXPECT_TRUE(scene.demo.isSettled());
}
