/*
 * Recolours pictures pixel by pixel, without looking at neighbours. Several filters first turn
 * their curve into a table and then only look values up, by luminance, by channel or by distance.
 * `recolored` takes alpha out of the colour before the change and puts it back afterwards; the
 * vignette bypasses it because it needs the position of the pixel. The functions for single pixels
 * run on several threads at once, so they only read the tables they share.
 */
#include "Filters/FilterRecipe.h"
#include "Filters/Pixels.h"

#include <array>

/// The filters that change the colour of each pixel by itself.
namespace Platform {

/// `change` takes and gives a colour as if it were opaque.
template <typename Change> static QImage recolored(const QImage& image, Change change)
{
    return pictureByPixels(image, [&](QRgb color, int, int) {
        const int alpha = qAlpha(color);
        // Whatever alpha `change` returns is overwritten, here and below, so a change may leave
        // any value in the top byte.
        if (alpha == 255)
            return change(color) | 0xFF000000;
        // Premultiplied channels must not exceed alpha, so the change happens between
        // unpremultiplying and premultiplying. A pixel with alpha 0 has no colour to recover and
        // stays as it is.
        return alpha ? qPremultiply((change(qUnpremultiply(color)) & 0xFFFFFF) | alpha << 24) : color;
    });
}

/// A colour for each luminance.
using Tones = std::array<QRgb, 256>;

/// Tones that lead through the given colours, evenly from dark to light.
static Tones tonesThrough(std::initializer_list<CGColor> colors)
{
    Tones tones;
    for (int i = 0; i < 256; ++i) {
        // With five colours, i = 100 gives place 1.57: 57% of the way from the second colour to
        // the third.
        const double place = i / 255.0 * (colors.size() - 1);
        // The cap at the last pair keeps `from[1]` inside the list: i = 255 then mixes all the way
        // to the last colour. It takes at least two colours.
        const auto* from = colors.begin() + std::min(int(place), int(colors.size()) - 2);
        tones[i] = from[0].mixed(from[1], place - (from - colors.begin())).toQColor().rgb();
    }
    return tones;
}

QImage sepiaTone(const FilterInputs& inputs)
{
    static const Tones tones = tonesThrough({CGColor::hex(0x140A04), CGColor::hex(0x5A3A20), CGColor::hex(0xA67C52),
        CGColor::hex(0xDDBE92), CGColor::hex(0xFFF4DC)});
    // In 256ths for `mixed`: 1 gives 256, which yields the tone exactly, and 0 leaves the colour
    // alone.
    const auto part = unsigned(256 * inputs.part("inputIntensity", 1) + 0.5);
    return recolored(inputs.image, [part](QRgb color) { return mixed(color, tones[luminance(color)], part); });
}

QImage photoEffectNoir(const FilterInputs& inputs)
{
    static const Tones tones = [] {
        Tones all;
        for (int i = 0; i < 256; ++i) {
            // More contrast than plain grey: luminances up to 20 turn black, those from 235 on
            // turn white.
            const int gray = int(255 * softStep(0.08, 0.92, i / 255.0) + 0.5);
            all[i] = qRgb(gray, gray, gray);
        }
        return all;
    }();
    return recolored(inputs.image, [](QRgb color) { return tones[luminance(color)]; });
}

QImage thermal(const FilterInputs& inputs)
{
    static const Tones tones = tonesThrough({CGColor::hex(0x05051E), CGColor::hex(0x2A0A8C), CGColor::hex(0x9A1AA8),
        CGColor::hex(0xE8394A), CGColor::hex(0xFB8B1E), CGColor::hex(0xFFD83A), CGColor::hex(0xFFFDE6)});
    return recolored(inputs.image, [](QRgb color) { return tones[luminance(color)]; });
}

QImage colorInvert(const FilterInputs& inputs)
{
    // This flips alpha too, but `recolored` puts the old one back.
    return recolored(inputs.image, [](QRgb color) { return ~color; });
}

QImage colorPosterize(const FilterInputs& inputs)
{
    // The number of gaps between levels, from 1 to 255, so the division below never meets 0. Six
    // levels give 5 gaps of 51, and a channel of 100 goes to 102.
    const int steps = std::clamp(qRound(inputs.number("inputLevels", 6)), 2, 256) - 1;
    std::array<int, 256> level;
    for (int i = 0; i < 256; ++i)
        level[i] = qRound(qRound(i * steps / 255.0) * 255.0 / steps);
    return recolored(
        inputs.image, [&](QRgb color) { return qRgb(level[qRed(color)], level[qGreen(color)], level[qBlue(color)]); });
}

QImage hueAdjust(const FilterInputs& inputs)
{
    // Turns the colour about the line of greys, seen in a plane of equal luminance.
    const double angle = inputs.number("inputAngle", 0), c = std::cos(angle), s = std::sin(angle);
    // Each row adds up to 1 at any angle, which keeps greys grey. At angle 0 this is the identity.
    const double turn[3][3]{
        {0.213 + 0.787 * c - 0.213 * s, 0.715 - 0.715 * c - 0.715 * s, 0.072 - 0.072 * c + 0.928 * s},
        {0.213 - 0.213 * c + 0.143 * s, 0.715 + 0.285 * c + 0.140 * s, 0.072 - 0.072 * c - 0.283 * s},
        {0.213 - 0.213 * c - 0.787 * s, 0.715 - 0.715 * c + 0.715 * s, 0.072 + 0.928 * c + 0.072 * s},
    };
    int parts[3][3]; // in 4096ths
    for (int i = 0; i < 9; ++i)
        parts[i / 3][i % 3] = qRound(turn[i / 3][i % 3] * 4096);
    return recolored(inputs.image, [&](QRgb color) {
        const int r = qRed(color), g = qGreen(color), b = qBlue(color);
        // Adding 2048, half of 4096, rounds the shift. Strong colours can turn out of the range of
        // a channel, hence the clamp.
        const auto channel = [&](const int(&part)[3]) {
            return std::clamp((part[0] * r + part[1] * g + part[2] * b + 2048) >> 12, 0, 255);
        };
        return qRgb(channel(parts[0]), channel(parts[1]), channel(parts[2]));
    });
}

QImage vignette(const FilterInputs& inputs)
{
    const double intensity = std::max(0.0, inputs.number("inputIntensity", 0));
    const double radius = std::max(0.01, inputs.number("inputRadius", 1));
    const CGPoint middle = inputs.extent().center();

    // How much is left of the light, by the square of the distance; 1 is a corner of the picture.
    std::array<unsigned, 1025> light;
    for (std::size_t i = 0; i < light.size(); ++i) {
        const double distance = std::sqrt(i / 1024.0) / radius;
        // With intensity 1 and radius 1 a corner keeps 58 of 256 parts; with intensity 0 every
        // entry is 256 and nothing darkens.
        light[i] = unsigned(256 * std::exp(-1.6 * intensity * softStep(0.2, 1.15, distance)) + 0.5);
    }
    // Scales squared distances to table indices. In a picture of 100 by 100, the centre of the
    // first pixel has 4900.5 * 0.2048, entry 1003.
    const double unit = 1024 / (middle.x * middle.x + middle.y * middle.y);
    return pictureByPixels(inputs.image, [&](QRgb color, int x, int y) {
        const double dx = x + 0.5 - middle.x, dy = y + 0.5 - middle.y;
        // Darkening scales premultiplied channels directly, as they can only shrink below alpha.
        // `mixed` scales alpha as well, so the old one is put back.
        return (mixed(0, color, light[int((dx * dx + dy * dy) * unit)]) & 0xFFFFFF) | (color & 0xFF000000);
    });
}

}
