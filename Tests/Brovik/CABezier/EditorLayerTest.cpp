/*
 * Checks how a Bézier editor finds the handle nearest to a location, draws the curve with its
 * handles, and animates changes. The search is tested on bare points, the rest on a layer in a
 * trial tree that brings its own clock and picture. The points are numbered along the curve, so
 * int(point) gives their place.
 */
#include "CABezier/EditorLayer.h"
#include "Platform/Layers/LayersOnTrial.h"

using namespace CAControls;
using namespace CAControls::Bezier;
using enum Point;

TEST(BezierHitTest, findsTheNearestHandleAndPrefersControls)
{
    const CGPoint points[]{{0, 0}, {10, 0}, {100, 0}, {110, 0}};
    // At 5 and 105 two handles are equally near and the control wins. 124 is exactly 14 from the
    // last handle and still counts.
    const std::pair<CGPoint, std::optional<Point>> cases[]{{{4, 0}, start}, {{5, 0}, startControl},
        {{105, 0}, endControl}, {{124, 0}, end}, {{124.0001, 0}, std::nullopt}};
    for (const auto& [location, point] : cases)
        EXPECT_EQ(HitTest::nearest(location, points, 14), point) << location.x;
    EXPECT_FALSE(HitTest::nearest({}, std::span(points).first(3), 14));
}

class EditorLayerTest : public LayersOnTrial {
protected:
    EditorLayerTest()
    {
        editor->setFrame({0, 0, 100, 100});
        root->addSublayer(editor);
        CATransaction::flush();
    }
    const std::shared_ptr<EditorLayer> editor = std::make_shared<EditorLayer>();
};

TEST_F(EditorLayerTest, keepsTheCurveWithItsHandlesAtEverySize)
{
    EXPECT_EQ(editor->pointNear({}), startControl);
    editor->curve->setLineWidth(4);
    // The points go to x = 20, 120, 220 and 320: mostly outside the first frame, all inside the
    // later one, which must not move them.
    for (const Point point : allPoints)
        editor->setPoint(point, {20 + 100.0 * int(point), 50});
    editor->setSelected(endControl);
    // The picture counts y from the top, the layers from the bottom.
    const auto pixel = [&](int x, int y) { return tree.picture().pixel(x, 300 - y); };
    EXPECT_EQ(pixel(170, 50), 0u) << "cut off at the bounds";
    editor->setFrame({0, 0, 400, 300});
    EXPECT_EQ(pixel(170, 50), 0xff000000);
    EXPECT_EQ(pixel(170, 55), 0u);
    EXPECT_EQ(pixel(120, 50), 0xffffffff);
    EXPECT_EQ(pixel(220, 50), 0xff007aff);
}

TEST_F(EditorLayerTest, movesOnlyPointsAndWidthAndOnlyWhenAsked)
{
    CurveLayer& curve = *editor->curve;
    // Lasts to the end of the test, so it covers the changes that must not animate as well as
    // those that must.
    const CATransaction slowly{{.animationDuration = 1}};
    curve.setPoint(start, {5, 5});
    curve.animatesPointChanges = true;
    curve.setPosition({9, 9});
    editor->setPoint(end, {100, 0});
    editor->setOpacity(0.5);
    EXPECT_EQ(
        curve.animationKeys() + editor->animationKeys() + editor->handleLayer(end).animationKeys(), QStringList());

    curve.setPoint(endControl, {100, 0});
    curve.setLineWidth(3);
    EXPECT_EQ(curve.animationKeys(), QStringList({"point2", "lineWidth"}));
    clock->advance(0.5);
    // Half the time brings it to 80 of 100, since the motion is eased.
    EXPECT_NEAR(curve.shownValue("point2").valueOr(CGPoint()).x, 80, 1);
}
