/*
 * Collects what is to be painted as items, each with a box around it, and answers questions about
 * them. The add methods drop shapes and groups that cannot show and widen the box of the whole
 * list. These boxes let later steps skip items: findLatePictures passes over what lies outside an
 * area, and isFlat compares them for overlaps. coversAll and isSolid tell whether an item hides
 * all that is below it.
 */
#include "Layers/Painting/DisplayList.h"

namespace Platform {

Canvas::Canvas(QImage& image, const PixelRect& area)
    : Canvas(reinterpret_cast<QRgb*>(image.bits()), image.bytesPerLine() / std::ptrdiff_t(sizeof(QRgb)), area)
{
}

void Canvas::clear(QRgb color) const
{
    // Rows are cleared one by one, since the area may be narrower than the lines of the image.
    for (int y = area.top; y < area.bottom; ++y) {
        if (color == 0)
            std::memset(at(area.left, y), 0, area.width() * sizeof(QRgb));
        else
            Pixels::fill(at(area.left, y), area.width(), color, Pixels::Blend::over);
    }
}

bool PaintedShape::isSolid() const
{
    const auto* color = std::get_if<CGColor>(&paint);
    return color && color->alpha >= 1 && opacity == 1 && blend == Pixels::Blend::over;
}

PixelRect PaintedGroup::visiblePart(const Placement& placement, const PixelRect& area) const
{
    // The boxes of clip and mask are in the group's own coordinates, so `placement` must already
    // be moved by the group's origin.
    const PixelRect part = clip ? area.intersected(placement.pixels(clip->box)) : area;
    return mask ? part.intersected(placement.pixels(mask->box)) : part;
}

bool PaintedGroup::operator==(const PaintedGroup& other) const
{
    // Equal pointers, two nulls among them, settle it without a walk through the contents;
    // otherwise both must be there and have equal contents.
    const auto isSame = [](const auto& a, const auto& b) { return a == b || (a && b && *a == *b); };
    return origin == other.origin && isMixture == other.isMixture && fadesInParts == other.fadesInParts
        && opacity == other.opacity && clip == other.clip && isSame(content, other.content) && isSame(mask, other.mask);
}

void DisplayList::add(PaintedShape shape)
{
    if (shape.outline.edges.empty() || shape.opacity <= 0)
        return;
    // The box must not be too small, or the item would be skipped where it shows. An inset of -1
    // leaves a margin of 1 on each side for shapes that are put on whole pixels.
    const CGRect area = shape.isOnWholePixels ? shape.outline.box.inset(-1) : shape.outline.box;
    box = box.united(area);
    items.push_back({area, std::move(shape)});
}

void DisplayList::add(PaintedGroup group)
{
    if (group.content->items.empty() || group.opacity <= 0)
        return;
    // Content, clip and mask share the group's coordinates, while the box of the item is in those
    // of this list. The content must not be null.
    const auto placed = [&group](const CGRect& rect) { return rect.offset(group.origin.x, group.origin.y); };
    CGRect area = placed(group.content->box);
    if (group.clip)
        area = area.intersected(placed(group.clip->box));
    if (group.mask)
        area = area.intersected(placed(group.mask->box));
    if (area.isNull())
        return;
    box = box.united(area);
    items.push_back({area, std::move(group)});
}

void DisplayList::add(PaintedParticles particles)
{
    CGRect area = CGRect::null();
    for (const auto& [center, across, down, tint] : particles.particles) {
        // `across` and `down` may be turned, so their extents add up: (3, 4) and (-4, 3) need a
        // box of 7 by 7.
        const CGSize size{std::abs(across.x) + std::abs(down.x), std::abs(across.y) + std::abs(down.y)};
        area = area.united(CGRect::around(center, size));
    }
    box = box.united(area);
    items.push_back({area, std::move(particles)});
}

bool DisplayList::isFlat() const
{
    // Every pair is compared, so the limit keeps this to 66 comparisons at most.
    constexpr std::size_t most = 12;
    if (items.size() > most)
        return false;
    for (std::size_t i = 0; i < items.size(); ++i) {
        for (std::size_t j = 0; j < i; ++j) {
            // Boxes less than 1 apart already count as overlapping.
            if (items[i].box.inset(-1).intersects(items[j].box))
                return false;
        }
    }
    return true;
}

bool DisplayList::Item::coversAll(const Placement& placement, const PixelRect& area) const
{
    // False is the careful answer: paintBand then clears the background needlessly, while a wrong
    // true would leave old pixels showing.
    const auto* shape = std::get_if<PaintedShape>(&what);
    if (!shape || !shape->isSolid())
        return false;
    const PixelRect covered
        = placement.pixels(shape->outline.box.inset(0.01)); // no more than a rounding error too large
    return shape->outline.isOnWholePixels(placement) && covered.intersected(area) == area;
}

void findLatePictures(
    const DisplayList& list, const Placement& placement, const PixelRect& area, std::vector<CGImage>& pictures)
{
    const auto look = [&pictures](const CGImage& picture) {
        // Each picture is listed once, so that the parallel jobs of makeLatePictures do not wait
        // for each other over the same one.
        if (!picture.isMade() && std::ranges::find(pictures, picture) == pictures.end())
            pictures.push_back(picture);
    };
    for (const DisplayList::Item& item : list.items) {
        if (!placement.touches(item.box, area))
            continue;
        if (const auto* shape = std::get_if<PaintedShape>(&item.what)) {
            if (const auto* picture = std::get_if<PicturePaint>(&shape->paint)) {
                look(picture->picture);
                look(picture->smaller);
            }
        } else if (const auto* group = std::get_if<PaintedGroup>(&item.what)) {
            // Content and mask are searched with the origin added, as their boxes count from
            // there; nested groups add up their origins on the way down.
            const Placement inner = placement.moved(group->origin.x, group->origin.y);
            findLatePictures(*group->content, inner, area, pictures);
            if (group->mask)
                findLatePictures(*group->mask, inner, area, pictures);
        } else {
            std::ranges::for_each(std::get<PaintedParticles>(item.what).sizes, look);
        }
    }
}

}
