#pragma once

#include "Graphics/CGPath.h"

namespace BrovikKit::Studio {

/// The "i" in a ring, in a square of this side with y down. Ring and stem are lines, the dot is filled.
struct InfoMark {
    CGPath ring, stem, dot;

    explicit InfoMark(double side)
    {
        const double unit = side / 16;
        const auto ellipse = [=](double corner, double top, double size) {
            return CGPath::ellipse({corner * unit, top * unit, size * unit, size * unit});
        };
        ring = ellipse(1.75, 1.75, 12.5);
        stem = CGPath::line({8 * unit, 7.25 * unit}, {8 * unit, 11.25 * unit});
        dot = ellipse(7.1, 4, 1.8);
    }
};

}
