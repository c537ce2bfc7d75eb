/*
 * Reads rows of a picture through a transform from canvas to picture. The constructor settles once
 * whether pixels fall exactly on pixels; row then takes the picture's own pixels or has one of two
 * readers work them out. After that it mixes in the smaller picture, if there is one, and applies
 * the tint. Results mostly lie in buffers of the object, so one object cannot serve two threads at
 * once.
 */
#include "Layers/Painting/Rows/PictureRows.h"

namespace Platform {

namespace {

constexpr QRgb white = 0xffffffff;

/// By how many pixels a picture is moved, if it stays as it is.
std::optional<QPoint> wholeOffset(const QTransform& transform)
{
    // A shift of (12.00003, 5) counts as (12, 5), for the rest of 0.00003 is below 1e-4.
    const QPoint offset(qRound(transform.dx()), qRound(transform.dy()));
    const QPointF rest = QPointF(transform.dx(), transform.dy()) - offset;
    return keepsPixels(transform) && rest.manhattanLength() < 1e-4 ? std::optional(offset) : std::nullopt;
}

}

// Keeps references to paint and its picture, so both must outlive this object. m_toPicture has to
// be declared before m_offset, which is worked out from it.
PictureRows::PictureRows(const PicturePaint& paint, const Placement& placement)
    : m_paint(paint)
    , m_pixels(paint.picture.pixels())
    , m_toPicture(placement.toList() * paint.toPicture)
    , m_offset(paint.smaller ? std::nullopt : wholeOffset(m_toPicture))
    , m_reader(m_pixels)
    , m_tint(pixelOf(paint.tint))
{
    if (paint.smaller)
        m_smaller.emplace(paint.smaller.pixels());
}

std::span<const QRgb> PictureRows::row(int x, int y, int count)
{
    const std::span<QRgb> colors(m_colors.data(), std::size_t(count));
    // Without an offset, x is -1 and fails the test below. A row that lies only partly in the
    // picture goes to the readers too.
    const QPoint from = m_offset ? QPoint(x, y) + *m_offset : QPoint(-1, -1);
    if (from.x() >= 0 && from.x() + count <= m_pixels.width() && from.y() >= 0 && from.y() < m_pixels.height()) {
        const auto* line = reinterpret_cast<const QRgb*>(m_pixels.constScanLine(from.y())) + from.x();
        // Nothing is left to mix here, since m_offset is never set when there is a smaller
        // picture.
        if (m_tint == white)
            return {line, std::size_t(count)};
        std::copy_n(line, count, colors.begin());
    } else if (m_paint.isSmooth) {
        readSmooth(m_pixels, m_reader, x, y, colors);
    } else {
        readSharp(x, y, colors);
    }
    if (m_smaller) {
        const std::span<QRgb> others(m_others.data(), std::size_t(count));
        readSmooth(m_paint.smaller.pixels(), *m_smaller, x, y, others);
        Pixels::mix(colors, others.data(), std::lround(m_paint.share * 256));
    }
    if (m_tint != white)
        Pixels::tint(colors, m_tint);
    return colors;
}

void PictureRows::readSmooth(
    const QImage& pixels, const PictureReader& reader, int x, int y, std::span<QRgb> colors) const
{
    using Reader = PictureReader;
    // Told by address, so the picture itself must be passed, not a copy.
    const bool isSmaller = &pixels != &m_pixels;
    const double scaleX = isSmaller ? double(pixels.width()) / m_pixels.width() : 1;
    const double scaleY = isSmaller ? double(pixels.height()) / m_pixels.height() : 1;
    const auto placeAt = [&](int x) {
        const QTransform& t = m_toPicture;
        // From pixel centre to pixel centre: unscaled, x = 3 gives 3.5 and then 3, pixel 3
        // unmixed. In a picture half as wide it gives 3.5 * 0.5 - 0.5 = 1.25, a quarter of the way
        // from pixel 1 to 2.
        const double across = x + 0.5, down = y + 0.5, w = t.m13() * across + t.m23() * down + t.m33();
        return CGPoint{(t.m11() * across + t.m21() * down + t.m31()) * scaleX / w - 0.5,
            (t.m12() * across + t.m22() * down + t.m32()) * scaleY / w - 0.5};
    };
    // In perspective a row does not go on evenly, but a short piece of it nearly does.
    const int piece = m_toPicture.isAffine() ? int(colors.size()) : 16;
    for (int done = 0; done < std::ssize(colors); done += piece) {
        const int count = std::min(piece, int(colors.size()) - done);
        // Each piece starts from its exact place, so the error of the even steps does not add up
        // along the row.
        const CGPoint from = placeAt(x + done), way = (placeAt(x + done + count) - from) * (1.0 / count);
        reader.read({Reader::part(from.x), Reader::part(way.x)}, {Reader::part(from.y), Reader::part(way.y)},
            colors.subspan(done, count));
    }
}

void PictureRows::readSharp(int x, int y, std::span<QRgb> colors) const
{
    const QTransform& t = m_toPicture;
    const double lastColumn = m_pixels.width() - 1, lastLine = m_pixels.height() - 1;
    // Clamping comes before the conversion, as a double beyond the range of int must not be
    // converted. Places outside take the colour of the nearest edge.
    const auto columnAt = [=](double place) { return int(std::clamp(place, 0.0, lastColumn)); };
    const auto lineAt = [&](double place) {
        return reinterpret_cast<const QRgb*>(m_pixels.constScanLine(int(std::clamp(place, 0.0, lastLine))));
    };
    if (t.type() <= QTransform::TxScale) { // all from one line
        const QRgb* const line = lineAt(t.m22() * (y + 0.5) + t.dy());
        for (QRgb& color : colors)
            color = line[columnAt(t.m11() * (x++ + 0.5) + t.dx())];
        return;
    }
    for (QRgb& color : colors) {
        const QPointF place = t.map(QPointF(x++ + 0.5, y + 0.5));
        color = lineAt(place.y())[columnAt(place.x())];
    }
}

}
