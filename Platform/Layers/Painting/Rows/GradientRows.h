#pragma once

#include "Layers/Painting/DisplayList.h"

#include <array>

namespace Platform {

/// The colours of a gradient, row by row.
class GradientRows {
public:
    GradientRows(const GradientPaint& paint, const Placement& placement);

    static constexpr int longest = 256;
    /// The colours of up to `longest` pixels from (x, y) on. They hold until the next call.
    std::span<const QRgb> row(int x, int y, int count);

    /// Where the pixels of one row lie in the gradient: at start + step × x.
    struct Line {
        static constexpr float horizon = 1e-6f; ///< the least w
        float startX, stepX, startY, stepY, startW, stepW;
        bool isRadial;
        bool isAffine;

        float wayAt(float x) const;
    };

private:
    const GradientPaint& m_paint;
    QTransform m_toGradient;
    std::array<QRgb, longest> m_colors;
};

}
