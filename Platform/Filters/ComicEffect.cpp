#include "Filters/FilterRecipe.h"
#include "Filters/Pixels.h"
#include "Graphics/SoftBlur.h"

#include <array>

namespace Platform {

/// The picture without its finest detail, and with edges as they were.
static QImage smoothed(const QImage& image, double sigma)
{
    QImage smooth = image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    softBlur(smooth, sigma);
    return pictureByPixels(image, [&](QRgb before, int x, int y) {
        const QRgb color = rowOf(smooth, y)[x];
        if (qAlpha(color) == qAlpha(before))
            return color;
        return qPremultiply((qUnpremultiply(color) & 0xFFFFFF) | (before & 0xFF000000));
    });
}

/// Flat colours, printed dots in the shadows, and ink along the edges.
QImage comicEffect(const FilterInputs& inputs)
{
    const int width = inputs.image.width(), height = inputs.image.height();
    const int unit = std::max(1, std::min(width, height) / 320); // of a pen, in pixels
    const float dotDistance = 5.0f * unit;

    struct Tone {
        float light; ///< of the flat colour, as a part of the one that was there
        float dot; ///< radius
    };
    std::array<Tone, 256> tones;
    for (int i = 0; i < 256; ++i) {
        const float light = i / 255.0f;
        tones[i].light = (std::round(light * 4) / 4 * 0.9f + 0.1f) / std::max(0.04f, light);
        tones[i].dot = std::sqrt(std::max(0.0f, 0.75f - light)) * dotDistance * 0.62f;
    }
    /// How much of a pixel a dot covers. The grid of the dots stands on its corner.
    const auto dotAt = [dotDistance](float x, float y, float radius) {
        const auto fromNearest = [dotDistance](float place) {
            const float squares = place / dotDistance + 0.5f;
            return (squares - std::floor(squares) - 0.5f) * dotDistance;
        };
        const float u = fromNearest((x + y) * float(M_SQRT1_2)), v = fromNearest((x - y) * float(M_SQRT1_2));
        return std::clamp(radius - std::sqrt(u * u + v * v) + 0.5f, 0.0f, 1.0f);
    };

    const QImage smooth = smoothed(inputs.image, 0.9 * unit);
    const QImage lights = pictureByPixels(smooth, [](QRgb color, int, int) { return QRgb(luminance(color)); });
    return pictureByRows(smooth, [&](int y, QRgb* row) {
        const QRgb *colors = rowOf(smooth, y), *here = rowOf(lights, y);
        const QRgb *above = rowOf(lights, std::max(0, y - unit)),
                   *below = rowOf(lights, std::min(height - 1, y + unit));
        for (int x = 0; x < width; ++x) {
            const float across = int(here[std::min(width - 1, x + unit)]) - int(here[std::max(0, x - unit)]);
            const float along = int(below[x]) - int(above[x]);
            const float ink = softStep(22 * 22, 60 * 60, across * across + along * along);

            const int light = here[x];
            const Tone& tone = tones[light];
            const float shade = tone.dot > 0 ? dotAt(x, y, tone.dot) : 0;
            const float strength = tone.light * (1 - 0.3f * shade) * (1 - ink);
            const int alpha = qAlpha(colors[x]);
            const auto channel = [&](int value) {
                const float vivid = light + (value - light) * 1.35f;
                return std::clamp(int(vivid * strength), 0, alpha);
            };
            row[x] = qRgba(channel(qRed(colors[x])), channel(qGreen(colors[x])), channel(qBlue(colors[x])), alpha);
        }
    });
}

}
