#include "Layers/Painting/Particles.h"

#include <array>

namespace {

/// One picture that flies, ready to be read at any pixel.
class Stamp {
public:
    Stamp(const PaintedParticles::Particle& particle, const std::vector<CGImage>& sizes, const Placement& placement)
        : m_center(particle.center * placement.scale + CGPoint{placement.x, placement.y})
    {
        const CGPoint a = particle.acrossPicture * placement.scale, d = particle.downPicture * placement.scale;
        const double area = a.x * d.y - a.y * d.x;
        if (std::abs(area) < 1e-3)
            return;
        std::size_t size = 0;
        while (size + 1 < sizes.size() && sizes[size].width() * sizes[size].height() > 2 * std::abs(area))
            ++size;
        m_pixels = &sizes[size].pixels();
        const double width = m_pixels->width(), height = m_pixels->height();
        m_u = {d.y / area * width, -d.x / area * width};
        m_v = {-a.y / area * height, a.x / area * height};
        // The outermost pixels fade towards nothing, which takes one more of them on each side.
        const double x = (std::abs(a.x) * (1 + 1 / width) + std::abs(d.x) * (1 + 1 / height)) / 2;
        const double y = (std::abs(a.y) * (1 + 1 / width) + std::abs(d.y) * (1 + 1 / height)) / 2;
        m_area = Placement{}.pixels(CGRect::around(m_center, {2 * x, 2 * y}));
    }

    const PixelRect& area() const { return m_area; }

    void read(int x, int y, std::span<QRgb> row) const
    {
        const CGPoint from = CGPoint{x + 0.5, y + 0.5} - m_center;
        // In parts of 256 of the picture's pixels, counted from the middle of the first one.
        const auto start = [&from](CGPoint step, int length) {
            return std::int32_t(std::lround((from.x * step.x + from.y * step.y + length / 2.0 - 0.5) * 65536));
        };
        std::int32_t u = start(m_u, m_pixels->width()), v = start(m_v, m_pixels->height());
        const auto stepU = std::int32_t(std::lround(m_u.x * 65536)), stepV = std::int32_t(std::lround(m_v.x * 65536));
        for (QRgb& pixel : row) {
            pixel = at(u, v);
            u += stepU;
            v += stepV;
        }
    }

private:
    QRgb at(std::int32_t u, std::int32_t v) const
    {
        const int x = u >> 16, y = v >> 16;
        const auto texel = [this](int x, int y) -> QRgb {
            const bool isInside
                = unsigned(x) < unsigned(m_pixels->width()) && unsigned(y) < unsigned(m_pixels->height());
            return isInside ? reinterpret_cast<const QRgb*>(m_pixels->constScanLine(y))[x] : 0;
        };
        const unsigned partX = u >> 8 & 255, partY = v >> 8 & 255;
        return Pixels::mixed(Pixels::mixed(texel(x, y), texel(x + 1, y), partX),
            Pixels::mixed(texel(x, y + 1), texel(x + 1, y + 1), partX), partY);
    }

    CGPoint m_center;
    const QImage* m_pixels = nullptr;
    CGPoint m_u{}; ///< how the place in the picture changes with x and y
    CGPoint m_v{};
    PixelRect m_area{};
};

}

void paintParticles(const PaintedParticles& particles, const Placement& placement, const Canvas& canvas, Ink ink)
{
    std::array<QRgb, 256> row;
    for (const PaintedParticles::Particle& particle : particles.particles) {
        const Stamp stamp(particle, particles.sizes, placement);
        const PixelRect area = stamp.area().intersected(canvas.area);
        const QRgb tint = particle.tint.withAlpha(particle.tint.alpha * ink.opacity).toQColor().rgba();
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
