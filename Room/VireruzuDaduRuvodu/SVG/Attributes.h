#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGPath.h"

#include <optional>
#include <string_view>
#include <vector>

/// The small languages of SVG's attributes.
namespace VireruzuDaduRuvodu::SVG {

/// The numbers at the beginning of `text`: "10,20 px 30" gives 10 and 20.
std::vector<double> numbers(std::string_view text);
/// A list like "translate(10) scale(2)", of which the last acts first. What is not understood does nothing.
CGAffineTransform transform(std::string_view text);
/// "#abc" or "#aabbcc".
std::optional<CGColor> color(std::string_view text);
/// Path data. None when they break the grammar anywhere, or hold an arc that cannot be computed.
std::optional<CGPath> path(std::string_view text);

}
