/*
 * Checks how a Slot stands on a wall of the room and how quadTransform() maps a rectangle onto
 * four corners. A slot's container gives an outer layer, which holds the shadow path, and a face
 * layer with its width and height.
 */
#include "VireruzuDaduRuvodu/Slot.h"

#include <gtest/gtest.h>

using namespace VireruzuDaduRuvodu;
using Surface = Item::Surface;

TEST(Slot, anOutlineCastsItsShadowWhereTheFaceIsDrawn)
{
    const Slot slot{{.surface = Item::Surface::right, .region = {0.85, 0.3, 0.14, 0.12}}};
    const CGPath shadow = slot.container(CGPath::rect).outer->get(CALayer::shadowPathKey).value();
    const CGRect box = shadow.boundingBox(), drawn = CGPath::lines(slot.geometry().value()).boundingBox();
    EXPECT_NEAR(box.minY(), drawn.minY(), 1e-6);
    EXPECT_NEAR(box.maxY(), drawn.maxY(), 1e-6);
    EXPECT_FALSE(shadow.contains({5, 5})) << "the far corner is higher up";
}

TEST(Slot, laysTheFaceOntoItsWall)
{
    // The corners run clockwise from the upper left. The room measures 1600 by 900 here: on the
    // back wall the region at 0.4, 0.5 starts at 640, 450.
    const std::tuple<Surface, WrenlowsRoomModel::Region, Quad> cases[]{
        {Surface::left, {0.02, 0.42, 0.12, 0.38}, {{{32, 378}, {224, 423.405}, {224, 691.459}, {32, 720}}}},
        {Surface::right, {0.85, 0.46, 0.14, 0.38}, {{{1360, 457.115}, {1584, 414}, {1584, 756}, {1360, 714.372}}}},
        {Surface::back, {0.4, 0.5, 0.1, 0.1}, {{{640, 450}, {800, 450}, {800, 540}, {640, 540}}}},
    };
    for (const auto& [surface, region, expected] : cases) {
        const auto [outer, face, width, height] = Slot{{.surface = surface, .region = region}}.container();
        const Quad corners{{{0, 0}, {width, 0}, {width, height}, {0, height}}};
        for (int i = 0; i < 4; ++i)
            EXPECT_LT(face->convertTo(corners[i], nullptr).distance(expected[i]), 0.001) << int(surface) << ' ' << i;
    }
}

TEST(QuadTransform, hasNoPerspectiveForAParallelogram)
{
    EXPECT_TRUE(quadTransform({{{0, 0}, {200, 0}, {200, 300}, {0, 300}}}, {200, 300}).isIdentity());
    // The third corner completes a parallelogram: 25 + 15 - 5 = 35 across and 10 + 45 - 5 = 50
    // down, so an affine map reaches it.
    const CATransform3D leaning = quadTransform({{{5, 5}, {25, 10}, {35, 50}, {15, 45}}}, {10, 10});
    EXPECT_TRUE(leaning.isAffine());
    EXPECT_EQ(leaning.apply({10, 10}), (CGPoint{35, 50}));
}
