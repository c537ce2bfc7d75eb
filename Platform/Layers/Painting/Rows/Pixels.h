#pragma once

#include <QRgb>
#include <cstring>
#include <span>

/// Arithmetic on rows of premultiplied ARGB32 pixels. All of it is exact, so that a picture does not depend on how it
/// was divided among threads.
namespace Platform::Pixels {

enum class Blend : std::uint8_t { over, add };

/// `pixel` at `part` / 255 of its strength, rounded.
inline QRgb scaled(QRgb pixel, unsigned part)
{
    constexpr QRgb two = 0x00ff00ff;
    const auto scaledTwo = [part](QRgb channels) {
        channels = channels * part + 0x00800080;
        return (channels + (channels >> 8 & two)) >> 8 & two;
    };
    return scaledTwo(pixel & two) | scaledTwo(pixel >> 8 & two) << 8;
}

inline QRgb over(QRgb top, QRgb below)
{
    return top + scaled(below, 255 - qAlpha(top));
}

/// `part` / 256 of the way from one pixel to another.
inline QRgb mixed(QRgb from, QRgb to, unsigned part)
{
    constexpr QRgb two = 0x00ff00ff;
    const unsigned rest = 256 - part;
    const QRgb even = ((from & two) * rest + (to & two) * part) >> 8;
    const QRgb odd = (from >> 8 & two) * rest + (to >> 8 & two) * part;
    return (even & two) | (odd & ~two);
}

/// The product of two parts of 255.
inline unsigned product(unsigned a, unsigned b)
{
    const unsigned both = a * b + 128;
    return (both + (both >> 8)) >> 8;
}

/// Draws one colour over `count` pixels.
void fill(QRgb* row, int count, QRgb color, Blend blend);
/// Draws one colour over each pixel as strongly as the sum of `steps` up to there says, whatever its sign: 1 is in
/// full. Leaves the steps 0.
void cover(QRgb* row, std::span<float> steps, QRgb color, Blend blend);
/// Steps are added up as whole numbers, so that the order does not matter: 1 is 2 to this power.
inline constexpr int stepBits = 16;
/// Draws `top` at `part` / 255 of its strength over as many pixels of `row`.
void draw(QRgb* row, std::span<const QRgb> top, unsigned part, Blend blend);
/// Multiplies each pixel with the alpha of its neighbour in `mask`.
void mask(QRgb* row, std::span<const QRgb> mask);
/// Multiplies with a colour, which is premultiplied as well.
void tint(std::span<QRgb> row, QRgb color);
/// Takes each pixel `part` / 256 of the way to its neighbour in `others`.
void mix(std::span<QRgb> row, const QRgb* others, unsigned part);

}
