/*
 * Gives lists, or their blurred shadows, as pictures that are painted only when somebody looks at
 * them. Both ways in choose an area and a scale, then `find` looks in one of two caches under a
 * key made of the list's digest, the area, the placement and the blur. On a miss, the cache gets a
 * late picture whose maker paints the list and, for a shadow, blurs its alpha.
 */
#include "Layers/Painting/ListPicture.h"

#include "Graphics/SoftBlur.h"
#include "Layers/Painting/Bands.h"
#include "Layers/Painting/KeptPictures.h"
#include "Layers/Painting/ListDigest.h"

namespace Platform {

namespace {

struct Key {
    ListDigest list;
    PixelRect area;
    Placement placement;
    double sigma; ///< in pixels of the picture

    bool operator==(const Key&) const = default;
};

std::size_t qHash(const Key& key, std::size_t seed)
{
    // Half the digest is enough to choose a bucket, as the comparison of keys looks at everything.
    return ::qHash(key.list.low, seed);
}

// Shadows of things that turn or grow are new in each frame, and would push all else out.
KeptPictures<Key> pictures(96), shadows(24);

QImage painted(const DisplayList& list, const PixelRect& area, const Placement& placement)
{
    QImage picture(area.width(), area.height(), QImage::Format_ARGB32_Premultiplied);
    paintOnAllCores(list, placement, Canvas(picture, area));
    return picture;
}

void whiten(const uchar* alpha, QRgb* pixels, int count)
{
    // Puts the alpha into all four bytes, which is white in premultiplied form: 0x80 becomes
    // 0x80808080.
    std::transform(alpha, alpha + count, pixels, [](uchar part) { return part * 0x01010101u; });
}

/// From the alpha of one picture to a white one.
QImage blurredAlpha(QImage picture, double sigma)
{
    QImage alpha = picture.convertToFormat(QImage::Format_Alpha8);
    softBlur(alpha, sigma);
    for (int y = 0; y < picture.height(); ++y)
        whiten(alpha.constScanLine(y), reinterpret_cast<QRgb*>(picture.scanLine(y)), picture.width());
    return picture;
}

ListPicture find(
    const std::shared_ptr<const DisplayList>& list, const PixelRect& area, const Placement& placement, double sigma = 0)
{
    auto& known = sigma > 0 ? shadows : pictures;
    const Key key{ListDigest(*list), area, placement, sigma};
    // Captures by value, so the maker shares ownership of the list until the picture is painted,
    // perhaps long after this call.
    const CGImage made = known.find(key, area.width(), area.height(), [=] {
        QImage picture = painted(*list, area, placement);
        return sigma > 0 ? blurredAlpha(std::move(picture), sigma) : picture;
    });
    return {made, area, placement};
}

}

ListPicture pictureOf(const std::shared_ptr<const DisplayList>& list, const CGRect& window, const Placement& placement)
{
    const PixelRect area = placement.pixels(list->box.intersected(window));
    constexpr std::int64_t most = 1 << 27;
    // Counted in 64 bits, since the product may overflow an int. An area of 16384 by 16384 is 2^28
    // pixels, so one halving of the whole placement brings it to about 2^26. The caller learns the
    // scale from the placement in the result.
    if (std::int64_t(area.width()) * area.height() > most)
        return pictureOf(list, window, {placement.x / 2, placement.y / 2, placement.scale / 2});
    return find(list, area, placement);
}

void forgetOldListPictures()
{
    pictures.forgetOld();
    shadows.forgetOld();
}

ListPicture shadowOf(const std::shared_ptr<const DisplayList>& list, const CGRect& window, double sigma)
{
    constexpr double enough = 2; // pixels of blur that still look smooth when enlarged
    Placement placement;
    // Ends with a blur below 4 pixels: a sigma of 10 goes to 5 and then 2.5, at a scale of 1/4.
    while (sigma * placement.scale >= 2 * enough)
        placement.scale /= 2;
    // A negative inset widens the box; beyond three sigma a Gaussian blur has almost faded out.
    const CGRect area = list->box.inset(-3 * sigma).intersected(window);
    return find(list, placement.pixels(area), placement, sigma * placement.scale);
}

}
