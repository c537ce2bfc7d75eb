#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGPath.h"

#include <QString>
#include <optional>
#include <vector>

/// Reads as much of SVG as the portraits need: groups, paths, hex colours, transforms and fill rules. The rest is
/// passed over without complaint.
namespace VireruzuDaduRuvodu::SVG {

struct Shape {
    CGPath path; ///< in the coordinates of the outermost `svg` element, all transforms applied
    std::optional<CGColor> fill; ///< none for all that is not a hex colour
    bool evenOdd = false;
};

struct Picture {
    CGRect viewBox;
    std::vector<Shape> shapes; ///< back to front

    /// None when `text` is not well-formed XML. A path with faulty data is left out.
    static std::optional<Picture> parse(const QString& text);
};

/// `path` cut at each of its moves.
std::vector<CGPath> subpaths(const CGPath& path);

}
