#pragma once

#include "Layers/Painting/DisplayList.h"
#include "Layers/Painting/Rows/PictureReader.h"

#include <array>

namespace Platform {

/// The colours of a picture as it lies on a canvas, row by row.
class PictureRows {
public:
    PictureRows(const PicturePaint& paint, const Placement& placement);

    static constexpr int longest = 256;
    /// The colours of up to `longest` pixels from (x, y) on. They hold until the next call.
    std::span<const QRgb> row(int x, int y, int count);

private:
    using Colors = std::array<QRgb, longest>;
    void readSmooth(const QImage& pixels, const PictureReader& reader, int x, int y, std::span<QRgb> colors) const;
    void readSharp(int x, int y, std::span<QRgb> colors) const;

    const PicturePaint& m_paint;
    const QImage& m_pixels;
    QTransform m_toPicture;
    std::optional<QPoint> m_offset; ///< when pixels fall on pixels
    PictureReader m_reader;
    std::optional<PictureReader> m_smaller;
    QRgb m_tint;
    Colors m_colors;
    Colors m_others;
};

}
