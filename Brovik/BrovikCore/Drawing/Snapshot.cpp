/*
 * Renders a widget into a bitmap at twice its size and reads single colours back from it, undoing
 * the multiplication by alpha.
 */
#include "BrovikCore/Drawing/Snapshot.h"

#include "BrovikCore/Drawing/Colors.h"

#include <QColorSpace>
#include <QWidget>

namespace BrovikKit::Pixels {

std::optional<Snapshot::RGB> Snapshot::RGB::from(const QColor& color)
{
    const std::optional<CGColor> parts = srgbComponents(color);
    return parts ? std::optional(RGB{parts->red, parts->green, parts->blue}) : std::nullopt;
}

double Snapshot::RGB::distance(const RGB& other) const
{
    return std::max({std::abs(red - other.red), std::abs(green - other.green), std::abs(blue - other.blue)});
}

std::optional<Snapshot> Snapshot::of(QWidget& view)
{
    if (view.size().isEmpty())
        return {};
    QImage pixels(view.size() * scale, QImage::Format_RGBA8888_Premultiplied);
    pixels.setColorSpace(QColorSpace::SRgb);
    pixels.setDevicePixelRatio(scale);
    pixels.fill(Qt::transparent);
    // Without the flag for the window background, places that nothing paints stay transparent.
    view.render(&pixels, {}, {}, QWidget::DrawChildren);
    return Snapshot(std::move(pixels));
}

std::optional<Snapshot::RGB> Snapshot::rgb(CGPoint point) const
{
    const double x = std::floor(point.x * scale);
    const double y = std::floor(point.y * scale);
    // Written as a negation so that a NaN coordinate, for which each comparison is false, is
    // turned away too.
    if (!(x >= 0 && y >= 0 && x < width() && y < height()))
        return {};
    const uchar* const pixel = m_pixels.constScanLine(int(y)) + 4 * int(x);
    if (pixel[3] == 0)
        return RGB{0, 0, 0};
    const double alpha = pixel[3];
    // Both are bytes, so the quotient already runs from 0 to 1: 64 at alpha 128 gives 0.5.
    return RGB{pixel[0] / alpha, pixel[1] / alpha, pixel[2] / alpha};
}

}
