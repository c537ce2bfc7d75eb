/*
 * Works out the colours of a gradient for a row of pixels. The transform gives a line through the
 * gradient, and the way along it picks an entry of the colour table, for one pixel or for many at
 * once.
 */
#include "Layers/Painting/Rows/GradientRows.h"

#include "Layers/Painting/Rows/Wide.h"

namespace Platform {

// Keeps a reference to `paint`, which must outlive the rows.
GradientRows::GradientRows(const GradientPaint& paint, const Placement& placement)
    : m_paint(paint)
    , m_toGradient(placement.toList() * paint.toGradient)
{
}

float GradientRows::Line::wayAt(float x) const
{
    float way = startX + stepX * x;
    if (isRadial) {
        const float down = startY + stepY * x;
        way = std::sqrt(way * way + down * down);
    }
    // In perspective w can reach zero or less; the least value keeps the division finite.
    return isAffine ? way : way / std::fmax(startW + stepW * x, horizon);
}

std::span<const QRgb> GradientRows::row(int x, int y, int count)
{
    const ColorTable& table = *m_paint.colors;
    const QTransform& t = m_toGradient;
    const double middle = y + 0.5;
    const Line line{float(t.m21() * middle + t.m31()), float(t.m11()), float(t.m22() * middle + t.m32()),
        float(t.m12()), float(t.m23() * middle + t.m33()), float(t.m13()), m_paint.isRadial, t.isAffine()};
    const std::span<QRgb> colors(m_colors.data(), std::size_t(count));
    const auto next = [&, last = float(table.size() - 1)] {
        // Rounds to the nearest entry: of 1024, a way of 0.25 takes number 256.
        const float place = line.wayAt(float(x++) + 0.5f) * last + 0.5f;
        return table[place > 0 ? int(std::min(place, last)) : 0]; // also for what is no number
    };
    if (count == 1 || (line.stepX == 0 && !line.isRadial && line.isAffine)) // an edge, or colours that run downward
        std::ranges::fill(colors, next());
    else if (Wide::isOn)
        Wide::readGradient(line, table, x, colors);
    else
        std::ranges::generate(colors, next);
    return colors;
}

}
