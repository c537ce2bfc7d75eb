/*
 * Holds a size and pixels in a block that copies of a picture share, so the pixels are made once
 * for all of them. Pixels that are there from the start are normalised in the constructor; those
 * of a late picture are made by the first call of pixels(), which other threads wait for. Cropping
 * is such a late picture too, while the encoders ask for the pixels at once.
 */
#include "Graphics/CGImage.h"

#include "Core/Fatal.h"

#include <QBuffer>
#include <QColorSpace>
#include <QFile>
#include <QFileInfo>
#include <QImageReader>
#include <QPainter>
#include <atomic>
#include <mutex>

struct CGImage::Data {
    static inline std::atomic<std::uint64_t> count = 0;

    // Counts from 1, which leaves 0 to stand for no picture.
    const std::uint64_t number = ++count;
    int width = 0;
    int height = 0;
    std::once_flag once{};
    // Atomic because isMade() reads it without going through `once`.
    std::atomic<bool> isMade = false;
    std::function<QImage()> make{};
    QImage pixels{};
    QByteArray jpegSource{};
};

namespace {

QImage normalised(QImage image)
{
    const QColorSpace sRgb = QColorSpace::SRgb;
    // Colours are converted only when the picture names another space; without one, its values are
    // taken for sRGB and merely labelled so below.
    if (image.colorSpace().isValid() && image.colorSpace() != sRgb)
        image.convertToColorSpace(sRgb);
    if (image.format() != QImage::Format_RGB32 && image.format() != QImage::Format_ARGB32_Premultiplied)
        image.convertTo(image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    if (image.colorSpace() != sRgb)
        image.setColorSpace(sRgb);
    return image;
}

}

CGImage::CGImage(QImage pixels)
{
    if (pixels.isNull())
        return;
    // `make` stays empty here, so the first call of pixels() leaves these pixels alone.
    m_data = std::make_shared<Data>();
    m_data->width = pixels.width();
    m_data->height = pixels.height();
    m_data->pixels = normalised(std::move(pixels));
    m_data->isMade = true;
}

CGImage CGImage::late(int width, int height, std::function<QImage()> make)
{
    CGImage image;
    if (width <= 0 || height <= 0)
        return image;
    image.m_data = std::make_shared<Data>();
    image.m_data->width = width;
    image.m_data->height = height;
    image.m_data->make = std::move(make);
    return image;
}

CGImage CGImage::fromFile(const QString& path)
{
    QFile file(path);
    const bool isRegular = QFileInfo(path).isFile(); // a named pipe would block for ever
    return isRegular && file.open(QIODevice::ReadOnly) ? fromData(file.readAll()) : CGImage();
}

CGImage CGImage::fromData(const QByteArray& data)
{
    // A photo of a good camera takes more than Qt's limit of 256 MB once it is unpacked.
    [[maybe_unused]] static const bool limitIsSet = (QImageReader::setAllocationLimit(1024), true);
    QBuffer buffer;
    buffer.setData(data);
    buffer.open(QIODevice::ReadOnly);
    QImageReader reader(&buffer);
    reader.setAutoTransform(true);
    const bool isJpeg = reader.format() == "jpeg"; // no longer known after reading
    const bool isUpright = reader.transformation() == QImageIOHandler::TransformationNone;
    const QImage read = reader.read();
    CGImage image(read);
    // Turning or converting the colours would make the pixels differ from what the file's bytes
    // say, so the bytes are kept only if neither happened.
    if (image && isJpeg && isUpright && (!read.colorSpace().isValid() || read.colorSpace() == QColorSpace::SRgb))
        image.m_data->jpegSource = data;
    return image;
}

int CGImage::width() const
{
    return m_data ? m_data->width : 0;
}
int CGImage::height() const
{
    return m_data ? m_data->height : 0;
}
QByteArray CGImage::jpegSource() const
{
    return m_data ? m_data->jpegSource : QByteArray();
}

const QImage& CGImage::pixels() const
{
    static const QImage none;
    if (!m_data)
        return none;
    std::call_once(m_data->once, [&data = *m_data] {
        if (!data.make)
            return;
        // Taking the function out frees what it captured once it has run, such as the whole
        // picture behind a crop.
        data.pixels = normalised(std::exchange(data.make, nullptr)());
        Platform::require(data.pixels.size() == QSize(data.width, data.height), "A late picture has another size");
        data.isMade = true;
    });
    return m_data->pixels;
}

std::uint64_t CGImage::identity() const
{
    return m_data ? m_data->number : 0;
}

bool CGImage::isMade() const
{
    return !m_data || m_data->isMade;
}

CGImage CGImage::cropped(const QRect& rect) const
{
    // Cut to the picture: of 10 × 10 pixels, a rectangle of 5 × 5 at (8, 8) leaves 2 × 2. Without
    // overlap the size is not positive, and late() gives no picture.
    const QRect inside = rect & QRect(0, 0, width(), height());
    return late(inside.width(), inside.height(), [image = *this, inside] { return image.pixels().copy(inside); });
}

QByteArray CGImage::png() const
{
    QBuffer buffer;
    pixels().save(&buffer, "PNG");
    return buffer.data();
}

QByteArray CGImage::jpeg(double quality) const
{
    QImage opaque = pixels();
    // JPEG has no transparency, so the picture is laid on white first.
    if (opaque.hasAlphaChannel()) {
        opaque = QImage(opaque.size(), QImage::Format_RGB32);
        opaque.fill(Qt::white);
        QPainter(&opaque).drawImage(0, 0, pixels());
    }
    QBuffer buffer;
    opaque.save(&buffer, "JPEG", int(std::lround(std::clamp(quality, 0.0, 1.0) * 100)));
    return buffer.data();
}
