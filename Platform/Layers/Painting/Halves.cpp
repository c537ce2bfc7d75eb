/*
 * Hands out pictures at half size from one cache, which is shared by all threads under a lock and
 * keyed by the identity of the whole picture.
 */
#include "Layers/Painting/Halves.h"

#include <QCache>
#include <QMutex>

CGImage halved(const CGImage& picture)
{
    struct Pair {
        CGImage whole; // kept, so that no other picture gets its identity
        CGImage half;
    };
    constexpr int mostKilobytes = 128 << 10;
    static QMutex mutex;
    static QCache<const void*, Pair> known(mostKilobytes);

    const int width = picture.width() / 2, height = picture.height() / 2;
    if (width == 0 || height == 0)
        return {};
    const QMutexLocker lock(&mutex);
    if (const Pair* pair = known.object(picture.identity()))
        return pair->half;
    const CGImage half = CGImage::late(width, height, [picture, width, height] {
        return picture.pixels().scaled(width, height, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    });
    // At 4 bytes a pixel, 256 pixels cost one kilobyte: a half of 512 by 512 counts 1025. QCache
    // deletes at once what exceeds its whole room, so the caller gets the local `half`.
    known.insert(picture.identity(), new Pair{picture, half}, 1 + width * height / 256);
    return half;
}
