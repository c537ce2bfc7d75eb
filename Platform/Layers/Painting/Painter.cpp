/*
 * Draws a display list onto a canvas in list order, going down through nested groups. A shape is
 * scanned into runs of covered pixels, which take either one colour or rows of colours from a
 * gradient, checkerboard or picture. A group goes straight to the canvas unless it has to be
 * treated as one picture; then it is painted into a buffer first, and masked, clipped and faded
 * from there. The ink hands opacity and blend down the tree. Spare buffers and the scanner belong
 * to the thread, so they need no lock.
 */
#include "Layers/Painting/DisplayList.h"
#include "Layers/Painting/Particles.h"
#include "Layers/Painting/Rows/CheckerRows.h"
#include "Layers/Painting/Rows/GradientRows.h"
#include "Layers/Painting/Rows/PictureRows.h"
#include "Layers/Painting/Rows/Scanner.h"

namespace Platform {

namespace {

/// Transparent pixels for one use; their memory serves again.
class Buffer {
public:
    explicit Buffer(const PixelRect& area)
        : m_area(area)
    {
        // Nested groups hold several buffers at once, so each takes a vector out of the spare ones
        // and gives it back when it ends.
        if (!spare().empty()) {
            m_pixels.swap(spare().back());
            spare().pop_back();
        }
        // Clears what the last use left behind, while the vector keeps its memory.
        m_pixels.assign(std::size_t(area.width()) * area.height(), 0);
    }
    ~Buffer() { spare().push_back(std::move(m_pixels)); }
    Buffer(const Buffer&) = delete;
    Buffer& operator=(const Buffer&) = delete;

    // The canvas counts pixels as the outer one does: the corner of the area is the first pixel in
    // memory.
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

// One serves the whole thread, so no callback given to it here starts another scan; a group's
// content is finished before its clip is scanned.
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
    // With a corner at 10.3, a scale of 1 and a placement at 0.4, x is 10.7, which rounds to 11,
    // so the placement moves on to 0.7.
    const double x = box.minX() * placement.scale + placement.x, y = box.minY() * placement.scale + placement.y;
    return {placement.x + std::round(x) - x, placement.y + std::round(y) - y, placement.scale};
}

void paintShape(const PaintedShape& shape, Placement placement, const Canvas& canvas, Ink ink)
{
    if (shape.isOnWholePixels && placement.scale == 1)
        placement = onWholePixels(placement, shape.outline.box);
    if (const auto* color = std::get_if<CGColor>(&shape.paint)) {
        // Opacity goes into the colour once, so that the scans below have only coverage left to
        // apply.
        const QRgb pixel = pixelOf(color->withAlpha(color->alpha * ink.opacity));
        constexpr double narrow = 96; // pixels
        // The width counts in pixels of the canvas: at a scale of 2, a box 48 wide is still
        // narrow.
        if (shape.outline.box.width() * placement.scale <= narrow && shape.outline.rule == FillRule::winding) {
            scanner().scanRows(shape.outline, placement, canvas.area,
                [&](int x, int y, std::span<float> steps) { Pixels::cover(canvas.at(x, y), steps, pixel, ink.blend); });
            return;
        }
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
            // Coverage and opacity become one factor, so the colours are scaled once.
            part = Pixels::product(part, strength);
            if (count == 1 && ink.blend == Pixels::Blend::over) {
                *canvas.at(x, y) = Pixels::over(Pixels::scaled(rows.row(x, y, 1)[0], part), *canvas.at(x, y));
                return;
            }
            // A row provider fills at most `longest` pixels and overwrites them at the next call,
            // so each piece is drawn before the next is asked for. With 256 as the longest, a run
            // of 600 goes in pieces of 256, 256 and 88.
            for (const int end = x + count; x < end; x += rows.longest)
                Pixels::draw(canvas.at(x, y), rows.row(x, y, std::min(end - x, rows.longest)), part, ink.blend);
        });
    };
    if (const auto* gradient = std::get_if<GradientPaint>(&shape.paint))
        fill(GradientRows(*gradient, placement));
    else if (const auto* checker = std::get_if<CheckerPaint>(&shape.paint))
        fill(CheckerRows(*checker, placement));
    else
        fill(PictureRows(std::get<PicturePaint>(shape.paint), placement));
}

void paintGroup(const PaintedGroup& group, const Placement& outer, const Canvas& canvas, Ink ink)
{
    const Placement placement = outer.moved(group.origin.x, group.origin.y);
    const bool isWhole = !group.mask && !group.isMixture;
    const bool isPlain = ink.opacity == 1 && ink.blend == Pixels::Blend::over;
    // Fading items one by one would let lower ones show through those above, so a faded group
    // skips the buffer only if it is marked for that or its content is flat.
    if (isWhole && !group.clip && (isPlain || group.fadesInParts || group.content->isFlat())) {
        paint(*group.content, placement, canvas, ink);
        return;
    }
    const PixelRect visible = group.visiblePart(placement, canvas.area);
    const PixelRect area = visible.intersected(placement.pixels(group.content->box));
    if (area.isEmpty())
        return;
    // The clip is set here, because a whole and plain group without one has returned above. On
    // whole pixels it merely makes the canvas smaller.
    if (isWhole && isPlain && group.clip->isOnWholePixels(placement)) {
        paint(*group.content, placement, canvas.part(visible));
        return;
    }

    Buffer buffer(area);
    const Canvas picture = buffer.canvas();
    // Painted at full opacity, since the group's own is applied when the buffer is drawn; doing
    // both would fade it twice.
    paint(*group.content, placement, picture, {1, group.isMixture ? Pixels::Blend::add : Pixels::Blend::over});
    const auto rowOf = [](const Canvas& from, int x, int y, int count) {
        return std::span<const QRgb>(from.at(x, y), std::size_t(count));
    };
    if (group.mask) {
        // Covers the same area as the picture, so both rows start at the same x and match pixel by
        // pixel.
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

void paint(const DisplayList::Item& item, const Placement& placement, const Canvas& canvas, Ink ink)
{
    if (const auto* shape = std::get_if<PaintedShape>(&item.what))
        paintShape(*shape, placement, canvas, ink.with(shape->opacity, shape->blend));
    else if (const auto* group = std::get_if<PaintedGroup>(&item.what))
        paintGroup(*group, placement, canvas, ink.with(group->opacity));
    else if (const auto* particles = std::get_if<PaintedParticles>(&item.what))
        paintParticles(*particles, placement, canvas, ink.with(1, particles->blend));
}

void paint(const DisplayList& list, const Placement& placement, const Canvas& canvas, Ink ink)
{
    // Later items come out above earlier ones, so the order has to stay; those that do not touch
    // the canvas are skipped.
    for (const DisplayList::Item& item : list.items) {
        if (placement.touches(item.box, canvas.area))
            paint(item, placement, canvas, ink);
    }
}

}
