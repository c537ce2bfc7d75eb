/*
 * Checks the pure geometry of the side and top tab bars: frames, hit testing, stepping, badges and
 * lines.
 */
#include "BrovikStudioLayout/TabLayout.h"
#include "BrovikStudioLayout/SideTabLayout.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Studio;
using testing::ElementsAre;

namespace {

// At scale 1.125 the inset 4.5 becomes 5 and the side 40.5 becomes 41. A negative scale still
// gives one empty frame for each tab, while a negative count gives no frames.
TEST(SideTabLayout, roundsHalvesUpAtEveryScale)
{
    const CGRect none;
    EXPECT_THAT(SideTabLayout::tabFrames(2, 1), ElementsAre(CGRect(0, 4, 36, 36), CGRect(0, 40, 36, 36)));
    EXPECT_THAT(SideTabLayout::tabFrames(1, 1.125), ElementsAre(CGRect(0, 5, 41, 41)));
    EXPECT_THAT(SideTabLayout::tabFrames(2, -1), ElementsAre(none, none));
    EXPECT_TRUE(SideTabLayout::tabFrames(-1, 1).empty());
}

TEST(SideTabLayout, findsAndStepsThroughTabs)
{
    const auto frames = SideTabLayout::tabFrames(3, 1);
    EXPECT_EQ(SideTabLayout::tabIndex(frames, {5, 40}), 1) << "an edge belongs to the next one";
    EXPECT_EQ(SideTabLayout::tabIndex(frames, {5, 112}), std::nullopt);
    // Steps wrap by remainder: 2 + 12 = 14, which is 4 of 5. Without tabs there is nothing to step
    // to.
    EXPECT_EQ(SideTabLayout::steppedIndex(0, -1, 5), 4);
    EXPECT_EQ(SideTabLayout::steppedIndex(2, 12, 5), 4);
    EXPECT_EQ(SideTabLayout::steppedIndex(0, 1, 0), std::nullopt);
}

// The badge sits 2 from the side facing away from the content: it starts at 2, or ends at 7 + 27 =
// 34 of 36. A short text still gets a width of 14, equal to the height.
TEST(SideTabLayout, putsBadgesAwayFromTheContent)
{
    using enum SideTabLayout::ContentPlacement;
    const CGRect cell(0, 4, 36, 36);
    EXPECT_EQ(SideTabLayout::badgeFrame(right, cell, 4, 1), CGRect(2, 6, 14, 14));
    EXPECT_EQ(SideTabLayout::badgeFrame(left, cell, 20, 1), CGRect(7, 6, 27, 14));
    EXPECT_EQ(SideTabLayout::hairlineFrame(right, {0, 0, 36, 200}), CGRect(35, 0, 1, 200));
    EXPECT_EQ(SideTabLayout::badgeText(0), std::nullopt);
    EXPECT_EQ(SideTabLayout::badgeText(99), "99");
    EXPECT_EQ(SideTabLayout::badgeText(100), "99+");
}

// Text widths are rounded up before 24 is added, and another 16 for true: 51 + 24 = 75 and 91. The
// underline spans only the text, 12 in from the tab's edge.
TEST(TabLayout, laysTitlesInARow)
{
    const std::vector widths{TabLayout::tabWidth(50.2, false), TabLayout::tabWidth(50.2, true)};
    const auto frames = TabLayout::tabFrames(widths);
    EXPECT_THAT(frames, ElementsAre(CGRect(0, 0, 75, 32), CGRect(75, 0, 91, 32)));
    EXPECT_EQ(TabLayout::tabIndex(frames, 75), 1);
    EXPECT_EQ(TabLayout::tabIndex(frames, 166), std::nullopt);
    EXPECT_EQ(TabLayout::underlineFrame(frames[1], 50.2), CGRect(87, 30.5, 51, 1.5));
    EXPECT_EQ(TabLayout::underlineFrame(frames[1], -3).width(), 0);
}

}
