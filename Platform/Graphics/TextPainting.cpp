/*
 * Paints a layout with QPainter in three layers: backgrounds, glyphs, strokes. For each run
 * drawText() asks runPicture() for its coverage in device pixels, which colored() tints; where
 * there is no picture, the run's outline is filled instead.
 */
#include "Graphics/GlyphPictures.h"

#include <QPainter>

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
    for (int part = 0; part < 256; ++part)
        shades.push_back((opaque & RGB_MASK) | QRgb(qRound(alpha * part)) << 24);
    // Both formats have one byte a pixel, so the coverage itself becomes the index into the 256
    // shades. At alpha 0.5 a coverage of 128 picks alpha 64. The shades are not premultiplied; the
    // conversion below does that.
    coverage.reinterpretAsFormat(QImage::Format_Indexed8);
    coverage.setColorTable(shades);
    return coverage.convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

}

void drawText(QPainter& painter, const TextLayout& text, CGPoint origin)
{
    const TextLayout::Glyphs& glyphs = text.glyphs();
    const bool smooth = painter.renderHints() & (QPainter::TextAntialiasing | QPainter::Antialiasing);
    const QTransform toPixels = painter.deviceTransform();
    if (!toPixels.isInvertible())
        return;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing, smooth);
    fillBars(painter, glyphs.backgrounds(), origin);
    const QTransform world = painter.worldTransform();
    for (const GlyphRun& run : glyphs.runs()) {
        if (const auto picture = runPicture(glyphs, run, origin, toPixels, smooth)) {
            // Cancels the whole way from here to the device, so that the picture lands pixel on
            // pixel and is not scaled a second time.
            painter.setWorldTransform(toPixels.inverted() * world);
            painter.drawImage(picture->corner, colored(picture->coverage, run.style.color.toQColor()));
            painter.setWorldTransform(world);
        } else {
            CGPath outline;
            addOutline(outline, glyphs, run, CGAffineTransform::translation(origin.x, origin.y));
            painter.fillPath(outline.toQPainterPath(), run.style.color.toQColor());
        }
    }
    fillBars(painter, glyphs.strokes(), origin);
    painter.restore();
}

}
