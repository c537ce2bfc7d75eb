/*
 * Goes through the items by their start and puts each into the first lane that is free by then,
 * remembering only where the latest item of each lane ends.
 */
#include "OrvaneLayers/Slide/LanePacking.h"

#include "Core/Fatal.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace Orvane {

LanePacking::Lanes LanePacking::assignLanes(
    const std::vector<double>& starts, const std::vector<double>& lengths, int laneCount, double gap)
{
    Platform::require(laneCount >= 1 && starts.size() == lengths.size(), "lanes for items without a length or a lane");
    std::vector<std::size_t> order(starts.size());
    std::iota(order.begin(), order.end(), 0);
    // Stable, so items with the same start take their lanes in the order given.
    std::ranges::stable_sort(order, {}, [&](std::size_t item) { return starts[item]; });

    // Minus infinity leaves each lane free for its first item, even at a negative start.
    std::vector<double> ends(laneCount, -std::numeric_limits<double>::infinity());
    Lanes result{.lanes = std::vector<int>(starts.size())};
    for (const std::size_t item : order) {
        auto lane = std::ranges::find_if(ends, [&](double end) { return starts[item] >= end + gap; });
        if (lane == ends.end()) {
            // With a gap of 1 and lanes ending at 3 and 6, an item at 3 finds neither free and
            // goes into the first.
            ++result.crowded;
            lane = std::ranges::min_element(ends);
        }
        result.lanes[item] = int(lane - ends.begin());
        *lane = starts[item] + lengths[item];
    }
    return result;
}

}
