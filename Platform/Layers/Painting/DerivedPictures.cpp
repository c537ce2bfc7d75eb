#include "Layers/Painting/DerivedPictures.h"

#include <QCache>
#include <QMutex>

namespace Platform {

namespace {

using Make = QImage (*)(const QImage& source, QSize size);

CGImage derived(const CGImage& picture, QSize size, Make make)
{
    constexpr int mostKilobytes = 128 << 10;
    static QMutex mutex;
    static QCache<std::pair<std::uint64_t, int>, CGImage> known(mostKilobytes);

    if (size.isEmpty())
        return {};
    const std::pair key(picture.identity(), size.width()); // no two kinds have the same size
    const QMutexLocker lock(&mutex);
    if (const CGImage* made = known.object(key))
        return *made;
    const CGImage result = CGImage::late(size.width(), size.height(), [=] { return make(picture.pixels(), size); });
    known.insert(key, new CGImage(result), 1 + size.width() * size.height() / 256);
    return result;
}

}

CGImage halved(const CGImage& picture)
{
    return derived(picture, {picture.width() / 2, picture.height() / 2}, [](const QImage& source, QSize size) {
        return source.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    });
}

CGImage framed(const CGImage& picture)
{
    const QSize size(picture.width() + 2 * frameWidth, picture.height() + 2 * frameWidth);
    return derived(picture, size, [](const QImage& source, QSize size) {
        return source.convertToFormat(QImage::Format_ARGB32_Premultiplied)
            .copy(-frameWidth, -frameWidth, size.width(), size.height());
    });
}

}
