/*
 * Checks layout geometry that depends on the reading direction: mirroring within a container, the
 * direction of languages, the ends and control points of connection curves, and the overlap test
 * of reserved regions.
 */
#include "BrovikCore/Layout/Connections.h"
#include "BrovikCore/Layout/Regions.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Layout;
using BrovikKit::Connections::PointCalculator;

constexpr auto ltr = Direction::leftToRight;
constexpr auto rtl = Direction::rightToLeft;

TEST(LayoutDirection, mirrorsWithinAContainer)
{
    const CGRect box{10, 5, 30, 20};
    // The far edge becomes the near one: 100 - 10 - 30 = 60, while y is kept. A point has no
    // width, so its x is just 100 - 10 = 90.
    EXPECT_EQ(mirroredRect(rtl, box, 100), CGRect(60, 5, 30, 20));
    EXPECT_EQ(mirroredRect(ltr, box, 100), box);
    EXPECT_EQ(mirroredPoint(rtl, {10, 5}, 100), CGPoint(90, 5));

    QImage arrow(2, 1, QImage::Format_RGB32);
    arrow.setPixelColor(0, 0, Qt::red);
    arrow.setPixelColor(1, 0, Qt::blue);
    EXPECT_EQ(mirroredImage(rtl, arrow).pixelColor(0, 0), QColor(Qt::blue));
    EXPECT_EQ(mirroredImage(ltr, arrow), arrow);
}

TEST(LayoutDirection, comesFromLanguages)
{
    using namespace DirectionManager;
    EXPECT_EQ(localeDirection(QLocale("he_IL")), rtl);
    EXPECT_EQ(localeDirection(QLocale("de_AT")), ltr);
    EXPECT_EQ(localeDirection(QLocale::c()), ltr);
    EXPECT_TRUE(isRightToLeftLanguage("AR"));
    EXPECT_TRUE(isRightToLeftLanguage("ckb"));
    EXPECT_FALSE(isRightToLeftLanguage("en"));
}

TEST(PointCalculator, swingsOutAtLeastFiftyPoints)
{
    // Control points lie half the distance out, but at least 50: an end at 40 gives 50 and 40 - 50
    // = -10, an end at 300 gives 150 from both sides. Right to left turns the signs round.
    const struct {
        Direction direction;
        CGPoint end;
        std::pair<CGPoint, CGPoint> controls;
    } curves[]{
        {ltr, {40, 0}, {{50, 0}, {-10, 0}}},
        {ltr, {300, 10}, {{150, 0}, {150, 10}}},
        {rtl, {-300, 10}, {{-150, 0}, {-150, 10}}},
    };
    for (const auto& [direction, end, controls] : curves)
        EXPECT_EQ(PointCalculator{direction}.controlPoints({}, end), controls);

    const CGRect box{10, 10, 100, 40};
    // Right to left, a connection leaves at the left edge and enters at the right one, 10 + 100 =
    // 110, at mid-height 10 + 40 / 2 = 30.
    EXPECT_EQ(PointCalculator{rtl}.outgoingPoint(box), CGPoint(10, 30));
    EXPECT_EQ(PointCalculator{rtl}.incomingPoint(box), CGPoint(110, 30));
}

TEST(ReservedRegion, countsOnlyWhenItIsActiveAndCoversSomething)
{
    const CGRect rect{0, 0, 10, 10};
    const auto overlaps = [&](const CGRect& frame, bool isActive, const CGRect& rect) {
        return ReservedRegion::anyActiveOverlaps({{ReservedRegion::Kind::division, frame, isActive}}, rect);
    };
    // One shared unit is enough, but touching at x = 10 is not an overlap, and neither is a
    // rectangle of no width.
    EXPECT_TRUE(overlaps({9, 9, 5, 5}, true, rect));
    EXPECT_FALSE(overlaps({9, 9, 5, 5}, false, rect));
    EXPECT_FALSE(overlaps({10, 0, 5, 5}, true, rect));
    EXPECT_FALSE(overlaps({0, 0, 5, 5}, true, {1, 1, 0, 3}));
}
