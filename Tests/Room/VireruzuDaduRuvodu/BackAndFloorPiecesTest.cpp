/*
 * Puts single pieces of the room on a clock moved by hand and checks their ambient and reveal
 * motion. The fixture builds a piece from the catalogue and shows it on a stage of 1600 by 900.
 * The tests then start and stop reveals, move the clock, and read either the shown values of
 * animated layers or the pixels of the picture.
 */
#include "OnShow.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "WrenlowsRoomModel/Catalogue.h"

#include <gtest/gtest.h>
#include <set>

using namespace VireruzuDaduRuvodu;

namespace {

class PieceOnShow : public testing::Test, protected OnShow {
protected:
    Piece build(Item::ID id)
    {
        const auto& items = WrenlowsRoomModel::Catalogue::items();
        const Piece piece = Pieces::makePiece({*std::ranges::find(items, id, &Item::id), Palette::standard()});
        show(piece.layer, {1600, 900});
        return piece;
    }
};

TEST_F(PieceOnShow, theScreensRunTheSameWayInStepsEasedAndOnASpring)
{
    build(Item::ID::screens);
    const std::vector<CALayerPtr> bars = animatedBy("ambient.transform.scale.x");
    ASSERT_EQ(bars.size(), 3u);
    std::set<double> web, eased, spring;
    // The clock moves after the samples are taken, so the first is at time zero; 264 frames cover
    // 4.4 seconds. The sets drop repeats, so a stepped motion leaves few values and a smooth one
    // many.
    for (int frame = 0; frame < 264; ++frame, wait(1.0 / 60)) {
        web.insert(shown(bars[0], "transform.scale.x"));
        eased.insert(shown(bars[1], "transform.scale.x"));
        spring.insert(shown(bars[2], "transform.scale.x"));
    }
    EXPECT_EQ(web.size(), 9u);
    EXPECT_GT(eased.size(), 100u);
    EXPECT_NEAR(*eased.begin(), 0.02, 1e-6);
    EXPECT_NEAR(*eased.rbegin(), 1, 1e-6);
    EXPECT_NEAR(*spring.rbegin(), 1.16, 0.01);
}

TEST_F(PieceOnShow, theBlogShowsItsCodeForAsLongAsItHasTheFocus)
{
    const Piece blog = build(Item::ID::blog);
    const CALayerPtr plate = blog.layer->named("qr.plate");
    EXPECT_EQ(shown(plate, "opacity"), 0);
    blog.reveal();
    wait(60);
    EXPECT_EQ(shown(plate, "opacity"), 1);
    EXPECT_NEAR(shown(plate, "transform.scale"), 1, 0.01);
    blog.stopReveal();
    wait(0);
    EXPECT_EQ(shown(plate, "opacity"), 0);
}

TEST_F(PieceOnShow, noLightWipesOutTheBlogsCode)
{
    const Piece blog = build(Item::ID::blog);
    const CGPoint center = blog.layer->frame().center();
    const auto inkedPixels = [&] {
        // Layers count y upwards and the picture counts it downwards, hence 900 minus y.
        const QImage code = picture().copy(center.x - 45, 900 - center.y - 45, 90, 90);
        // This relies on 32-bit pixels: rows of 90 then take 360 bytes with no padding between
        // them.
        const std::span pixels(reinterpret_cast<const QRgb*>(code.bits()), 90 * 90);
        return std::ranges::count_if(pixels, [](QRgb pixel) { return qGray(pixel) < 100; });
    };
    blog.reveal();
    wait(4.4); // the scan bar is at the edge of the plate
    const double whole = inkedPixels();
    // Without this floor a blank plate would pass, as zero stays within 3 percent of zero.
    ASSERT_GT(whole, 2000);
    for (int moment = 1; moment <= 7; ++moment) {
        wait(0.3);
        EXPECT_NEAR(inkedPixels(), whole, 0.03 * whole) << moment;
    }
}

TEST_F(PieceOnShow, notesRiseFromTheGramophoneOnlyWhileItHasTheFocus)
{
    const Piece ava = build(Item::ID::ava);
    const CGRect above = ava.layer->frame().offset(0, ava.layer->frame().height() + 30);
    const auto showsNotes = [&] {
        QImage air = picture().copy(above.minX() - 50, 900 - above.maxY(), above.width(), above.height());
        const QImage seen = air.copy();
        air.fill(0);
        return seen != air;
    };
    wait(10);
    EXPECT_FALSE(showsNotes());
    ava.reveal();
    wait(10);
    EXPECT_TRUE(showsNotes());
    ava.stopReveal();
    wait(4);
    EXPECT_FALSE(showsNotes());
}

TEST_F(PieceOnShow, theBobNeverLeavesTheEndOfItsCoil)
{
    const Piece spring = build(Item::ID::spring);
    const CALayerPtr coil = animatedBy("ambient.transform.scale.y").at(0);
    const CALayerPtr bob = animatedBy("ambient.position.y").at(0);
    for (int moment = 0; moment < 60; ++moment, wait(0.3)) {
        if (moment == 10)
            spring.reveal();
        // The coil hangs from its position and stretches downwards, so its lower end is the
        // position less the scaled height. The bob's top edge has to meet it both before and after
        // the reveal at 3 seconds.
        const double end = coil->position().y - shown(coil, "transform.scale.y") * coil->bounds().height();
        EXPECT_NEAR(shown(bob, "position.y") + bob->bounds().height() / 2, end, 1e-6) << moment;
    }
}

}
