#include "OrvaneLayers/History/Chart/TagPlaces.h"

#include <algorithm>

namespace Orvane {

std::vector<TagPlace> placeTags(
    const std::vector<double>& pins, const std::vector<double>& widths, double width, double overlap, double gap)
{
    const auto furthestRight
        = [&](std::size_t i) { return std::max(0.0, std::min(pins[i] - overlap, width - widths[i])); };
    std::vector<TagPlace> places;
    std::vector<double> ends; // of each lane, with all its tags as far to the left as they can be
    for (std::size_t i = 0; i < pins.size(); ++i) {
        const double right = furthestRight(i);
        const double left = std::clamp(pins[i] + overlap - widths[i], 0.0, right);
        const auto lane = std::ranges::find_if(ends, [&](double end) { return end + gap <= right; });
        places.push_back({left, int(lane - ends.begin())});
        if (lane == ends.end())
            ends.push_back(left + widths[i]);
        else
            *lane = std::max(left, *lane + gap) + widths[i];
    }
    // Now each goes back to its pin as far as the one behind it allows.
    std::vector<double> limits(ends.size(), width);
    for (std::size_t i = pins.size(); i-- > 0;) {
        double& limit = limits[places[i].lane];
        places[i].left = std::max(0.0, std::min(furthestRight(i), limit - widths[i]));
        limit = places[i].left - gap;
    }
    return places;
}

}
