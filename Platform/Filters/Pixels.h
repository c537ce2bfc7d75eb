#pragma once

#include "Core/Parallel.h"

#include <QImage>

/// Work on pixels, shared by the filters. Colours are premultiplied.
namespace Platform {

inline const QRgb* rowOf(const QImage& image, int y)
{
    return reinterpret_cast<const QRgb*>(image.constScanLine(y));
}

/// A picture like `source`, made on all cores: `fill(y, row)` gives each row its pixels.
template <typename Fill> QImage pictureByRows(const QImage& source, Fill fill)
{
    QImage image(source.size(), source.format());
    constexpr int pixelsAtOnce = 1 << 14;
    const int rows = std::max(1, pixelsAtOnce / std::max(1, image.width()));
    uchar* const bits = image.bits();
    const qsizetype line = image.bytesPerLine();
    inParallel((image.height() + rows - 1) / rows, [&](int part) {
        for (int y = part * rows; y < std::min(image.height(), (part + 1) * rows); ++y)
            fill(y, reinterpret_cast<QRgb*>(bits + y * line));
    });
    return image;
}

/// The same, pixel by pixel: `change(pixel, x, y)`.
template <typename Change> QImage pictureByPixels(const QImage& source, Change change)
{
    return pictureByRows(source, [&, width = source.width()](int y, QRgb* row) {
        const QRgb* from = rowOf(source, y);
        for (int x = 0; x < width; ++x)
            row[x] = change(from[x], x, y);
    });
}

/// `part` of the way from a to b, in 256ths.
inline QRgb mixed(QRgb a, QRgb b, unsigned part)
{
    const auto mix = [part](QRgb from, QRgb to) { return ((from * (256 - part) + to * part) >> 8) & 0xFF00FF; };
    return mix(a & 0xFF00FF, b & 0xFF00FF) | mix(a >> 8 & 0xFF00FF, b >> 8 & 0xFF00FF) << 8;
}

/// `part` of the way from dark to light as people see it, in 255ths.
inline int luminance(QRgb color)
{
    return (qRed(color) * 54 + qGreen(color) * 183 + qBlue(color) * 19 + 128) >> 8;
}

/// 0 up to `low`, 1 from `high` on, and a soft step between.
inline float softStep(float low, float high, float x)
{
    const float t = std::clamp((x - low) / (high - low), 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}

}
