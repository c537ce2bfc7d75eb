/*
 * Draws laid-out text with a `QPainter`, in the same layers as on a Cairo context: backgrounds,
 * runs, strokes. A run with coloured glyphs is drawn by Cairo into an image; another is painted
 * from a coverage picture in device pixels, or as a filled outline when there is no picture. The
 * painter's state is saved at the start and restored at the end, and its world transform is put
 * back after each picture so that the next run finds it unchanged.
 */
#include "Graphics/CairoImage.h"
#include "Graphics/Typesetting/GlyphPictures.h"

#include <QPainter>
#include <cairo.h>

namespace Platform {

namespace {

void fillBars(QPainter& painter, const std::vector<TextBar>& bars, CGPoint origin)
{
    for (const TextBar& bar : bars)
        painter.fillRect(bar.rect.offset(origin.x, origin.y), bar.color.toQColor());
}

/// The covered pixels in a colour.
QImage colored(QImage coverage, const QColor& color)
{
    const QRgb opaque = color.rgb();
    const double alpha = color.alphaF();
    QList<QRgb> shades;
    // One shade for each possible coverage, so a pixel is coloured by lookup: with an alpha of
    // 0.5, full coverage of 255 gives an alpha of 128.
    for (int part = 0; part < 256; ++part)
        shades.push_back((opaque & RGB_MASK) | QRgb(qRound(alpha * part)) << 24);
    // Coverage bytes are taken as table indices as they stand, without being converted.
    coverage.reinterpretAsFormat(QImage::Format_Indexed8);
    coverage.setColorTable(shades);
    return coverage.convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

/// Glyphs with colours of their own, which only Cairo draws.
void drawColored(QPainter& painter, const TextLayout::Glyphs& text, const GlyphRun& run, CGPoint origin)
{
    // The root of the factor by which areas grow: doubling both sides has a determinant of 4 and
    // gives 2. Rotation drops out here; the painter applies it to the finished image.
    const double scale = std::sqrt(std::abs(painter.deviceTransform().determinant()));
    const CGPoint start = origin + run.origin();
    // A line along the baseline, grown by one and a half font sizes to make room for what rises
    // above, hangs below or juts out at the ends.
    const CGRect box = CGRect::between(start + CGPoint{run.clusters.front().x, 0},
        start + CGPoint{run.clusters.back().x + run.clusters.back().width, 0})
                           .inset(-1.5 * run.style.font.size);
    const CGRect pixels = CGRect(box.origin * scale, box.size * scale).integral();
    QImage image(int(pixels.width()), int(pixels.height()), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    withCairoOn(image, [&](cairo_t* cairo) {
        // Moves the corner of `pixels` to the image's corner; the scale comes second so that this
        // shift stays in pixels.
        cairo_translate(cairo, origin.x * scale - pixels.minX(), origin.y * scale - pixels.minY());
        cairo_scale(cairo, scale, scale);
        showRun(cairo, text, run);
    });
    painter.drawImage(CGRect(pixels.origin * (1 / scale), pixels.size * (1 / scale)), image);
}

/// The part of a box at `origin` that the painter's clip leaves.
std::optional<CGRect> visiblePart(const QPainter& painter, CGPoint origin)
{
    if (!painter.hasClipping())
        return {};
    const QRectF clip = painter.clipBoundingRect();
    // The painter gives its clip in its own coordinates; the text counts from `origin`.
    return CGRect(clip.x() - origin.x, clip.y() - origin.y, clip.width(), clip.height());
}

}

void drawText(QPainter& painter, const TextLayout& text, CGPoint origin)
{
    const TextLayout::Glyphs& glyphs = text.glyphs();
    const bool smooth = painter.renderHints() & (QPainter::TextAntialiasing | QPainter::Antialiasing);
    const QTransform toPixels = painter.deviceTransform();
    // Such a transform flattens the text to nothing, and the inverse needed below would not exist.
    if (!toPixels.isInvertible())
        return;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing, smooth);
    const std::vector<GlyphRun> runs = glyphs.runs(visiblePart(painter, origin));
    fillBars(painter, backgroundsOf(runs), origin);
    const QTransform world = painter.worldTransform();
    for (const GlyphRun& run : runs) {
        if (run.face.isColored()) {
            drawColored(painter, glyphs, run, origin);
        } else if (const auto picture = runPicture(glyphs, run, origin, toPixels, smooth)) {
            // Cancels the whole way to the device, so the picture lands pixel on pixel at its
            // corner and is not resampled.
            painter.setWorldTransform(toPixels.inverted() * world);
            painter.drawImage(picture->corner, colored(picture->coverage, run.style.color.toQColor()));
            painter.setWorldTransform(world);
        } else {
            CGPath outline;
            addOutline(outline, glyphs, run, CGAffineTransform::translation(origin.x, origin.y));
            painter.fillPath(outline.toQPainterPath(), run.style.color.toQColor());
        }
    }
    fillBars(painter, strokesOf(runs), origin);
    painter.restore();
}

}
