/*
 * Drives a complete room that is drawn off screen, through taps, focus, advance and dismiss, and
 * checks the layers and pixels that follow. The fixture fits a stage of 1600 by 900 into a view of
 * 640 by 400, a scale of 0.4, and moves time with wait. Focusing an item moves the camera, starts
 * its reveal, dims the other pieces and shows a card. Dismissing undoes this over time, so tests
 * wait before they look for leftovers. The last test checks the camera's arithmetic without a
 * room.
 */
#include "VireruzuDaduRuvodu/OffScreenRoom.h"

#include "VireruzuDaduRuvodu/Camera.h"

#include <gtest/gtest.h>

using namespace VireruzuDaduRuvodu;
using ID = Item::ID;

namespace {

void forEachLayer(const CALayerPtr& layer, const std::function<void(CALayer&)>& visit)
{
    visit(*layer);
    // Masks are visited too, or layers and animations left behind in them would escape the counts.
    if (layer->mask())
        forEachLayer(layer->mask(), visit);
    for (const CALayerPtr& sublayer : layer->sublayers())
        forEachLayer(sublayer, visit);
}

int layerCount(const CALayerPtr& root)
{
    int count = 0;
    forEachLayer(root, [&](CALayer&) { ++count; });
    return count;
}

QStringList keysOf(const CALayerPtr& root, const QString& kind)
{
    QStringList keys;
    forEachLayer(root, [&](CALayer& layer) { keys += layer.animationKeys().filter(kind); });
    return keys;
}

struct Room : testing::Test {
    OffScreenRoom room{{640, 400}, 1}; // 20 points are left above and below the stage
    Scene& scene = room.scene();

    void SetUp() override { room.wait(1); }

    const Piece& piece(ID id) const { return *std::ranges::find(scene.pieces(), id, &Piece::id); }
    /// Where a unit point of a piece's face is drawn in the view.
    CGPoint onFace(ID id, CGPoint unit = {0.5, 0.5}) const
    {
        CALayerPtr face = piece(id).layer->sublayers().back();
        if (piece(id).layer->sublayers().size() > 1) // a reflection, and then the piece itself
            face = face->sublayers().back();
        return face->convertTo({unit.x * face->bounds().width(), unit.y * face->bounds().height()}, nullptr);
    }
};

}

TEST_F(Room, everyPieceCanBeHitPlaysItsRevealAndLeavesNothingBehind)
{
    const int layers = layerCount(scene.rootLayer());
    for (const ID id : Platform::allCases<ID>()) {
        SCOPED_TRACE(Platform::rawValue(id).toStdString());
        for (const CGPoint unit : {CGPoint{0.5, 0.5}, {0.05, 0.05}, {0.95, 0.05}, {0.95, 0.95}, {0.05, 0.95}})
            EXPECT_EQ(scene.itemAt(onFace(id, unit)), id) << unit.x << ", " << unit.y;
        const QStringList ambient = keysOf(piece(id).layer, "ambient");

        scene.focus(id);
        room.wait(0.3);
        const QImage revealing = room.picture().pixels();
        piece(id).stopReveal();
        // The clock stands still between the two pictures, so only the stopped reveal can make
        // them differ.
        EXPECT_NE(room.picture().pixels(), revealing);

        scene.focus(id);
        room.wait(0.3);
        EXPECT_EQ(scene.itemAt(onFace(id)), id) << "from close by";
        for (const CGPoint corner : {CGPoint{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
            // The corner goes from the view back into the stage's units of 1600 by 900, in which
            // the card's frame is given.
            const CGPoint onStage = scene.world()->superlayer()->convertFrom(onFace(id, corner), nullptr);
            EXPECT_TRUE(CGRect(0, 0, 1600, 900).contains(onStage) && !scene.card().layer->frame().contains(onStage));
        }
        scene.dismiss();
        room.wait(3);
        EXPECT_EQ(keysOf(piece(id).layer, "reveal").join(' ').toStdString(), "");
        EXPECT_EQ(keysOf(piece(id).layer, "ambient"), ambient);
        EXPECT_EQ(layerCount(scene.rootLayer()), layers);
    }
}

TEST_F(Room, aTapFocusesAndTheNextGoesBackUnlessTheItemHasAnAction)
{
    struct Handler : ActionHandling {
        int calls = 0;
        void handle(const WrenlowsRoomModel::Action&) override { ++calls; }
    };
    auto handler = std::make_shared<Handler>();
    scene.actionHandler = handler;

    // At y = 5 the tap falls in the strip of 20 points outside the stage.
    EXPECT_EQ(scene.tap({320, 5}), std::nullopt);
    EXPECT_EQ(scene.itemAt(onFace(ID::plaque, {0.9, -1})), std::nullopt) << "the bare wall below it";
    EXPECT_EQ(scene.tap(onFace(ID::neon)), ID::neon);
    // While one item has the focus, a tap on another only goes back; it takes a further tap to
    // focus the sign.
    EXPECT_EQ(scene.tap(onFace(ID::sign)), std::nullopt) << "another item";
    scene.tap(onFace(ID::sign));
    EXPECT_EQ(scene.tap(onFace(ID::sign)), std::nullopt) << "the same item";

    scene.tap(onFace(ID::mail));
    EXPECT_EQ(scene.tap(onFace(ID::mail)), ID::mail);
    EXPECT_EQ(handler->calls, 1);
    handler.reset();
    EXPECT_EQ(scene.tap(onFace(ID::mail)), ID::mail);
    EXPECT_EQ(scene.tap({320, 5}), std::nullopt);
}

TEST_F(Room, advancingStepsThroughTheCatalogueAndShowsOneItemAtATime)
{
    scene.focus(ID::layers);
    EXPECT_FALSE(keysOf(piece(ID::layers).layer->sublayers().front(), "reveal").isEmpty()) << "its reflection";
    scene.announce("No mail.");
    EXPECT_EQ(scene.card().detail->string().text(), "No mail.");

    scene.advance();
    EXPECT_EQ(scene.focused(), ID::mail);
    EXPECT_EQ(scene.announcement(), std::nullopt);
    EXPECT_EQ(scene.card().source->string().text(), "from your mail");
    // The card keeps 36 points from the edge: its top is at 900 - 36 = 864 here, and its bottom at
    // 36 for the sign.
    EXPECT_EQ(scene.card().layer->frame().maxY(), 864) << "out of the way of a low item";
    EXPECT_TRUE(keysOf(piece(ID::layers).layer, "reveal").isEmpty());
    for (const Piece& each : scene.pieces())
        EXPECT_EQ(each.layer->opacity(), each.id == ID::mail ? 1 : 0.18);

    scene.advance();
    scene.advance();
    EXPECT_EQ(scene.focused(), ID::sign);
    EXPECT_EQ(scene.card().layer->frame().minY(), 36);
    scene.dismiss();
    room.wait(3);
    EXPECT_EQ(scene.card().layer->shownValue("opacity"), LayerValue(0));
    EXPECT_EQ(piece(ID::mail).layer->shownValue("opacity"), LayerValue(1));
}

TEST_F(Room, theCameraTurnsRoundWithoutAJumpAndTextIsDrawnForItsZoom)
{
    const auto zoom = [&] { return scene.world()->shownValue("transform").valueOr(CATransform3D()).m11; };
    scene.setContentsScale(2);
    scene.focus(ID::stickies);
    // The expected scale is the screen's 2, times the stage's fit of 640 / 1600 = 0.4, times the
    // camera's zoom of 3.4, which makes 2.72.
    forEachLayer(
        piece(ID::stickies).layer, [](CALayer& layer) { EXPECT_DOUBLE_EQ(layer.contentsScale(), 2 * 0.4 * 3.4); });
    room.wait(0.15);
    const double underWay = zoom();
    // The bounds leave out both ends, 1 and 3.4, so that the dismissal is sure to interrupt the
    // movement.
    EXPECT_TRUE(underWay > 1.2 && underWay < 3.2) << underWay;
    scene.dismiss();
    room.wait(0);
    EXPECT_NEAR(zoom(), underWay, 1e-6);
    room.wait(3);
    EXPECT_EQ(zoom(), 1);
}

TEST_F(Room, aFrameAfterOthersIsThatOfARoomThatNobodyWatched)
{
    QImage shown(640, 400, QImage::Format_RGB32), fresh = shown.copy();
    const auto visit = [](OffScreenRoom& room, const std::function<void()>& look) {
        for (int frame = 0; frame < 24; ++frame) {
            if (frame == 6)
                room.scene().focus(ID::oracle);
            room.wait(0.125);
            look();
        }
    };
    visit(room, [&] { room.paint(shown); });
    OffScreenRoom unwatched({640, 400}, 1);
    unwatched.wait(1);
    // Both rooms get the same focus and steps at the same times, but this one paints only its last
    // frame. Remains of earlier frames in the other picture would show as a difference.
    visit(unwatched, [] {});
    unwatched.paint(fresh);
    EXPECT_EQ(shown, fresh);
}

TEST_F(Room, theStageIsCentredOnWholePixels)
{
    const CALayerPtr stage = scene.world()->superlayer();
    EXPECT_EQ(stage->frame(), CGRect(0, 20, 640, 360));
    scene.layout({2001, 450});
    // Half of the spare 2001 - 800 is 600.5, which goes down to a whole 600.
    EXPECT_EQ(stage->frame(), CGRect(600, 0, 800, 450));

    scene.layout({1001, 703});
    scene.setContentsScale(1.25);
    for (const CALayerPtr& clipping : {scene.rootLayer(), stage}) {
        const CGRect frame = clipping->convertTo(clipping->bounds(), nullptr);
        // Pixel rows are counted from the top, so the heights are taken from 703 before the scale
        // turns points into pixels.
        for (const double edge : {frame.minX(), frame.maxX(), 703 - frame.maxY(), 703 - frame.minY()})
            EXPECT_NEAR(std::remainder(edge * 1.25, 1), 0, 1e-6) << edge;
    }
}

TEST(Camera, zoomsWithinLimitsAndNeverLooksBeyondTheWorld)
{
    // The middle of the region is brought to its target, then the world is held against the edges
    // of the view. In the first case a zoom of 3.4 gives 5440 by 3060, with 800 - 0.5 * 5440 =
    // -1920 and 590 - 0.5 * 3060 = -940. In the last, 800 - 0.99 * 5440 = -4585.6 would uncover
    // the right side, so x stops at 1600 - 5440 = -3840.
    const std::pair<WrenlowsRoomModel::Region, CGRect> cases[]{
        {{0.49, 0.49, 0.02, 0.02}, {-1920, -940, 5440, 3060}}, // small and high: at (800, 590)
        {{0.375, 0.2, 0.25, 0.3}, {-800, -320, 3200, 1800}}, // low: at (800, 310)
        {{0, 0, 1, 1}, {-120, 0, 1840, 1035}},
        {{0.98, 0.98, 0.02, 0.02}, {-3840, -2160, 5440, 3060}},
    };
    for (const auto& [region, expected] : cases) {
        const CGRect world = cameraTransform(region).apply(CGRect(0, 0, 1600, 900));
        EXPECT_LT(world.origin.distance(expected.origin), 1e-6) << region.x;
        EXPECT_NEAR(world.width(), expected.width(), 1e-6) << region.x;
    }
}
