#pragma once

#include "Graphics/CGGeometry.h"

#include <QByteArray>
#include <QImage>
#include <cstdint>
#include <functional>
#include <memory>

/// A picture: a size in pixels and the pixels, which may be made only when somebody first looks at them. May be none.
/// Copies share their pixels, and two pictures are equal when they do. Usable from any thread.
class CGImage {
public:
    CGImage() = default;
    /// Pixels are kept as they are if the format is RGB32 or premultiplied ARGB32, else converted; sRGB.
    explicit CGImage(QImage pixels);
    /// `make` runs once, on the thread that first asks for pixels; it has to give a picture of `width` × `height`.
    static CGImage late(int width, int height, std::function<QImage()> make);
    /// The first picture of a file of any known format, turned as the file says; none when there is none.
    static CGImage fromFile(const QString& path);
    static CGImage fromData(const QByteArray& data);

    explicit operator bool() const { return m_data != nullptr; }
    bool operator==(const CGImage&) const = default;

    int width() const;
    int height() const;
    CGSize size() const { return {double(width()), double(height())}; }

    /// Premultiplied ARGB32, or RGB32 when opaque. Null for no picture.
    const QImage& pixels() const;
    /// Whether `pixels` answers at once.
    bool isMade() const;
    /// The JPEG data that these very pixels were read from, if they were: a page can take them over as they are.
    QByteArray jpegSource() const;
    /// Pixels of `rect`, counted from the top left corner; none outside the picture.
    CGImage cropped(const QRect& rect) const;

    QByteArray png() const;
    /// `quality` from 0 to 1.
    QByteArray jpeg(double quality) const;

    /// The same for pictures that share their pixels, and for no other picture ever made; 0 for none. For caches that
    /// do not keep the picture.
    std::uint64_t identity() const;

private:
    struct Data;
    std::shared_ptr<Data> m_data;
};
