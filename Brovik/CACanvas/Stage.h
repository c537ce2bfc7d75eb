#pragma once

#include "CACanvas/Viewport.h"
#include "Graphics/CGColor.h"

#include <optional>

namespace CAControls::Canvas {

/// Dark squares on the stage's background.
struct Checker {
    CGColor dark{};
    double tile = 0; ///< the side of a square
    CGPoint origin{}; ///< the corner of a dark one at its smallest x and y

    /// Of both colours. A board that would need more is not drawn.
    static constexpr double maximumCells = 8'000'001;

    bool operator==(const Checker&) const = default;
    /// A board that covers a view of that size and begins with a dark square; none when there is nothing to draw.
    std::optional<CGRect> board(CGSize viewSize) const;
};

/// A page's pattern: cells of two sides by two, with a square at their corner and one across from it.
struct Squares {
    CGColor colour{};
    double side = 0;

    bool operator==(const Squares&) const = default;
};

/// Whole cells of a page's pattern, in the page's coordinates.
struct Lattice {
    CGPoint origin{};
    std::int64_t columns = 0;
    std::int64_t rows = 0;

    bool operator==(const Lattice&) const = default;
};

/// A sheet with rounded corners, turned about its origin.
struct Page {
    CGColor colour{};
    CGPoint origin{};
    CGSize size{};
    double cornerRadius = 0;
    std::optional<Squares> squares{};
    double cosine = 1;
    double sine = 0;

    static constexpr std::int64_t maximumLatticeCells = 250'000;

    bool operator==(const Page&) const = default;
    /// From the page's coordinates to view space.
    CGAffineTransform transform() const { return {cosine, sine, -sine, cosine, origin.x, origin.y}; }
    /// Whether it has an area and a true rotation, all in finite numbers. Another page is not drawn.
    bool isValid() const;
    /// The cells that show in a view of that size; none when there are none, or too many.
    std::optional<Lattice> lattice(CGSize viewSize) const;
};

/// What lies behind the items. It is all in view space: a host that wants the page to follow the viewport says so anew.
struct Stage {
    CGColor background{};
    std::optional<Checker> checker{};
    std::optional<Page> page{};

    bool operator==(const Stage&) const = default;
};

}
