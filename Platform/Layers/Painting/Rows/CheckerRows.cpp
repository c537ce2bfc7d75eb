#include "Layers/Painting/Rows/CheckerRows.h"

#include "Core/WithAVX2.h"

namespace Platform {

namespace {

/// Stripes along a row of pixels: 1 on the even ones, −1 on the odd ones, and between where a pixel has of both. A
/// checkerboard is the product of two such.
class Stripes {
public:
    /// All in stripes: where the first pixel lies, and how far it is to the one on its right and to the one below.
    Stripes(double start, double right, double below)
        : m_start(phase(start - 0.5))
        , m_step(phase(right))
    {
        const double width = std::max(std::sqrt(right * right + below * below), 1e-6); // of a pixel
        m_slope = float(2 / width / stripe);
        m_reach = std::int32_t(std::clamp(std::min(width, 2 - width), 0.0, 1.0) * stripe / 2);
    }

    float at(std::uint32_t pixel) const
    {
        const auto fromMiddle = std::int32_t(m_start + pixel * m_step); // of an even stripe
        const std::int32_t inside = (1 << 30) - (fromMiddle ^ fromMiddle >> 31);
        return float(std::min(std::max(inside, -m_reach), m_reach)) * m_slope;
    }

private:
    /// Two stripes fill 32 bits, so that places repeat by themselves.
    static constexpr float stripe = 1u << 31;
    static std::uint32_t phase(double place)
    {
        return std::uint32_t(std::llround((place - 2 * std::floor(place / 2)) * stripe));
    }

    std::uint32_t m_start, m_step;
    std::int32_t m_reach; ///< further from an edge, a pixel does not change any more
    float m_slope;
};

/// Fills whole groups of eight, which the compiler works out at once.
WITH_AVX2 void fillRow(QRgb* colors, std::uint32_t count, const Stripes across, const Stripes down, QRgb color)
{
    for (std::uint32_t first = 0; first < count; first += 8, colors += 8) {
        for (std::uint32_t i = 0; i < 8; ++i)
            colors[i] = Pixels::scaled(color, int(across.at(first + i) * down.at(first + i) * 127.5f + 128));
    }
}

}

CheckerRows::CheckerRows(const CheckerPaint& paint, const Placement& placement)
    : m_toSquares(placement.toList() * paint.toSquares)
    , m_color(pixelOf(paint.color))
{
}

std::span<const QRgb> CheckerRows::row(int x, int y, int count)
{
    // In perspective a row does not go on evenly, but a short piece of it nearly does.
    const int piece = m_toSquares.isAffine() ? count : 8;
    for (int done = 0; done < count; done += piece) {
        const QPointF pixel(x + done + 0.5, y + 0.5), start = m_toSquares.map(pixel);
        const QPointF right = m_toSquares.map(pixel + QPointF(1, 0)) - start;
        const QPointF below = m_toSquares.map(pixel + QPointF(0, 1)) - start;
        fillRow(&m_colors[done], piece, {start.x(), right.x(), below.x()}, {start.y(), right.y(), below.y()}, m_color);
    }
    return {m_colors.data(), std::size_t(count)};
}

}
