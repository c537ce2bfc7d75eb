/*
 * Two filters built on softBlur: a plain blur, and a bloom that blurs the light parts of a picture
 * and adds them to the original.
 */
#include "Filters/FilterRecipe.h"
#include "Filters/Pixels.h"
#include "Graphics/SoftBlur.h"

#include <array>

namespace Platform {

QImage gaussianBlur(const FilterInputs& inputs)
{
    QImage image = inputs.image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    softBlur(image, inputs.number("inputRadius", 10));
    return image;
}

/// The light parts shine over their edges.
QImage bloom(const FilterInputs& inputs)
{
    QImage glow = pictureByPixels(inputs.image, [](QRgb color, int, int) {
        // Squaring favours the light parts: 255 gives 254, but 128 only 64.
        const int light = luminance(color);
        return mixed(0, color, light * light >> 8);
    });
    glow.reinterpretAsFormat(QImage::Format_ARGB32_Premultiplied);
    softBlur(glow, inputs.number("inputRadius", 10));

    const double intensity = std::clamp(inputs.number("inputIntensity", 0.5), 0.0, 100.0);
    // At intensity 0.5, a glow of 255 gives 128, which lifts a channel of 55 by 200 * 128 / 256 to
    // 155. The cap of 256 fills a channel to just 255, so none overflows.
    std::array<int, 256> added; // light to a channel that had none, in 256ths
    for (int i = 0; i < 256; ++i)
        added[i] = std::min(256, int(i * intensity * 256 / 255));
    return pictureByPixels(inputs.image, [&](QRgb color, int x, int y) {
        const QRgb light = rowOf(glow, y)[x];
        const auto lit = [&](int channel, int glowing) { return channel + ((255 - channel) * added[glowing] >> 8); };
        return qRgba(lit(qRed(color), qRed(light)), lit(qGreen(color), qGreen(light)), lit(qBlue(color), qBlue(light)),
            lit(qAlpha(color), qAlpha(light)));
    });
}

}
