#include "Graphics/CGGeometry.h"

#include <gtest/gtest.h>

TEST(CGRect, containsWhatCrossesNoneOfItsEdges)
{
    const CGRect outer(3.3, 0.7, 5.1, 7.9); // whose size does not come back from its edges exactly
    const std::pair<CGRect, bool> cases[]{
        {outer, true},
        {{4.5, 2.5, 1, 1}, true},
        {{4.5, 2.5, 0, 0}, true},
        {outer.offset(0.01, 0), false},
        {outer.offset(-0.01, 0), false},
        {outer.offset(0, 0.01), false},
        {outer.offset(0, -0.01), false},
        {CGRect::null(), false},
    };
    for (const auto& [inner, isInside] : cases)
        EXPECT_EQ(outer.contains(inner), isInside) << inner.minX() << ", " << inner.minY();
    EXPECT_FALSE(CGRect::null().contains(outer));
    EXPECT_FALSE(CGRect::null().contains(CGRect::null()));
}
