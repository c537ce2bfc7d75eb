#pragma once

#include <QImage>
#include <cmath>
#include <cstdint>

namespace Platform {

/// Reads a picture between its pixels, smoothly. Beyond its edges the outermost pixels go on.
class PictureReader {
public:
    /// A place or a step in parts of a pixel: 2^32 of them, so that no rounding shows however far a row goes on.
    using Part = std::int64_t;
    static constexpr double one = 4294967296.0;
    static Part part(double pixels)
    {
        constexpr double farthest = 1 << 24; // also for what is no number, on the horizon of a perspective
        return Part(std::fmin(std::fmax(pixels, -farthest), farthest) * one);
    }

    /// `pixels` has 32 bits a pixel and outlives the reader.
    explicit PictureReader(const QImage& pixels);

    int width() const { return m_right + 1; }
    int height() const { return m_bottom + 1; }

    /// The colours of `count` places, the first one at (x, y) from the middle of the top left pixel.
    void read(Part x, Part y, Part stepX, Part stepY, QRgb* colors, int count) const;

private:
    QImage m_small;
    const QRgb* m_pixels;
    std::ptrdiff_t m_stride;
    int m_right; ///< the last column and row
    int m_bottom;
};

}
