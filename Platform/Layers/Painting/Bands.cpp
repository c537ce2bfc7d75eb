/*
 * Paints a display list in bands of rows. paintOnAllCores cuts the canvas up with bandsOf and runs
 * paintBand on the parts in parallel, after makeLatePictures has made what several of them might
 * need.
 */
#include "Layers/Painting/Bands.h"

#include "Core/Parallel.h"

namespace Platform {

std::vector<PixelRect> bandsOf(const PixelRect& area, int count)
{
    constexpr int rows = 32;
    // Rounded up, so 100 rows make 4 bands and no rows make none.
    if (count <= 0)
        count = (area.height() + rows - 1) / rows;
    std::vector<PixelRect> bands(count, area);
    for (int i = 0; i < count; ++i) {
        // Each bottom is computed like the next top, so no row is lost or painted twice: 100 rows
        // in 3 bands end at 33, 66 and 100.
        bands[i].top = area.top + area.height() * i / count;
        bands[i].bottom = area.top + area.height() * (i + 1) / count;
    }
    return bands;
}

void makeLatePictures(const DisplayList& list, const Placement& placement, const PixelRect& area)
{
    std::vector<CGImage> late;
    findLatePictures(list, placement, area, late);
    if (!late.empty())
        inParallel(int(late.size()), [&](int i) { late[i].pixels(); });
}

void paintBand(const DisplayList& list, const Placement& placement, const Canvas& band, QRgb background)
{
    // Clearing is spared only if the lowest item hides every pixel of this band.
    if (list.items.empty() || !list.items.front().coversAll(placement, band.area))
        band.clear(background);
    paint(list, placement, band);
}

void paintOnAllCores(
    const DisplayList& list, const Placement& placement, const Canvas& canvas, QRgb background, int bands)
{
    constexpr std::int64_t worthSharing = 256 * 256; // pixels
    // A count asked for by the caller is kept to even for a small canvas.
    if (bands <= 0 && std::int64_t(canvas.area.width()) * canvas.area.height() < worthSharing)
        return paintBand(list, placement, canvas, background);
    makeLatePictures(list, placement, canvas.area);
    const std::vector<PixelRect> parts = bandsOf(canvas.area, bands);
    inParallel(int(parts.size()), [&](int i) { paintBand(list, placement, canvas.part(parts[i]), background); });
}

}
