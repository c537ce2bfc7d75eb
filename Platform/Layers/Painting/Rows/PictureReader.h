#pragma once

#include <QImage>
#include <cmath>
#include <cstdint>
#include <span>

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
        const double near = pixels > -farthest ? std::min(pixels, farthest) : -farthest;
        return Part(near * one + std::copysign(0.5, near));
    }

    /// `pixels` has 32 bits a pixel and outlives the reader.
    explicit PictureReader(const QImage& pixels);

    int width() const { return m_source.right + 1; }
    int height() const { return m_source.bottom + 1; }

    /// Places along one axis, counted from the middle of the top left pixel.
    struct Course {
        Part start;
        Part step;

        Part at(std::ptrdiff_t index) const { return start + index * step; }
    };
    /// The colours at as many places as there is room for.
    void read(Course x, Course y, std::span<QRgb> colors) const;

    struct Source {
        const QRgb* pixels;
        std::ptrdiff_t stride;
        int right; ///< the last column and row
        int bottom;
    };

private:
    QImage m_small;
    Source m_source;
};

}
