/*
 * Turns a gradient into rows of colours by carrying the centre of each pixel into the gradient's
 * space and looking up the colour table there.
 */
#include "Layers/Painting/GradientRows.h"

namespace Platform {

// Transforms apply from left to right: canvas pixels go to the list's pixels first, then to the
// gradient's space.
GradientRows::GradientRows(const GradientPaint& paint, const Placement& placement)
    : m_paint(paint)
    , m_toGradient(placement.toList() * paint.toGradient)
{
}

std::span<const QRgb> GradientRows::row(int x, int y, int count)
{
    const ColorTable& colors = *m_paint.colors;
    const QTransform& t = m_toGradient;
    const float last = colors.size() - 1, middle = y + 0.5f;
    const float startX = t.m21() * middle + t.m31(), startY = t.m22() * middle + t.m32(), stepX = t.m11(),
                stepY = t.m12();
    const float startW = t.m23() * middle + t.m33(), stepW = t.m13();
    const bool isAffine = t.isAffine();
    for (int i = 0; i < count; ++i) {
        const float place = float(x + i) + 0.5f;
        float way = startX + stepX * place;
        if (m_paint.isRadial) {
            const float down = startY + stepY * place;
            way = std::sqrt(way * way + down * down);
        }
        if (!isAffine)
            way /= std::max(startW + stepW * place, 1e-6f); // 0 on the horizon
        // Clamped before the cast, so that places beyond the ends take the outer colours. With 256
        // colours, a way of 0.5 gives 127.5 + 0.5, thus index 128.
        m_colors[i] = colors[int(std::clamp(way * last + 0.5f, 0.0f, last))];
    }
    // Points into `m_colors`, so the next call overwrites it.
    return {m_colors.data(), std::size_t(count)};
}

}
