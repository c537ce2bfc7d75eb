/*
 * Blends, fades, masks and tints rows of premultiplied pixels. Most of the work goes eight pixels
 * at a time, with channels widened to 16 bits so that products fit, and what is left of a row
 * follows one by one.
 */
#include "Layers/Painting/Pixels.h"

#include "Layers/Painting/Vectors.h"

#include <algorithm>

namespace Platform {

namespace Pixels {

namespace {

// Several pixels at a time, which the compiler turns into the vector instructions of the processor.
constexpr int lanes = 8;
using Bytes = std::uint8_t __attribute__((vector_size(4 * lanes)));
using Words = std::uint16_t __attribute__((vector_size(8 * lanes)));
using Colors = QRgb __attribute__((vector_size(4 * lanes)));

inline Words load(const QRgb* pixels)
{
    Bytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, Words);
}

inline void store(QRgb* pixels, const Words& words)
{
    const Bytes bytes = __builtin_convertvector(words, Bytes);
    std::memcpy(pixels, &bytes, sizeof bytes);
}

// Divides by 255 with rounding, without a division: 255 × 128 + 128 is 32768, plus its own upper
// byte 32896, and shifted 128. The largest sum, 65407, still fits 16 bits.
inline Words scaled(const Words& words, const Words& parts)
{
    const Words products = words * parts + 128;
    return (products + (products >> 8)) >> 8;
}

// Repeats the fourth channel of each pixel, its alpha, over all four.
inline Words alphas(const Words& words)
{
    return __builtin_shuffle(words,
        Words{3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15, 19, 19, 19, 19, 23, 23, 23, 23, 27, 27, 27, 27,
            31, 31, 31, 31});
}

/// Whether nothing shows in these pixels, which is so for most of a text.
inline bool isClear(const QRgb* pixels)
{
    std::uint64_t pairs[lanes / 2];
    std::memcpy(pairs, pixels, sizeof pairs);
    std::uint64_t all = 0;
    for (const std::uint64_t pair : pairs)
        all |= pair;
    // Looks at all channels and not just alpha, as a pixel without alpha can still add light.
    return all == 0;
}

// Needed before `store`, which keeps only the low eight bits: 300 would turn into 44.
inline Words limited(const Words& words)
{
    return words > 255 ? Words{} + 255 : words;
}

// Adds two channels at once, with a free byte above each for the carry. 200 + 100 sets the carry,
// which times 255 fills the channel.
inline QRgb added(QRgb a, QRgb b)
{
    constexpr QRgb two = 0x00ff00ff;
    const auto addedTwo = [](QRgb x, QRgb y) {
        const QRgb sum = x + y;
        return (sum | (sum >> 8 & 0x00010001) * 255) & two;
    };
    return addedTwo(a & two, b & two) | addedTwo(a >> 8 & two, b >> 8 & two) << 8;
}

}

WITH_AVX2 void fill(QRgb* row, int count, QRgb color, Blend blend)
{
    const QRgb* const end = row + count;
    if (blend == Blend::add) {
        for (; row != end; ++row)
            *row = added(*row, color);
        return;
    }
    if (qAlpha(color) == 255) {
        std::fill(row, row + count, color);
        return;
    }
    const std::uint16_t rest = 255 - qAlpha(color);
    const Colors colors = Colors{} + color;
    for (; end - row >= lanes; row += lanes) {
        const Bytes below = __builtin_convertvector(scaled(load(row), Words{} + rest), Bytes);
        // Cannot overflow while no channel of the colour exceeds its alpha: what is below has been
        // scaled to at most the rest.
        const Bytes sum = below + reinterpret_cast<const Bytes&>(colors);
        std::memcpy(row, &sum, sizeof sum);
    }
    for (; row != end; ++row)
        *row = over(color, *row);
}

// `row` needs room for as many pixels as `top` has. A `part` of 255 leaves them as they are, so
// scaling is skipped.
WITH_AVX2 void draw(QRgb* row, std::span<const QRgb> top, unsigned part, Blend blend)
{
    const QRgb* source = top.data();
    const QRgb* const end = source + top.size();
    const Words parts = Words{} + std::uint16_t(part);
    for (; end - source >= lanes; source += lanes, row += lanes) {
        if (isClear(source))
            continue;
        Words words = load(source);
        if (part != 255)
            words = scaled(words, parts);
        if (blend == Blend::add)
            store(row, limited(words + load(row)));
        else
            store(row, words + scaled(load(row), 255 - alphas(words)));
    }
    for (; source != end; ++source, ++row) {
        const QRgb pixel = part == 255 ? *source : Pixels::scaled(*source, part);
        *row = blend == Blend::add ? added(pixel, *row) : over(pixel, *row);
    }
}

// Only the alpha of the mask counts, not its colours.
WITH_AVX2 void mask(QRgb* row, std::span<const QRgb> mask)
{
    for (const QRgb pixel : mask) {
        *row = Pixels::scaled(*row, qAlpha(pixel));
        ++row;
    }
}

// Multiplies alpha as well, so premultiplied pixels stay premultiplied under a premultiplied
// colour.
WITH_AVX2 void tint(std::span<QRgb> row, QRgb color)
{
    const Colors repeated = Colors{} + color;
    const Words factors = __builtin_convertvector(reinterpret_cast<const Bytes&>(repeated), Words);
    QRgb* pixel = row.data();
    QRgb* const end = pixel + row.size();
    for (; end - pixel >= lanes; pixel += lanes)
        store(pixel, scaled(load(pixel), factors));
    for (; pixel != end; ++pixel) {
        *pixel = qRgba(product(qRed(*pixel), qRed(color)), product(qGreen(*pixel), qGreen(color)),
            product(qBlue(*pixel), qBlue(color)), product(qAlpha(*pixel), qAlpha(color)));
    }
}

}

}
