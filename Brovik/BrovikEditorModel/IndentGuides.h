#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGGeometry.h"

#include <QString>
#include <array>
#include <optional>

class CGContext;

/// Thin lines at the columns where the levels of indentation begin.
namespace BrovikKit::Text::IndentGuides {

/// The columns before a line's first character; none for a blank line.
std::optional<qsizetype> indentWidth(QStringView line, qsizetype tabWidth);
qsizetype levels(qsizetype columns, qsizetype unit);
/// A blank line carries on the guides that both its neighbours have.
qsizetype blankLineLevel(std::optional<qsizetype> above, std::optional<qsizetype> below);
/// The smallest indentation by spaces among the first lines, within 2…8; 2 where there is none.
int detectUnit(QStringView text, qsizetype maxLines);

struct ColorPair {
    CGColor light;
    CGColor dark;
};
inline constexpr std::array<ColorPair, 6> palette{{
    {CGColor::rgb(0.6, 0.3, 0.75), CGColor::rgb(0.74, 0.5, 0.9)},
    {CGColor::rgb(0.8, 0.3, 0.3), CGColor::rgb(0.93, 0.47, 0.47)},
    {CGColor::rgb(0.62, 0.55, 0.1), CGColor::rgb(0.85, 0.78, 0.35)},
    {CGColor::rgb(0.2, 0.6, 0.35), CGColor::rgb(0.45, 0.8, 0.58)},
    {CGColor::rgb(0.2, 0.45, 0.8), CGColor::rgb(0.46, 0.67, 0.93)},
    {CGColor::rgb(0.8, 0.5, 0.15), CGColor::rgb(0.93, 0.67, 0.38)},
}};
/// Of the guide `index`, counted from 0. The colours repeat.
CGColor color(qsizetype index, bool dark, std::optional<double> alpha = {});

/// One pixel wide, on the pixel at or left of `x`.
CGRect guideRect(double x, double top, double bottom, double scale);

struct Geometry {
    qsizetype unit = 0; ///< columns to a level
    double origin = 0; ///< the x of column 0
    double characterWidth = 0;
    double scale = 1; ///< pixels to a point
    bool dark = false;
};
/// The first of the guides stands at column 0.
void draw(qsizetype count, const Geometry& geometry, CGContext& context, double top, double bottom);

}
