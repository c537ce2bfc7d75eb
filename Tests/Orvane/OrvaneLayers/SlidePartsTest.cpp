/*
 * Pins down three slide helpers that work on plain numbers: the packing of items into lanes, the
 * nodes and edges of a graph, and the direction of a drag.
 */
#include "OrvaneLayers/Kit/Pictures.h"
#include "OrvaneLayers/Slide/LanePacking.h"
#include "OrvaneLayers/Slide/Overture.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(LanePacking, givesEachItemTheFirstLaneWithRoom)
{
    using Lanes = LanePacking::Lanes;
    EXPECT_EQ(LanePacking::assignLanes({}, {}, 2, 1), Lanes());
    // The third item starts at 2, just as lane 1 ends, but a gap of 0.5 is due; no lane has room,
    // so it shares lane 1 and the closing 1 records that.
    EXPECT_EQ(LanePacking::assignLanes({0, 1, 2}, {5, 1, 1}, 2, 0.5), (Lanes{{0, 1, 1}, 1}));
    EXPECT_EQ(LanePacking::assignLanes({3, 0, 0}, {1, 1, 2}, 2, 0.5), (Lanes{{0, 0, 1}, 0}));
}

TEST(DotsToGraph, drawsTheSameGraphEveryTime)
{
    const DotsToGraphLayout layout({1280, 720});
    EXPECT_EQ(layout, DotsToGraphLayout({1280, 720}));
    ASSERT_EQ(layout.nodes.size(), 72u);
    const CGRect region{486.4, 72, 716.8, 273.6};
    for (const CGPoint node : layout.nodes)
        EXPECT_TRUE(region.contains(node));
    EXPECT_TRUE(std::ranges::is_sorted(layout.edges));
    // Compares neighbours only, so it finds every duplicate just because the edges are sorted.
    EXPECT_TRUE(std::ranges::adjacent_find(layout.edges) == layout.edges.end());
    EXPECT_TRUE(std::ranges::all_of(layout.edges, [](const auto& edge) { return edge.first < edge.second; }));
    EXPECT_EQ(DotsToGraphLayout({12, 8}).nodes.size(), 72u);
}

TEST(Swipe, needsADragThatGoesClearlySideways)
{
    EXPECT_EQ(Swipe::direction({100, 0}, {0, 40}, 50), Swipe::Direction::forward);
    EXPECT_EQ(Swipe::direction({0, 0}, {100, 40}, 50), Swipe::Direction::backward);
    // Over 100 sideways, a drift of 40 still passes and one of 60 does not.
    EXPECT_EQ(Swipe::direction({100, 0}, {0, 60}, 50), std::nullopt);
    EXPECT_EQ(Swipe::direction({40, 0}, {0, 0}, 50), std::nullopt);
}
