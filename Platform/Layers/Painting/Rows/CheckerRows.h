#pragma once

#include "Layers/Painting/DisplayList.h"

#include <array>

namespace Platform {

/// The colours of a checkerboard, row by row: each pixel has as much of the colour as the squares cover of it.
class CheckerRows {
public:
    CheckerRows(const CheckerPaint& paint, const Placement& placement);

    static constexpr int longest = 256;
    /// The colours of up to `longest` pixels from (x, y) on. They hold until the next call.
    std::span<const QRgb> row(int x, int y, int count);

private:
    QTransform m_toSquares;
    QRgb m_color;
    std::array<QRgb, longest> m_colors;
};

}
