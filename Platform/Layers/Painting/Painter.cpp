#include "Layers/Painting/DisplayList.h"
#include "Layers/Painting/GradientRows.h"
#include "Layers/Painting/Particles.h"
#include "Layers/Painting/PictureRows.h"
#include "Layers/Painting/Scanner.h"

namespace {

/// Transparent pixels for one use; their memory serves again.
class Buffer {
public:
    explicit Buffer(const PixelRect& area)
        : m_area(area)
    {
        if (!spare().empty()) {
            m_pixels.swap(spare().back());
            spare().pop_back();
        }
        m_pixels.assign(std::size_t(area.width()) * area.height(), 0);
    }
    ~Buffer() { spare().push_back(std::move(m_pixels)); }
    Buffer(const Buffer&) = delete;
    Buffer& operator=(const Buffer&) = delete;

    Canvas canvas() { return {m_pixels.data(), m_area.width(), m_area}; }

private:
    static std::vector<std::vector<QRgb>>& spare()
    {
        thread_local std::vector<std::vector<QRgb>> buffers;
        return buffers;
    }
    PixelRect m_area;
    std::vector<QRgb> m_pixels;
};

Scanner& scanner()
{
    thread_local Scanner instance;
    return instance;
}

unsigned byte(double part)
{
    return unsigned(std::lround(std::clamp(part, 0.0, 1.0) * 255));
}

/// Moves a list by less than a pixel, so that the corner of `box` falls between whole ones.
Placement onWholePixels(const Placement& placement, const CGRect& box)
{
    const double x = box.minX() * placement.scale + placement.x, y = box.minY() * placement.scale + placement.y;
    return {placement.x + std::round(x) - x, placement.y + std::round(y) - y, placement.scale};
}

void paintShape(const PaintedShape& shape, Placement placement, const Canvas& canvas, Ink ink)
{
    if (shape.isOnWholePixels && placement.scale == 1)
        placement = onWholePixels(placement, shape.outline.box);
    if (const auto* color = std::get_if<CGColor>(&shape.paint)) {
        const QRgb pixel = pixelOf(color->withAlpha(color->alpha * ink.opacity));
        scanner().scan(shape.outline, placement, canvas.area, [&](int x, int y, int count, unsigned part) {
            const QRgb covering = part == 255 ? pixel : Pixels::scaled(pixel, part);
            QRgb* const row = canvas.at(x, y);
            if (count == 1 && ink.blend == Pixels::Blend::over) // most pixels of an edge
                *row = Pixels::over(covering, *row);
            else
                Pixels::fill(row, count, covering, ink.blend);
        });
        return;
    }
    const unsigned strength = byte(ink.opacity);
    const auto fill = [&](auto rows) {
        scanner().scan(shape.outline, placement, canvas.area, [&](int x, int y, int count, unsigned part) {
            part = Pixels::product(part, strength);
            for (const int end = x + count; x < end; x += rows.longest)
                Pixels::draw(canvas.at(x, y), rows.row(x, y, std::min(end - x, rows.longest)), part, ink.blend);
        });
    };
    if (const auto* gradient = std::get_if<GradientPaint>(&shape.paint))
        fill(GradientRows(*gradient, placement));
    else
        fill(PictureRows(std::get<PicturePaint>(shape.paint), placement));
}

void paintGroup(const PaintedGroup& group, const Placement& outer, const Canvas& canvas, Ink ink)
{
    const Placement placement = outer.moved(group.origin.x, group.origin.y);
    const bool isWhole = !group.mask && !group.isMixture;
    const bool isPlain = ink.opacity == 1 && ink.blend == Pixels::Blend::over;
    if (isWhole && !group.clip && (isPlain || group.fadesInParts || group.content->isFlat())) {
        paint(*group.content, placement, canvas, ink);
        return;
    }
    PixelRect area = canvas.area.intersected(placement.pixels(group.content->box));
    if (group.clip)
        area = area.intersected(placement.pixels(group.clip->box));
    if (group.mask)
        area = area.intersected(placement.pixels(group.mask->box));
    if (area.isEmpty())
        return;
    if (isWhole && isPlain && group.clip->isOnWholePixels(placement)) {
        paint(*group.content, placement, canvas.part(area));
        return;
    }

    Buffer buffer(area);
    const Canvas picture = buffer.canvas();
    paint(*group.content, placement, picture, {1, group.isMixture ? Pixels::Blend::add : Pixels::Blend::over});
    const auto rowOf = [](const Canvas& from, int x, int y, int count) {
        return std::span<const QRgb>(from.at(x, y), std::size_t(count));
    };
    if (group.mask) {
        Buffer maskBuffer(area);
        paint(*group.mask, placement, maskBuffer.canvas());
        for (int y = area.top; y < area.bottom; ++y)
            Pixels::mask(picture.at(area.left, y), rowOf(maskBuffer.canvas(), area.left, y, area.width()));
    }
    const unsigned strength = byte(ink.opacity);
    if (group.clip) {
        scanner().scan(*group.clip, placement, area, [&](int x, int y, int count, unsigned part) {
            Pixels::draw(canvas.at(x, y), rowOf(picture, x, y, count), Pixels::product(part, strength), ink.blend);
        });
    } else {
        for (int y = area.top; y < area.bottom; ++y)
            Pixels::draw(canvas.at(area.left, y), rowOf(picture, area.left, y, area.width()), strength, ink.blend);
    }
}

}

Canvas::Canvas(QImage& image, const PixelRect& area)
    : Canvas(reinterpret_cast<QRgb*>(image.bits()), image.bytesPerLine() / std::ptrdiff_t(sizeof(QRgb)), area)
{
}

bool PaintedGroup::operator==(const PaintedGroup& other) const
{
    const auto isSame = [](const auto& a, const auto& b) { return a == b || (a && b && *a == *b); };
    return origin == other.origin && isMixture == other.isMixture && fadesInParts == other.fadesInParts
        && opacity == other.opacity && clip == other.clip && isSame(content, other.content) && isSame(mask, other.mask);
}

void DisplayList::add(PaintedShape shape)
{
    if (shape.outline.edges.empty() || shape.opacity <= 0)
        return;
    const CGRect area = shape.isOnWholePixels ? shape.outline.box.inset(-1) : shape.outline.box;
    box = box.united(area);
    items.push_back({area, std::move(shape)});
}

void DisplayList::add(PaintedGroup group)
{
    if (group.content->items.empty() || group.opacity <= 0)
        return;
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
        const CGSize size{std::abs(across.x) + std::abs(down.x), std::abs(across.y) + std::abs(down.y)};
        area = area.united(CGRect::around(center, size));
    }
    box = box.united(area);
    items.push_back({area, std::move(particles)});
}

bool DisplayList::isFlat() const
{
    constexpr std::size_t most = 12;
    if (items.size() > most)
        return false;
    for (std::size_t i = 0; i < items.size(); ++i) {
        for (std::size_t j = 0; j < i; ++j) {
            if (items[i].box.inset(-1).intersects(items[j].box))
                return false;
        }
    }
    return true;
}

bool DisplayList::coversAll(const Placement& placement, const PixelRect& area) const
{
    const auto* shape = items.empty() ? nullptr : std::get_if<PaintedShape>(&items.front().what);
    const auto* color = shape ? std::get_if<CGColor>(&shape->paint) : nullptr;
    if (!color || color->alpha < 1 || shape->opacity != 1 || shape->blend != Pixels::Blend::over)
        return false;
    const PixelRect covered
        = placement.pixels(shape->outline.box.inset(0.01)); // no more than a rounding error too large
    return shape->outline.isOnWholePixels(placement) && covered.intersected(area) == area;
}

void paint(const DisplayList& list, const Placement& placement, const Canvas& canvas, Ink ink)
{
    for (const DisplayList::Item& item : list.items) {
        if (!placement.touches(item.box, canvas.area))
            continue;
        if (const auto* shape = std::get_if<PaintedShape>(&item.what))
            paintShape(*shape, placement, canvas, ink.with(shape->opacity, shape->blend));
        else if (const auto* group = std::get_if<PaintedGroup>(&item.what))
            paintGroup(*group, placement, canvas, ink.with(group->opacity));
        else if (const auto* particles = std::get_if<PaintedParticles>(&item.what))
            paintParticles(*particles, placement, canvas, ink.with(1, particles->blend));
    }
}

void findLatePictures(
    const DisplayList& list, const Placement& placement, const PixelRect& area, std::vector<CGImage>& pictures)
{
    const auto look = [&pictures](const CGImage& picture) {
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
            const Placement inner = placement.moved(group->origin.x, group->origin.y);
            findLatePictures(*group->content, inner, area, pictures);
            if (group->mask)
                findLatePictures(*group->mask, inner, area, pictures);
        } else {
            std::ranges::for_each(std::get<PaintedParticles>(item.what).sizes, look);
        }
    }
}
