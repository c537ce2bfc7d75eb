#pragma once

#include <vector>

namespace Orvane::LanePacking {

struct Lanes {
    std::vector<int> lanes; ///< of each item, in the order given
    int crowded = 0; ///< items that found no free lane
    bool operator==(const Lanes&) const = default;
};

/// Places items of the given starts and lengths into `laneCount` lanes, each at least `gap` behind the one before it in
/// its lane. An item without a free lane goes where the last one ends first.
Lanes assignLanes(const std::vector<double>& starts, const std::vector<double>& lengths, int laneCount, double gap);

}
