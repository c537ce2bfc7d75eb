/*
 * Repaints a view band by band and reuses the pixels of the lowest things that have stayed the
 * same. Each band flattens the list into steps, compares them with those of the frame before, and
 * counts how many at the beginning are equal. Once enough of them have held still, their common
 * pixels are stored; later frames copy these and paint only the steps above. A new area or
 * background starts all bands afresh.
 */
#include "Layers/Painting/PaintedRows.h"

#include "Core/Parallel.h"
#include "Layers/Painting/Bands.h"

namespace Platform {

namespace {

void copy(const Canvas& from, const Canvas& to)
{
    // `from` has to contain the whole area of `to`.
    for (int y = to.area.top; y < to.area.bottom; ++y)
        std::copy_n(from.at(to.area.left, y), to.area.width(), to.at(to.area.left, y));
}

}

bool PaintedRows::Step::operator==(const Step& other) const
{
    // The same item at the same address needs no deep comparison.
    return placement == other.placement && clip == other.clip && (item == other.item || *item == *other.item);
}

/// Opens the groups that the painter would not make a picture of either.
void PaintedRows::findSteps(
    const DisplayList& list, const Placement& placement, const PixelRect& area, std::vector<Step>& steps)
{
    for (const DisplayList::Item& item : list.items) {
        if (!placement.touches(item.box, area))
            continue;
        const auto* group = std::get_if<PaintedGroup>(&item.what);
        const Placement inner = group ? placement.moved(group->origin.x, group->origin.y) : placement;
        // An opened group adds its items as separate steps, so a change in one leaves those below
        // it reusable. A clip on whole pixels can simply narrow the area of these steps.
        if (!group || group->opacity != 1 || group->mask || group->isMixture
            || (group->clip && !group->clip->isOnWholePixels(inner)))
            steps.push_back({&item, placement, area});
        else if (const PixelRect part = group->visiblePart(inner, area); !part.isEmpty())
            findSteps(*group->content, inner, part, steps);
    }
}

/// Keeping takes time too, so only what has stayed for some frames is kept.
bool PaintedRows::Band::findsMoreToKeep(std::size_t same)
{
    constexpr int frames = 4;
    // The least of four frames counts: 5, 3, 6 and 4 equal steps give 3, and the fourth call says
    // yes if fewer than 3 are kept.
    still = watched == 0 ? same : std::min(still, same);
    watched = (watched + 1) % frames;
    return watched == 0 && still > kept;
}

void PaintedRows::Band::paint(const DisplayList& list, const Canvas& rows, QRgb background)
{
    std::vector<Step> before = std::exchange(steps, {});
    steps.reserve(before.size());
    findSteps(list, {}, rows.area, steps);
    const std::size_t same = std::ranges::mismatch(steps, before).in1 - steps.begin();
    // Made anew for each use, since the resize below may move the pixels.
    const auto store = [&] { return Canvas(pixels.data(), rows.area.width(), rows.area); };
    const auto paintSteps = [&](std::size_t first, std::size_t end) {
        for (const auto& [item, placement, clip] : std::span(steps).subspan(first, end - first))
            Platform::paint(*item, placement, rows.part(clip));
    };

    // The stored steps are blended into one picture, so if one of them changed, none can be taken
    // out and all are given up.
    if (same < kept)
        kept = 0;
    if (kept > 0)
        copy(store(), rows);
    else if (steps.empty() || steps[0].clip != rows.area || !steps[0].item->coversAll(steps[0].placement, rows.area))
        rows.clear(background);
    if (findsMoreToKeep(same)) {
        // Paints just up to `still` before storing, so that the store holds no step above. With 10
        // steps of which 7 stay, later frames copy 7 and paint 3.
        paintSteps(std::exchange(kept, still), still);
        pixels.resize(std::size_t(rows.area.width()) * rows.area.height());
        copy(rows, store());
    }
    paintSteps(kept, steps.size());
}

void PaintedRows::paint(const std::shared_ptr<const DisplayList>& list, const Canvas& canvas, QRgb background)
{
    // Whoever comes while another thread paints doesn't wait, but paints everything without
    // touching the stored state.
    const std::unique_lock lock(m_mutex, std::try_to_lock);
    if (!lock) {
        paintOnAllCores(*list, {}, canvas, background);
        return;
    }
    const std::vector<PixelRect> bands = bandsOf(canvas.area);
    if (m_area != canvas.area || m_background != background)
        m_bands.assign(bands.size(), {});
    m_area = canvas.area;
    m_background = background;
    makeLatePictures(*list, {}, canvas.area);
    const auto paintOne = [&](int i) { m_bands[i].paint(*list, canvas.part(bands[i]), background); };
    constexpr std::int64_t worthSharing = 512 * 256; // pixels; waking all cores costs more than a smaller view
    if (std::int64_t(canvas.area.width()) * canvas.area.height() >= worthSharing) {
        inParallel(int(bands.size()), paintOne);
    } else {
        for (int i = 0; i < std::ssize(bands); ++i)
            paintOne(i);
    }
    // The steps hold plain pointers to items, which the next frame compares with its own. The list
    // must therefore live on until then, and the previous one may only be released here, after all
    // bands have replaced their steps.
    m_list = list;
}

}
