#pragma once

#include "Graphics/CGColor.h"

#include <vector>

/// Colours along a way from 0 to 1. Without locations they stand at even distances.
struct CGGradient {
    std::vector<CGColor> colors;
    std::vector<double> locations{};

    bool operator==(const CGGradient&) const = default;
    CGColor at(double location) const;
    /// The location of each colour, ascending.
    std::vector<double> resolvedLocations() const;
};
