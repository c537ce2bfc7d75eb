/*
 * Checks the room's drawing helpers by their results: where a sheen's band is shown, whether crack
 * paths repeat for a seed, where flourishes sit, and which pixels of a QR picture are dark. The
 * sheen depends on time, so its test installs a clock before it makes the layers.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"

#include "Core/MediaClock.h"
#include "Graphics/QRCode.h"
#include "Layers/LayerTree.h"
#include "VireruzuDaduRuvodu/Piece.h"

#include <gtest/gtest.h>

using namespace VireruzuDaduRuvodu;

TEST(RoomKit, aRevealCoversTheAmbientMotionUntilItIsStopped)
{
    const auto clock = std::make_shared<HandClock>();
    const ClockScope scope(clock);
    const Piece piece{Item::ID::sign, plainLayer({})};
    const auto band = addTo(*addTo(*piece.layer, plainLayer({})), Kit::sheen({100, 50}, 7, 2));
    const LayerTree tree(piece.layer, {100, 50}, 1);
    const auto xAfter = [&](double seconds) {
        clock->advance(seconds);
        return band->shownValue("position.x").valueOr(0.0);
    };
    EXPECT_NEAR(xAfter(1), -30, 0.01);
    Kit::sweepOnce(*band, 100);
    EXPECT_NEAR(xAfter(0.4), 50, 0.01);
    piece.stopReveal();
    EXPECT_NEAR(xAfter(0), -30, 0.01);
    // The clock is at 1 + 0.4 + 0.6 + 7 + 0.77 = 9.77 seconds. Less the delay of 2 and one period
    // of 7, the band is 0.77 into its pass, as if the sweep had not happened.
    EXPECT_NEAR(xAfter(0.6 + 7 + 0.11 * 7), 50, 0.01) << "halfway through its second pass";
}

TEST(RoomKit, cracksFollowFromTheirSeed)
{
    const CGPath cracks = Kit::cracksPath(7, 5, {100, 100});
    EXPECT_EQ(cracks, Kit::cracksPath(7, 5, {100, 100}));
    EXPECT_NE(cracks, Kit::cracksPath(8, 5, {100, 100}));
    EXPECT_TRUE(Kit::cracksPath(7, 0, {100, 100}).isEmpty());
}

TEST(RoomKit, flourishesLieInsideTheirCorners)
{
    const auto plate = plainLayer({0, 0, 200, 100});
    Kit::addFlourishes(*plate, 20, CGColor::white(), 1);
    std::vector<CGRect> frames;
    for (const CALayerPtr& flourish : plate->sublayers())
        frames.push_back(flourish->frame());
    EXPECT_EQ(frames, (std::vector<CGRect>{{0, 0, 20, 20}, {180, 0, 20, 20}, {0, 80, 20, 20}, {180, 80, 20, 20}}));
}

TEST(RoomKit, aQRPictureShowsEveryModuleWithinAMargin)
{
    const QRModules code = qrModules("https://example.org", QRLevel::medium);
    const QImage picture = Kit::qrImage("https://example.org", 8).pixels();
    const int size = int(code.size());
    ASSERT_EQ(picture.size(), QSize(size + 8, size + 8) * 8);
    for (int y = -4; y < size + 4; ++y) {
        for (int x = -4; x < size + 4; ++x) {
            const bool isDark = QRect(0, 0, size, size).contains(x, y) && code[y][x];
            // With four modules of margin, this reads the top right pixel of a module: x = -4
            // gives column 7, y = -4 gives row 0.
            ASSERT_EQ(qGray(picture.pixel(8 * x + 39, 8 * y + 32)) < 128, isDark) << x << ", " << y;
        }
    }
    // A QR code holds at most 2953 bytes, so 5000 give no picture.
    EXPECT_FALSE(Kit::qrImage(QString(5000, 'x'), 8));
}
