#include "Layers/Painting/PictureReader.h"

#include "Layers/Painting/Vectors.h"

#include <algorithm>
#include <array>

namespace Platform {

namespace {

/// A pixel and its right neighbour.
using Bytes = std::uint8_t __attribute__((vector_size(8)));
using Words = std::uint16_t __attribute__((vector_size(16)));

/// How much the two count, in each channel, for each part of 256 of the way between them.
constexpr auto shares = [] {
    std::array<std::array<std::uint16_t, 8>, 257> all{};
    for (int part = 0; part <= 256; ++part) {
        for (int channel = 0; channel < 8; ++channel)
            all[part][channel] = channel < 4 ? 256 - part : part;
    }
    return all;
}();

/// The pixel at or before a place, and how far it is from there to the next, in parts of 256.
struct Spot {
    int pixel;
    int part;

    Spot(PictureReader::Part place, int last)
        : pixel(std::clamp(int(place >> 32), 0, last - 1))
        , part(std::clamp(int((place >> 24) - (PictureReader::Part(pixel) << 8)), 0, 256))
    {
    }
};

template <class Vector> Vector load(const void* from)
{
    Vector vector;
    std::memcpy(&vector, from, sizeof vector);
    return vector;
}

}

PictureReader::PictureReader(const QImage& pixels)
    // There is always a next pixel to mix with.
    : m_small(pixels.width() < 2 || pixels.height() < 2
            ? pixels.scaled(std::max(2, pixels.width()), std::max(2, pixels.height()))
            : QImage())
{
    const QImage& source = m_small.isNull() ? pixels : m_small;
    m_pixels = reinterpret_cast<const QRgb*>(source.constBits());
    m_stride = source.bytesPerLine() / std::ptrdiff_t(sizeof(QRgb));
    m_right = source.width() - 1;
    m_bottom = source.height() - 1;
}

WITH_AVX2 void PictureReader::read(Part x, Part y, Part stepX, Part stepY, QRgb* colors, int count) const
{
    Spot row(y, m_bottom);
    const QRgb* line = m_pixels + row.pixel * m_stride;
    for (QRgb* const end = colors + count; colors != end; ++colors) {
        if (stepY != 0) {
            row = Spot(y, m_bottom);
            line = m_pixels + row.pixel * m_stride;
            y += stepY;
        }
        const Spot column(x, m_right);
        x += stepX;
        const Words upper = __builtin_convertvector(load<Bytes>(line + column.pixel), Words);
        const Words lower = __builtin_convertvector(load<Bytes>(line + m_stride + column.pixel), Words);
        const Words both = (upper * std::uint16_t(256 - row.part) + lower * std::uint16_t(row.part)) >> 8;
        const Words shared = both * load<Words>(&shares[column.part]);
        const Words sum = (shared + __builtin_shuffle(shared, Words{4, 5, 6, 7, 0, 1, 2, 3})) >> 8;
        const Bytes bytes = __builtin_convertvector(sum, Bytes);
        std::memcpy(colors, &bytes, sizeof *colors);
    }
}

}
