#include "Layers/Painting/PaintedRows.h"

#include "Core/Parallel.h"
#include "Layers/Painting/Bands.h"

namespace Platform {

namespace {

using Places = std::vector<CGRect>;

void findChanges(const DisplayList& before, const DisplayList& now, CGPoint origin, Places& places);

/// The content of a group, when that is all that changed of it.
bool findChangesWithin(const DisplayList::Item& before, const DisplayList::Item& now, CGPoint origin, Places& places)
{
    const auto* from = std::get_if<PaintedGroup>(&before.what);
    const auto* to = std::get_if<PaintedGroup>(&now.what);
    if (!from || !to)
        return false;
    PaintedGroup same = *from;
    same.content = to->content;
    if (same != *to)
        return false;
    findChanges(*from->content, *to->content, origin + to->origin, places);
    return true;
}

void findChanges(const DisplayList& before, const DisplayList& now, CGPoint origin, Places& places)
{
    const auto add = [&](const DisplayList::Item& item) { places.push_back(item.box.offset(origin.x, origin.y)); };
    auto a = before.items.begin(), b = now.items.begin();
    auto endA = before.items.end(), endB = now.items.end();
    if (before.items.size() != now.items.size()) {
        std::tie(a, b) = std::mismatch(a, endA, b, endB);
        while (endA != a && endB != b && *std::prev(endA) == *std::prev(endB)) {
            --endA;
            --endB;
        }
        std::for_each(a, endA, add);
        std::for_each(b, endB, add);
        return;
    }
    for (; a != endA; ++a, ++b) {
        if (*a != *b && !findChangesWithin(*a, *b, origin, places)) {
            add(*a);
            add(*b);
        }
    }
}

}

void PaintedRows::paint(const std::shared_ptr<const DisplayList>& list, const Canvas& canvas, QRgb background)
{
    const PixelRect& area = canvas.area;
    const std::unique_lock lock(m_mutex, std::try_to_lock);
    if (!lock) {
        paintOnAllCores(*list, {}, canvas, background);
        return;
    }
    const std::vector<PixelRect> bands = bandsOf(area);
    const bool isFirst = !m_list || m_area != area || m_background != background;
    Places changes;
    if (!isFirst)
        findChanges(*m_list, *list, {}, changes);
    const auto isStill = [&](const PixelRect& band) {
        return !isFirst
            && std::ranges::none_of(changes, [&](const CGRect& place) { return Placement{}.touches(place, band); });
    };
    m_list = list;
    m_area = area;
    m_background = background;
    if (isFirst)
        m_isKept.assign(bands.size(), false);
    if (std::ranges::any_of(bands, isStill))
        m_pixels.resize(std::size_t(area.width()) * area.height());

    makeLatePictures(*list, {}, area);
    const Canvas kept(m_pixels.data(), area.width(), area);
    inParallel(int(bands.size()), [&](int i) {
        const PixelRect& band = bands[i];
        const auto copy = [&band](const Canvas& from, const Canvas& to) {
            for (int y = band.top; y < band.bottom; ++y)
                std::copy_n(from.at(band.left, y), band.width(), to.at(band.left, y));
        };
        const bool isKept = m_isKept[i];
        m_isKept[i] = isStill(band); // keeping takes time too, so what moves all the time is not kept
        if (m_isKept[i] && isKept) {
            copy(kept, canvas);
            return;
        }
        paintBand(*list, {}, canvas.part(band), background);
        if (m_isKept[i])
            copy(canvas, kept);
    });
}

}
