#pragma once

#include "Graphics/CGContext.h"

namespace BrovikKit::Icons {

/// A drawing of one colour that is sharp at every size.
struct Vector {
    struct Shape {
        bool isFilled = false; ///< else its outline is drawn
        CGPath path; ///< in units of the grid

        bool operator==(const Shape&) const = default;
    };

    double grid = 24; ///< the side of the square that the shapes are drawn in
    double width = 1.5; ///< of lines, in units of the grid
    std::vector<Shape> shapes; ///< later ones lie above earlier ones

    bool operator==(const Vector&) const = default;

    /// Fills the largest square in the middle of `rect`. The drawing's y runs the way the context's does.
    void draw(CGContext& context, const CGRect& rect, const CGColor& color) const;
};

}
