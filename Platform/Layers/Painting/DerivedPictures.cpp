/*
 * Makes halved and framed pictures through one shared store, keyed by the identity of the source
 * and the new width.
 */
#include "Layers/Painting/DerivedPictures.h"

#include "Layers/Painting/KeptPictures.h"

namespace Platform {

namespace {

KeptPictures<std::pair<std::uint64_t, int>> known(128);

using Make = QImage (*)(const QImage& source, QSize size);

CGImage derived(const CGImage& picture, QSize size, Make make)
{
    // A picture 1 pixel wide has a half of width 0, and so gets none.
    if (size.isEmpty())
        return {};
    const std::pair key(picture.identity(), size.width()); // no two kinds have the same size
    // The function captures the source picture by value, so it does not depend on the caller's
    // reference.
    return known.find(key, size.width(), size.height(), [=] { return make(picture.pixels(), size); });
}

}

void forgetOldDerivedPictures()
{
    known.forgetOld();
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
        // Pixels copied from outside the source become 0, which is transparent only in a format
        // with alpha, so the conversion comes first.
        return source.convertToFormat(QImage::Format_ARGB32_Premultiplied)
            .copy(-frameWidth, -frameWidth, size.width(), size.height());
    });
}

}
