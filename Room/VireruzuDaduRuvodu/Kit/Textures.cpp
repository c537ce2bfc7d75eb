/*
 * Makes pixel pictures, most of them in two stages: `noiseImage` gives repeatable coloured noise,
 * and `recolored` turns each pixel's lightness into the opacity of a stain or into a grey. The
 * stained glass takes a drawn colour wheel through a crystallizing filter and then through
 * `recolored` as well. Only the QR code is set module by module.
 */
#include "VireruzuDaduRuvodu/Kit/Textures.h"

#include "Filters/ImageFilter.h"
#include "Graphics/CGContext.h"
#include "Graphics/QRCode.h"
#include "Graphics/SoftBlur.h"
#include "VireruzuDaduRuvodu/Kit/Kit.h"

namespace VireruzuDaduRuvodu::Kit {

namespace {

/// Random colours in cells of `cell` pixels, blurred by `sigma`.
QImage noiseImage(int width, int height, int cell, double sigma)
{
    // For a sigma of 7 this adds 21 pixels on each side, which the copy at the end cuts off again.
    const int margin = int(std::ceil(3 * sigma)); // the blur fades towards the edge
    QImage noise(
        (width + 2 * margin) / cell + 2, (height + 2 * margin) / cell + 2, QImage::Format_ARGB32_Premultiplied);
    // The cell size is the seed, so equal arguments give equal noise.
    SeededRandom random(cell);
    // Rows of 32-bit pixels have no padding, so they can be filled as one run. Full alpha keeps
    // the random channels valid as premultiplied values.
    std::generate_n(reinterpret_cast<QRgb*>(noise.bits()), noise.width() * noise.height(),
        [&] { return QRgb(random.next()) | 0xFF000000; });
    noise = noise.scaled(noise.size() * cell, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    if (sigma > 0)
        softBlur(noise, sigma);
    return noise.copy(margin, margin, width, height);
}

/// Puts `recolor(pixel)`, not premultiplied, in the place of each pixel.
template <class Recolor> CGImage recolored(QImage picture, Recolor recolor)
{
    // Needs a premultiplied format with 32 bits a pixel.
    const std::span pixels(reinterpret_cast<QRgb*>(picture.bits()), picture.width() * picture.height());
    for (QRgb& pixel : pixels)
        pixel = qPremultiply(recolor(pixel));
    return CGImage(std::move(picture));
}

/// How light a pixel is, from 0 to 1 and with its distance from the middle grey multiplied by `contrast`.
double lightness(QRgb pixel, double contrast)
{
    const double gray = (0.2125 * qRed(pixel) + 0.7154 * qGreen(pixel) + 0.0721 * qBlue(pixel)) / 255;
    // The result may leave 0 to 1: a contrast of 3 turns 0.2 into -0.4. Callers bring it back with
    // `byte`.
    return 0.5 + (gray - 0.5) * contrast;
}

int byte(double part)
{
    // Clamps first, then rounds to the nearest level: 0.5 gives 128.
    return int(std::clamp(part, 0.0, 1.0) * 255 + 0.5);
}

QRgb vivid(QRgb pixel)
{
    constexpr double saturation = 1.3;
    constexpr double contrast = 1.1;
    const auto channel = [gray = lightness(pixel, 1)](int level) {
        // A `lerp` beyond 1 moves the channel away from the grey. With grey 0.5 a level of 204
        // becomes 0.89, then 0.929 by contrast, and ends as 237.
        return byte(0.5 + (std::lerp(gray, level / 255.0, saturation) - 0.5) * contrast);
    };
    return qRgb(channel(qRed(pixel)), channel(qGreen(pixel)), channel(qBlue(pixel)));
}

}

CGImage wallTexture(int width, int height)
{
    // Middle grey gets an alpha of 0.25; noise darker than about 0.41 stays clear.
    return recolored(noiseImage(width, height, 3, 1.6),
        [](QRgb pixel) { return qRgba(0, 0, 0, byte(0.9 * lightness(pixel, 3) - 0.2)); });
}

CGImage floorTexture(int width, int height)
{
    // The wide blur draws the noise towards middle grey, so a strong contrast has to spread it
    // again. About half of the range stays clear.
    return recolored(noiseImage(width, height, 14, 7), [](QRgb pixel) {
        return qRgba(byte(0.12), byte(0.1), byte(0.14), byte(1.1 * (lightness(pixel, 4.5) - 0.15) - 0.35));
    });
}

CGImage filmGrain(int width, int height)
{
    return recolored(noiseImage(width, height, 1, 0),
        [](QRgb pixel) { return qRgba(qRed(pixel), qRed(pixel), qRed(pixel), byte(0.8)); });
}

CGImage stainedGlassImage(int side)
{
    static constexpr CGColor colors[]{
        {0.65, 0.05, 0.15}, {0.08, 0.22, 0.62}, {0.9, 0.62, 0.1}, {0.08, 0.5, 0.3}, {0.45, 0.1, 0.55}};
    const double radius = side / 2.0;
    const CGPoint center{radius, radius};
    const CGImage wheel = CGContext::picture({2 * radius, 2 * radius}, 1, [&](CGContext& context) {
        context.setAntialias(false); // no seam between two wedges that a shard could take its colour from
        for (int i = 0; i < 10; ++i) {
            context.setFill(colors[i % 5]);
            // A radius of 1.5 reaches past the corners of the square, which lie 1.41 radii from
            // the centre.
            context.fill(CGPath().moveTo(center).addArc(center, 1.5 * radius, i * pi / 5, (i + 1) * pi / 5));
        }
        // From the largest disc to the smallest, since each covers the middle of the one before.
        for (const auto& [part, color] : {std::pair{0.7, 2}, {0.42, 0}, {0.18, 1}}) {
            context.setFill(colors[color]);
            context.fill(CGPath::circle(center, part * radius));
        }
    });
    ImageFilter shards = ImageFilter::named("CICrystallize").value();
    shards.set("inputImage", wheel);
    shards.set("inputRadius", side / 9.0);
    shards.set("inputCenter", center);
    return recolored(shards.output().pixels(), vivid);
}

CGImage qrImage(const QString& text, int pixelsPerModule, const CGColor& paper)
{
    constexpr int margin = 4;
    const QRModules code = qrModules(text, QRLevel::medium);
    if (code.empty())
        return {};
    const int side = int(code.size()) + 2 * margin;
    QImage modules(side, side, QImage::Format_ARGB32_Premultiplied);
    modules.fill(paper.toQColor());
    for (int y = 0; y < std::ssize(code); ++y) {
        for (int x = 0; x < std::ssize(code); ++x) {
            if (code[y][x])
                modules.setPixelColor(margin + x, margin + y, CGColor{0.06, 0.04, 0.05}.toQColor());
        }
    }
    // Scales without smoothing, so the modules keep hard edges. A code of 21 modules at 8 pixels
    // becomes 232 pixels wide.
    return CGImage(modules.scaled(modules.size() * pixelsPerModule));
}

}
