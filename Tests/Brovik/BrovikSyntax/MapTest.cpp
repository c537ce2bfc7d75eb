/*
 * Checks that a fraction of the map is turned into a line that exists, whatever number comes in.
 */
#include "BrovikSyntax/Map.h"

#include <gtest/gtest.h>

TEST(MapHit, isTheLineWhoseBandHoldsThePoint)
{
    constexpr double infinity = std::numeric_limits<double>::infinity();
    const struct {
        qint64 lineCount;
        double fraction;
        qint64 line;
    } cases[]{
        {10, 0, 0},
        {10, 0.15, 1},
        {10, 0.95, 9},
        {10, 1, 9},
        {10, infinity, 9},
        {10, -infinity, 0},
        {10, std::nan(""), 0},
        {0, 0.5, 0},
        {-3, -0.5, 0},
    };
    for (const auto& [lineCount, fraction, line] : cases)
        EXPECT_EQ(BrovikKit::Map::Hit::atFraction(lineCount, fraction).line, line) << lineCount << ", " << fraction;
}
