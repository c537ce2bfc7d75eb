#pragma once

#include "Layers/Painting/Outline.h"

#include <cstdint>

namespace Platform {

/// Finds how much of each pixel an outline covers, by exact areas. Rows do not depend on each other, so it makes no
/// difference into how many parts a picture is cut.
class Scanner {
public:
    /// Calls `run(x, y, count, coverage)` for each stretch of pixels of `clip` that are covered alike (1…255), from
    /// left to right and from top to bottom.
    template <class Run>
    void scan(const Outline& outline, const Placement& placement, const PixelRect& clip, Run&& run);

private:
    void begin(const PixelRect& area);
    void add(const Outline::Edge& edge);
    void addPart(int row, float left, float right, float height);
    void addCell(int row, int x, float value)
    {
        m_cells[std::size_t(row) * m_stride + x] += value;
        m_touched[std::size_t(row) * m_words + (x >> 6)] |= std::uint64_t(1) << (x & 63);
    }
    static unsigned coverage(float sum, FillRule rule);

    // For each pixel by how much the sum of all pixels to its left changes the coverage. All 0 between two scans.
    std::vector<float> m_cells;
    std::vector<std::uint64_t> m_touched; ///< a bit for each cell that may differ from 0
    PixelRect m_area;
    int m_stride = 0;
    int m_words = 0;
};

inline unsigned Scanner::coverage(float sum, FillRule rule)
{
    float part = std::abs(sum);
    if (rule == FillRule::evenOdd) {
        part -= 2 * std::floor(part / 2);
        part = std::min(part, 2 - part);
    }
    return unsigned(std::min(part, 1.0f) * 255 + 0.5f);
}

template <class Run>
void Scanner::scan(const Outline& outline, const Placement& placement, const PixelRect& clip, Run&& run)
{
    const PixelRect area = clip.intersected(placement.pixels(outline.box));
    if (area.isEmpty())
        return;
    begin(area);
    // Vertical places stay as they are on the whole picture: rounding then does not depend on where a part begins.
    const float scale = placement.scale, dx = placement.x - area.left, dy = placement.y;
    for (const auto& [x0, y0, x1, y1] : outline.edges)
        add({x0 * scale + dx, y0 * scale + dy, x1 * scale + dx, y1 * scale + dy});

    const int width = area.width();
    for (int row = 0; row < area.height(); ++row) {
        float* const cells = &m_cells[std::size_t(row) * m_stride];
        std::uint64_t* const touched = &m_touched[std::size_t(row) * m_words];
        float sum = 0;
        int x = 0;
        const auto runTo = [&](int end) {
            if (const unsigned part = x < end ? coverage(sum, outline.rule) : 0)
                run(area.left + x, area.top + row, end - x, part);
            x = end;
        };
        for (int word = 0; word < m_words; ++word) {
            for (std::uint64_t bits = touched[word]; bits != 0; bits &= bits - 1) {
                const int cell = word * 64 + __builtin_ctzll(bits);
                runTo(std::min(cell, width));
                sum += cells[cell];
                cells[cell] = 0;
            }
            touched[word] = 0;
        }
        runTo(width);
    }
}

}
