/*
 * Runs a drawing callback for a widget's paint event along one of two paths. With an RGB32 or
 * premultiplied ARGB32 image below the painter, a clip that is not empty and a transform that
 * scales both axes alike without turning, it draws straight into that image. Otherwise it draws
 * into a transparent picture, which the painter then puts down.
 */
#include "Views/WidgetDrawing.h"

#include <QPaintEngine>
#include <QPaintEvent>
#include <QPainter>
#include <QWidget>

namespace Platform {

QImage pixelsBelow(const QPainter& painter)
{
    QPaintDevice* const device = painter.paintEngine()->paintDevice();
    if (device->devType() != QInternal::Image)
        return {};
    const QImage& buffer = static_cast<const QImage&>(*device);
    if (buffer.format() != QImage::Format_RGB32 && buffer.format() != QImage::Format_ARGB32_Premultiplied)
        return {};
    // Wraps the device's own memory without a copy, so the view must not outlive it.
    return {const_cast<uchar*>(buffer.constBits()), buffer.width(), buffer.height(), buffer.bytesPerLine(),
        buffer.format()};
}

void drawOnWidget(QWidget& widget, const QPaintEvent& event, const std::function<void(CGContext&)>& draw)
{
    QPainter painter(&widget);
    const CGSize size{double(widget.width()), double(widget.height())};
    const QTransform toPixels = painter.deviceTransform();
    const double scale = std::hypot(toPixels.m11(), toPixels.m12());
    const QRegion clip = painter.paintEngine()->systemClip();

    QImage pixels = pixelsBelow(painter);
    if (!pixels.isNull() && !clip.isEmpty() && toPixels.m11() == scale && toPixels.m22() == scale)
        return CGContext::drawInto(pixels, clip, toPixels.map(QPointF()).toPoint(), size, scale, draw);

    // Rounded outward to whole pixels: at scale 1.5, a span from 3 to 8 becomes 4.5 to 12, then 4
    // to 12.
    const QRect part = QTransform::fromScale(scale, scale).mapRect(QRectF(event.rect())).toAlignedRect();
    pixels = QImage(part.size(), QImage::Format_ARGB32_Premultiplied);
    pixels.fill(Qt::transparent);
    CGContext::drawInto(pixels, pixels.rect(), -part.topLeft(), size, scale, draw);
    pixels.setDevicePixelRatio(scale);
    painter.drawImage(QPointF(part.topLeft()) / scale, pixels);
}

}
