#include "Layers/Painting/Rows/PictureReader.h"

#include "Layers/Painting/Rows/Wide.h"

namespace Platform {

namespace {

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

/// Whether all places of a row can be counted in 32 bits.
bool isNear(PictureReader::Course course, std::ptrdiff_t count)
{
    constexpr PictureReader::Part reach = PictureReader::Part(1) << 52;
    return std::abs(course.start) < reach && std::abs(course.step) < reach / (count + Wide::lanes);
}

}

PictureReader::PictureReader(const QImage& pixels)
    // There is always a next pixel to mix with.
    : m_small(pixels.width() < 2 || pixels.height() < 2
            ? pixels.scaled(std::max(2, pixels.width()), std::max(2, pixels.height()))
            : QImage())
{
    const QImage& source = m_small.isNull() ? pixels : m_small;
    m_source = {reinterpret_cast<const QRgb*>(source.constBits()), source.bytesPerLine() / std::ptrdiff_t(sizeof(QRgb)),
        source.width() - 1, source.height() - 1};
}

void PictureReader::read(Course x, Course y, std::span<QRgb> colors) const
{
    if (Wide::isOn && colors.size() > 2 && isNear(x, std::ssize(colors)) && isNear(y, std::ssize(colors)))
        return Wide::readPicture(m_source, x, y, colors);
    for (std::ptrdiff_t i = 0; i < std::ssize(colors); ++i) {
        const Spot column(x.at(i), m_source.right), row(y.at(i), m_source.bottom);
        const QRgb *const upper = m_source.pixels + row.pixel * m_source.stride + column.pixel,
                          *const lower = upper + m_source.stride;
        colors[i] = Pixels::mixed(
            Pixels::mixed(upper[0], lower[0], row.part), Pixels::mixed(upper[1], lower[1], row.part), column.part);
    }
}

}
