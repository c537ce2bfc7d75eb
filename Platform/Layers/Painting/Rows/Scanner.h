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

    /// For outlines so narrow that most of their pixels lie near an edge. Calls `row(x, y, steps)` for each row, as
    /// `Pixels::cover` wants it: `row` leaves all steps 0.
    template <class Row>
    void scanRows(const Outline& outline, const Placement& placement, const PixelRect& clip, Row&& row);

private:
    /// False when nothing of the outline lies in `clip`.
    template <bool marks> bool addEdges(const Outline& outline, const Placement& placement, const PixelRect& clip);
    void begin(const PixelRect& area);
    template <bool marks> void add(const Outline::Edge& edge);
    template <bool marks> void addPart(int row, float left, float right, float height);
    template <bool marks> void addCell(int row, int x, float value)
    {
        m_cells[std::size_t(row) * m_stride + x] += value;
        if constexpr (marks)
            m_touched[std::size_t(row) * m_words + (x >> 6)] |= std::uint64_t(1) << (x & 63);
    }
    static unsigned coverage(float sum, FillRule rule);

    static constexpr int spareCells = 3; ///< behind each row: so far an edge in its last pixel reaches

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
    if (!addEdges<true>(outline, placement, clip))
        return;
    const PixelRect area = m_area;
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

template <class Row>
void Scanner::scanRows(const Outline& outline, const Placement& placement, const PixelRect& clip, Row&& row)
{
    if (!addEdges<false>(outline, placement, clip))
        return;
    const std::size_t width = m_area.width();
    for (int y = m_area.top; y < m_area.bottom; ++y) {
        float* const cells = &m_cells[std::size_t(y - m_area.top) * m_stride];
        row(m_area.left, y, std::span(cells, width));
        std::fill_n(cells + width, spareCells, 0);
    }
}

}
