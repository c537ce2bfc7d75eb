/*
 * Checks the portraits in three styles, from the rim of the disc to the motion of the eyes, along
 * with the helpers that build them from drawn shapes. They are shown on a stage whose clock is
 * moved by hand, so that a picture from before a reveal can be compared exactly with one from
 * after it. The portrait is wrapped in a piece to stop its reveal.
 */
#include "OnShow.h"
#include "VireruzuDaduRuvodu/Piece.h"
#include "VireruzuDaduRuvodu/Portraits/Common.h"
#include "VireruzuDaduRuvodu/Portraits/DrawnFace.h"

#include <gtest/gtest.h>

using namespace VireruzuDaduRuvodu;

namespace {

constexpr double side = 120;
constexpr PortraitStyle styles[]{PortraitStyle::fineline, PortraitStyle::painted, PortraitStyle::sketchbook};

TEST(Portrait, fillsADiscAndNothingBeyond)
{
    for (const PortraitStyle style : styles) {
        OnShow stage;
        stage.show(makePortrait(style, side).layer, {side, side});
        const QImage picture = stage.picture();
        for (const QPoint inside : {QPoint(3, 60), QPoint(60, 3), QPoint(116, 60), QPoint(60, 116)})
            EXPECT_EQ(qAlpha(picture.pixel(inside)), 255) << int(style);
        for (const QPoint outside : {QPoint(1, 60), QPoint(60, 118), QPoint(12, 12)})
            EXPECT_EQ(qAlpha(picture.pixel(outside)), 0) << int(style);
    }
}

TEST(Portrait, looksAheadAndLeansInUntilTheRevealStops)
{
    for (const PortraitStyle style : styles) {
        SCOPED_TRACE(int(style));
        OnShow stage;
        const Portrait portrait = makePortrait(style, side);
        stage.show(portrait.layer, {side, side});
        stage.wait(15); // in the middle of a glance, and again 11 seconds later
        const QImage resting = stage.picture();

        portrait.reveal();
        const std::vector<CALayerPtr> eyes = stage.animatedBy("reveal.look");
        ASSERT_EQ(eyes.size(), 2u);
        EXPECT_FALSE(stage.animatedBy("reveal.smile").empty());
        EXPECT_EQ(stage.animatedBy("reveal.position.x").size(), 2u) << "a glint in each lens";
        const Piece piece{Item::ID::oracle, portrait.layer, portrait.reveal};
        piece.stopReveal();
        // No time has passed since the resting picture, so the idle motion is at the same point
        // and a remainder of the reveal would show.
        EXPECT_EQ(stage.picture(), resting);

        portrait.reveal();
        stage.wait(11);
        // At 26 seconds the idle glance would turn the eyes aside. A 0 means that the reveal
        // overrides it, as a missing value would read -1.
        EXPECT_EQ(shown(eyes[1], "transform.translation.x"), 0);
        EXPECT_GT(shown(stage.animatedBy("reveal.lean").at(0), "transform.scale"), 1.05);
        piece.stopReveal();
        stage.wait(0);
        EXPECT_GT(shown(eyes[1], "transform.translation.x"), 0.5);
    }
}

TEST(Portrait, staysEmptyWhenItsDrawingIsNotAsExpected)
{
    // The first document never closes its element; the second is well formed but holds a single
    // path.
    for (const char* document : {"<svg>", "<svg><path d='M0 0 H9 V9 Z'/></svg>"}) {
        const auto assemble = [](DrawnFace&, std::span<const SVG::Shape>) { ADD_FAILURE(); };
        OnShow stage;
        const Portrait portrait = makeDrawnPortrait({document, 2, 10, 10, {}, {}, assemble}, side);
        stage.show(portrait.layer, {side, side});
        portrait.reveal();
        EXPECT_TRUE(stage.animatedBy("reveal.lean").at(0)->sublayers().empty());
    }
}

TEST(Portrait, aShapeLiesWhereItWasDrawnAndTurnsAboutItsPivot)
{
    const CALayerPtr layer = makePortraitShapeLayer({CGPath::rect({10, 20, 4, 8})}, CGPoint{10, 4});
    EXPECT_EQ(layer->frame(), CGRect(10, 20, 4, 8));
    layer->setTransform(CATransform3D::scale(1, -1));
    // The pivot is given in the path's own coordinates: mirrored about y = 4, the span from 20 to
    // 28 becomes -20 to -12.
    EXPECT_EQ(layer->frame(), CGRect(10, -20, 4, 8));
}

TEST(Portrait, aMirroredSprigStandsAsFarFromTheRight)
{
    const auto parent = std::make_shared<CALayer>();
    addFlowerSprig(*parent, {0.25, 0.5}, 1, side, true);
    // A quarter of 120 is 30, which mirrors to 120 - 30 = 90.
    EXPECT_EQ(parent->sublayers().at(0)->convertTo(CGPoint{30, 60}, parent.get()), (CGPoint{90, 60}));
}

}
