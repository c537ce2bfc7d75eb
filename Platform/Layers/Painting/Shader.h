#pragma once

#include "Layers/Painting/DisplayList.h"

#include <array>

/// Gives the colours of a gradient or a picture, row by row.
class Shader {
public:
    Shader(const Paint& paint, const Placement& placement);

    static constexpr int longest = 256;
    /// The colours of up to `longest` pixels from (x, y) on. They hold until the next call.
    std::span<const QRgb> row(int x, int y, int count);

private:
    struct Spot {
        float x, y;
    };
    void findSpots(int x, int y, int count);
    void readGradient(int count);
    void readPicture(const QImage& pixels, QRgb* out, int count) const;

    const GradientPaint* m_gradient;
    const PicturePaint* m_picture;
    const QImage* m_pixels = nullptr;
    QTransform m_toSource; ///< from the canvas
    std::optional<QPoint> m_offset; ///< when pixels fall on pixels
    QRgb m_tint = 0xffffffff;
    std::array<Spot, longest> m_spots;
    std::array<QRgb, longest> m_colors;
    std::array<QRgb, longest> m_others;
};
