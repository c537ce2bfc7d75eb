#pragma once

#include <vector>

namespace Orvane {

/// Where a tag hangs below its pin.
struct TagPlace {
    double left;
    int lane; ///< from 0, the highest
    bool operator==(const TagPlace&) const = default;
};

/// Hangs tags of the given widths below their pins, which are given from left to right on an axis from 0 to `width`.
/// A tag begins at its pin where it can. Where it would leave the axis or touch the next one of its lane it moves to
/// the left, as far as it still covers `overlap` on either side of its pin; where that is not enough it goes one lane
/// down.
std::vector<TagPlace> placeTags(const std::vector<double>& pins, const std::vector<double>& widths, double width,
    double overlap = 6, double gap = 5);

}
