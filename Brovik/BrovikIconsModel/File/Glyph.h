#pragma once

#include "Graphics/CGPath.h"

#include <QHashFunctions>
#include <QString>
#include <optional>

namespace BrovikKit::Icons::File {

/// The small mark on an icon, in the unit square with its origin at the top left and y down.
struct Glyph {
    struct Path {
        CGPath outline;
        bool isFilled = false; ///< an area; otherwise a line with round ends and corners

        /// An open line through all points.
        static Path polyline(const std::vector<CGPoint>& points) { return {CGPath::lines(points)}; }
        static Path rectangle(const CGRect& rect, bool isFilled = false) { return {CGPath::rect(rect), isFilled}; }

        bool operator==(const Path&) const = default;
    };

    std::vector<Path> paths; ///< painted in this order
    double lineWidth = 0; ///< in the unit of the square
    std::optional<QString> symbol{}; ///< the name of a symbol to show in place of the paths, always white

    bool operator==(const Glyph&) const = default;
};

/// Several paths one after another.
std::vector<Glyph::Path> operator+(std::vector<Glyph::Path> first, const std::vector<Glyph::Path>& then);

std::size_t qHash(const Glyph::Path& path, std::size_t seed = 0);
std::size_t qHash(const Glyph& glyph, std::size_t seed = 0);

}
