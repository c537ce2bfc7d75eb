/*
 * Draws particles, each a small picture that may be turned, stretched and tinted. For each
 * particle a stamp picks the fitting size of the picture and works out how places in it change
 * from pixel to pixel; rows are then read through it, tinted and blended onto the canvas.
 */
#include "Layers/Painting/Particles.h"

#include "Layers/Painting/Rows/PictureReader.h"

#include <array>

namespace Platform {

namespace {

/// One picture that flies, ready to be read at any pixel.
class Stamp {
public:
    Stamp(const PaintedParticles::Particle& particle, std::span<const PictureReader> sizes, const Placement& placement)
        : m_center(particle.center * placement.scale + CGPoint{placement.x, placement.y})
    {
        const CGPoint across = particle.acrossPicture * placement.scale, down = particle.downPicture * placement.scale;
        // The signed area the picture covers, in pixels. Close to zero it cannot be divided by;
        // the stamp then keeps its empty area, so no row is read through the unset picture.
        const double area = across.x * down.y - across.y * down.x;
        if (std::abs(area) < 1e-3)
            return;
        // Expects at least one size, the largest first. For 40 × 40 pixels, a picture of 64 × 64
        // has 4096, more than 3200, and is passed over; one of 32 × 32 stays.
        while (sizes.size() > 1 && sizes[0].width() * sizes[0].height() > 2 * std::abs(area))
            sizes = sizes.subspan(1);
        m_picture = &sizes[0];
        // The inverse of the way from picture to canvas: a picture 64 wide drawn upright on 32
        // pixels moves on by 2 for each.
        m_stepX = CGPoint{down.y * m_picture->width(), -across.y * m_picture->height()} * (1 / area);
        m_stepY = CGPoint{-down.x * m_picture->width(), across.x * m_picture->height()} * (1 / area);
        const CGSize size{std::abs(across.x) + std::abs(down.x), std::abs(across.y) + std::abs(down.y)};
        m_area = Placement{}.pixels(CGRect::around(m_center, size));
    }

    const PixelRect& area() const { return m_area; }

    void read(int x, int y, std::span<QRgb> row) const
    {
        using Reader = PictureReader;
        const CGPoint way = CGPoint{x + 0.5, y + 0.5} - m_center;
        // Places count from the middle of the first pixel, so the centre of 64 pixels is at 31.5.
        const CGPoint place = m_stepX * way.x + m_stepY * way.y
            + CGPoint{(m_picture->width() - 1) / 2.0, (m_picture->height() - 1) / 2.0};
        m_picture->read(
            {Reader::part(place.x), Reader::part(m_stepX.x)}, {Reader::part(place.y), Reader::part(m_stepX.y)}, row);
    }

private:
    CGPoint m_center;
    const PictureReader* m_picture = nullptr;
    CGPoint m_stepX{}; ///< how the place in the picture changes with x and with y
    CGPoint m_stepY{};
    PixelRect m_area{};
};

}

void paintParticles(const PaintedParticles& particles, const Placement& placement, const Canvas& canvas, Ink ink)
{
    // Filled before the first stamp, which keeps a pointer into it.
    std::vector<PictureReader> sizes;
    for (const CGImage& picture : particles.sizes)
        sizes.emplace_back(picture.pixels());
    std::array<QRgb, 256> row;
    for (const PaintedParticles::Particle& particle : particles.particles) {
        const Stamp stamp(particle, sizes, placement);
        const PixelRect area = stamp.area().intersected(canvas.area);
        const QRgb tint = pixelOf(particle.tint.withAlpha(particle.tint.alpha * ink.opacity));
        for (int y = area.top; y < area.bottom; ++y) {
            for (int x = area.left; x < area.right; x += int(row.size())) {
                const std::span<QRgb> part(row.data(), std::min<std::size_t>(row.size(), area.right - x));
                stamp.read(x, y, part);
                Pixels::tint(part, tint);
                Pixels::draw(canvas.at(x, y), part, 255, ink.blend);
            }
        }
    }
}

}
