#pragma once

#include "BrovikMinimapModel/Plan.h"
#include "Graphics/CGImage.h"

/// The pixels of planned rows. A `scale` is the number of pixels to a unit of `BrovikMinimapGeometry`. Usable from any
/// thread.
struct BrovikMinimapRaster {
    using Block = BrovikKit::Minimap::Block;
    using Colour = BrovikKit::Minimap::Colour;

    /// Blocks that have none of the `colours` get `ink`.
    BrovikMinimapRaster(std::span<const std::vector<Block>> rows, std::span<const Colour> colours, int width,
        const Colour& ink, double scale);

    /// How many pixels of a row's height are painted; the rest parts it from the next.
    static int inkHeight(double scale);
    /// The pixel columns of each block. They never overlap, and are empty only beyond the right edge.
    static std::vector<BrovikKit::Minimap::Range> spans(std::span<const Block> blocks, int width, double scale);

    /// None when there are no pixels.
    CGImage makeImage() const;

    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels; ///< red, green, blue and alpha, premultiplied, from the top left corner on

    bool operator==(const BrovikMinimapRaster&) const = default;
};
