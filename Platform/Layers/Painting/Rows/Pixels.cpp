/*
 * Draws, masks, tints and mixes rows of pixels. Each function hands the row to its namesake in
 * Wide when that is on, and otherwise goes pixel by pixel with the helpers of the header. Both
 * ways do the same arithmetic, so a change to one needs the same change in the other.
 */
#include "Layers/Painting/Rows/Pixels.h"

#include "Layers/Painting/Rows/Wide.h"

namespace Platform::Pixels {

namespace {

// Adds two channels at a time, each with 8 spare bits above it. A carry there becomes 255 and
// fills the channel: 200 + 100 = 300 ends as 255.
QRgb added(QRgb a, QRgb b)
{
    constexpr QRgb two = 0x00ff00ff;
    const auto addedTwo = [](QRgb x, QRgb y) {
        const QRgb sum = x + y;
        return (sum | (sum >> 8 & 0x00010001) * 255) & two;
    };
    return addedTwo(a & two, b & two) | addedTwo(a >> 8 & two, b >> 8 & two) << 8;
}

QRgb blended(QRgb top, QRgb below, Blend blend)
{
    return blend == Blend::add ? added(top, below) : over(top, below);
}

}

void fill(QRgb* row, int count, QRgb color, Blend blend)
{
    if (Wide::isOn)
        return Wide::fill(row, count, color, blend);
    // An opaque colour leaves nothing of what is below, so the row need not be read.
    if (blend == Blend::over && qAlpha(color) == 255)
        std::fill_n(row, count, color);
    else
        std::transform(row, row + count, row, [=](QRgb below) { return blended(color, below, blend); });
}

void cover(QRgb* row, std::span<float> steps, QRgb color, Blend blend)
{
    if (Wide::isOn)
        return Wide::cover(row, steps, color, blend);
    constexpr long one = 1 << stepBits;
    long sum = 0;
    for (float& step : steps) {
        // Steps of 0.5, 0.5 and -1 give sums of 32768, 65536 and 0, thus parts of 128, 255 and 0.
        sum += std::lrint(std::exchange(step, 0) * one);
        *row = blended(scaled(color, (std::min(std::abs(sum), one) * 255 + one / 2) >> stepBits), *row, blend);
        ++row;
    }
}

void draw(QRgb* row, std::span<const QRgb> top, unsigned part, Blend blend)
{
    if (Wide::isOn)
        return Wide::draw(row, top, part, blend);
    std::transform(top.begin(), top.end(), row, row,
        [=](QRgb pixel, QRgb below) { return blended(part == 255 ? pixel : scaled(pixel, part), below, blend); });
}

void mask(QRgb* row, std::span<const QRgb> mask)
{
    if (Wide::isOn)
        return Wide::mask(row, mask);
    std::transform(
        mask.begin(), mask.end(), row, row, [](QRgb cover, QRgb pixel) { return scaled(pixel, qAlpha(cover)); });
}

void tint(std::span<QRgb> row, QRgb color)
{
    if (Wide::isOn)
        return Wide::tint(row, color);
    for (QRgb& pixel : row) {
        // Alpha is multiplied as well, which keeps the result premultiplied.
        pixel = qRgba(product(qRed(pixel), qRed(color)), product(qGreen(pixel), qGreen(color)),
            product(qBlue(pixel), qBlue(color)), product(qAlpha(pixel), qAlpha(color)));
    }
}

void mix(std::span<QRgb> row, const QRgb* others, unsigned part)
{
    if (Wide::isOn)
        return Wide::mix(row, others, part);
    for (QRgb& pixel : row)
        pixel = mixed(pixel, *others++, part);
}

}
