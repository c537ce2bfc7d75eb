/*
 * Paints rows of strokes into a buffer of premultiplied bytes, from which an image can be made
 * later. The constructor asks spans() for the pixel columns of a row's blocks, fills one line of
 * pixels and copies it downwards as far as inkHeight() allows. What it leaves alone stays zero,
 * hence transparent. makeImage() only reorders the bytes for Qt.
 */
#include "BrovikMinimapModel/Raster.h"

#include "BrovikMinimapModel/Geometry.h"

#include <QtEndian>

using namespace BrovikKit::Minimap;

namespace {

constexpr double cellWidth = 0.75;
constexpr double leftMargin = 4;
constexpr std::size_t pixelSize = 4;

int rowPixels(double scale)
{
    // One rounded height serves every row, so a row's top is a plain multiple of it. It is never
    // 0, or rows would vanish at a tiny scale.
    return std::max(int(std::lround(BrovikMinimapGeometry::rowHeight * scale)), 1);
}

std::array<std::uint8_t, pixelSize> pixelOf(const Colour& colour, Weight weight)
{
    const double alpha = qBound(0.0, colour.alpha * opacity(weight), 1.0);
    const auto byte = [alpha](double part) { return std::uint8_t(qRound(qBound(0.0, part, 1.0) * alpha * 255)); };
    // The part 1 yields alpha itself: opaque red of light weight has alpha 0.55 and becomes 140,
    // 0, 0, 140.
    return {byte(colour.red), byte(colour.green), byte(colour.blue), byte(1)};
}

}

BrovikMinimapRaster::BrovikMinimapRaster(std::span<const std::vector<Block>> rows, std::span<const Colour> colours,
    int wantedWidth, const Colour& ink, double scale)
    : width(std::max(wantedWidth, 0))
    , height(int(rows.size()) * rowPixels(scale))
    , pixels(pixelSize * width * height)
{
    const std::size_t stride = pixelSize * width;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        std::uint8_t* const top = pixels.data() + row * rowPixels(scale) * stride;
        const std::vector<Range> columns = spans(rows[row], width, scale);
        for (std::size_t i = 0; i < columns.size(); ++i) {
            const Block& block = rows[row][i];
            const int colour = block.colour.value_or(-1);
            const auto pixel
                = pixelOf(colour >= 0 && colour < std::ssize(colours) ? colours[colour] : ink, block.weight);
            for (qsizetype x = columns[i].start; x < columns[i].end(); ++x)
                std::ranges::copy(pixel, top + pixelSize * x);
        }
        // The first line is painted already; the ink is never higher than the row, so no copy
        // reaches the next one.
        for (int y = 1; y < inkHeight(scale); ++y)
            std::copy_n(top, stride, top + y * stride);
    }
}

int BrovikMinimapRaster::inkHeight(double scale)
{
    return std::max(rowPixels(scale) * 3 / 4, 1);
}

std::vector<Range> BrovikMinimapRaster::spans(std::span<const Block> blocks, int width, double scale)
{
    const auto pixelAt = [scale](int column) { return qsizetype(qRound64((column * cellWidth + leftMargin) * scale)); };
    std::vector<Range> spans;
    spans.reserve(blocks.size());
    qsizetype end = 0;
    for (const Block& block : blocks) {
        // Blocks must come from left to right. At scale 1, single cells at columns 2 and 3 both
        // round to pixel 6; the first takes it and the second is pushed to 7.
        const qsizetype start = std::max(pixelAt(block.column), end);
        end = std::max(pixelAt(block.column + block.length), start + 1);
        spans.push_back(Range::between(start, end).clamped(width));
    }
    return spans;
}

CGImage BrovikMinimapRaster::makeImage() const
{
    if (pixels.empty())
        return {};
    QImage image(width, height, QImage::Format_ARGB32_Premultiplied);
    // Whole words, which the compiler takes several at a time: far quicker than Qt's conversion.
    const std::uint8_t* const from = pixels.data();
    auto* const to = reinterpret_cast<QRgb*>(image.bits());
    for (std::size_t i = 0, count = pixels.size() / pixelSize; i < count; ++i) {
        // Read this way, red is the lowest byte, while QRgb wants blue there: 0x80332211 becomes
        // 0x80112233.
        const auto abgr = qFromLittleEndian<quint32>(from + i * pixelSize);
        to[i] = (abgr & 0xFF00FF00) | (abgr & 0xFF) << 16 | (abgr >> 16 & 0xFF);
    }
    return CGImage(std::move(image));
}
