/*
 * Tests the steps from a path to the frames of a morph: curves become chains of points, chains are
 * sampled again at even distances, and two paths are blended point by point.
 */
#include "OrvaneLayers/Motion/PathSampling.h"

#include <gtest/gtest.h>

using namespace Orvane::PathSampling;
using Points = std::vector<CGPoint>;

TEST(PathSampling, flattensAllSubpathsIntoOneChain)
{
    CGPath path;
    path.moveTo({0, 0}).quadTo({4, 8}, {8, 0}).close();
    path.moveTo({16, 0}).cubicTo({16, 8}, {24, 8}, {24, 0}).lineTo({16, 0}).close();
    // With two pieces for each curve, the middle of the cubic is x = (16 + 3*16 + 3*24 + 24) / 8 =
    // 20 and y = (3*8 + 3*8) / 8 = 6. Closing adds the start again even if the path is already
    // there, hence (16, 0) twice.
    EXPECT_EQ(flatten(path, 2), (Points{{0, 0}, {4, 4}, {8, 0}, {0, 0}, {16, 0}, {20, 6}, {24, 0}, {16, 0}, {16, 0}}));
}

TEST(PathSampling, resamplesAtEvenDistances)
{
    // The chain is 1 + 3 + 4 = 8 long, so five points lie 2 apart. Its doubled start adds no
    // length and must not cause a division by zero.
    const Points corner{{0, 0}, {0, 0}, {1, 0}, {4, 0}, {4, 4}};
    const std::tuple<Points, int, Points> cases[]{
        {corner, 5, {{0, 0}, {2, 0}, {4, 0}, {4, 2}, {4, 4}}},
        {corner, 1, {{0, 0}}},
        {corner, -1, {}},
        {{}, 2, {{0, 0}, {0, 0}}},
        {{{3, 1}}, 2, {{3, 1}, {3, 1}}},
        {{{3, 1}, {3, 1}}, 3, {{3, 1}, {3, 1}, {3, 1}}},
    };
    for (const auto& [chain, count, points] : cases)
        EXPECT_EQ(resample(chain, count), points) << chain.size() << " to " << count;
}

TEST(PathSampling, morphsSlowlyAtBothEnds)
{
    const CGPath low = CGPath::line({0, 0}, {8, 0});
    const CGPath high = CGPath::line({0, 32}, {8, 32});
    std::vector<CGPath> expected;
    // The heights follow 3t² - 2t³. A quarter of the way gives 0.15625, and 32 times that is 5.
    for (const double y : {0, 5, 16, 27, 32})
        expected.push_back(CGPath::lines(Points{{0, y}, {4, y}, {8, y}}, true));
    EXPECT_EQ(morphFrames(low, high, 3, 5), expected);
    EXPECT_EQ(morphFrames(low, high, 3, 1), std::vector{expected.front()});
    EXPECT_EQ(morphFrames(low, high, 0, 2).size(), 2u);
}
