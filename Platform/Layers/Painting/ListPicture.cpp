#include "Layers/Painting/ListPicture.h"

#include "Core/Parallel.h"
#include "Graphics/SoftBlur.h"

#include <QCache>
#include <QMutex>

namespace {

struct Key {
    std::shared_ptr<const DisplayList> list;
    double scale;
    double sigma;

    bool operator==(const Key& other) const
    {
        return scale == other.scale && sigma == other.sigma && *list == *other.list;
    }
};

std::size_t qHash(const Key& key, std::size_t seed)
{
    const CGRect& box = key.list->box;
    return qHashMulti(
        seed, key.list->items.size(), box.minX(), box.minY(), box.width(), box.height(), key.scale, key.sigma);
}

QImage paintedPart(const DisplayList& list, const PixelRect& area, double scale)
{
    QImage picture(area.width(), area.height(), QImage::Format_ARGB32_Premultiplied);
    paintOnAllCores(list, {0, 0, scale}, Canvas(picture, area));
    return picture;
}

/// From the alpha of one picture to a white one.
QImage blurredAlpha(QImage picture, double sigma)
{
    picture.convertTo(QImage::Format_Alpha8);
    Platform::softBlur(picture, sigma);
    QImage white(picture.size(), QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < picture.height(); ++y) {
        const uchar* alpha = picture.constScanLine(y);
        auto* pixels = reinterpret_cast<QRgb*>(white.scanLine(y));
        std::transform(alpha, alpha + picture.width(), pixels, [](uchar part) { return part * 0x01010101u; });
    }
    return white;
}

ListPicture find(const Key& key)
{
    constexpr int mostKilobytes = 192 << 10;
    static QMutex mutex;
    static QCache<Key, ListPicture> known(mostKilobytes);

    const QMutexLocker lock(&mutex);
    if (const ListPicture* found = known.object(key))
        return *found;
    ListPicture made{.scale = key.scale};
    const int reach = std::ceil(3 * key.sigma);
    const PixelRect box = Placement{0, 0, key.scale}.pixels(key.list->box);
    made.area = {box.left - reach, box.top - reach, box.right + reach, box.bottom + reach};
    made.picture = CGImage::late(made.area.width(), made.area.height(), [key, area = made.area] {
        QImage picture = paintedPart(*key.list, area, key.scale);
        return key.sigma > 0 ? blurredAlpha(std::move(picture), key.sigma) : picture;
    });
    known.insert(key, new ListPicture(made), 1 + made.area.width() * made.area.height() / 256);
    return made;
}

}

ListPicture pictureOf(const std::shared_ptr<const DisplayList>& list)
{
    return find({list, 1, 0});
}

ListPicture shadowOf(const std::shared_ptr<const DisplayList>& list, double sigma)
{
    constexpr double enough = 3; // pixels of blur that still look smooth when enlarged
    double scale = 1;
    while (sigma * scale >= 2 * enough)
        scale /= 2;
    return find({list, scale, sigma * scale});
}

void paintOnAllCores(
    const DisplayList& list, const Placement& placement, const Canvas& canvas, QRgb background, int bands)
{
    constexpr int rows = 32;
    const int count = bands > 0 ? bands : (canvas.area.height() + rows - 1) / rows;
    Platform::inParallel(count, [&](int band) {
        PixelRect part = canvas.area;
        part.top += canvas.area.height() * band / count;
        part.bottom = canvas.area.top + canvas.area.height() * (band + 1) / count;
        for (int y = part.top; y < part.bottom; ++y)
            std::fill_n(canvas.at(part.left, y), part.width(), background);
        paint(list, placement, canvas.part(part));
    });
}
