#include "Layers/Painting/Rows/Scanner.h"

#include <cstring>

namespace Platform {

namespace {

using Four = float __attribute__((vector_size(4 * sizeof(float))));

/// An edge that begins `offset` into the first of `cells` and ends before the fourth. To work out all four at once is
/// quicker than to ask which of them it crosses.
[[gnu::always_inline]] inline void addShortPart(float* cells, float offset, float width, float height)
{
    const Four reach = Four{1, 2, 3, 4} - offset; // from the edge's left end to the right side of each pixel
    const Four along = reach < width ? reach : width;
    const Four upTo = (along * along / (2 * width + 1e-20f) + (reach - along)) * height; // the area right of the edge
    const auto steps = [](Four sums) { return sums - __builtin_shufflevector(sums, Four{}, 4, 0, 1, 2); };
    Four values;
    std::memcpy(&values, cells, sizeof values);
    values += steps(steps(upTo));
    std::memcpy(cells, &values, sizeof values);
}

}

void Scanner::begin(const PixelRect& area)
{
    m_area = area;
    m_stride = area.width() + spareCells;
    m_words = (m_stride + 63) / 64;
    const auto cells = std::size_t(m_stride) * area.height();
    if (m_cells.size() < cells)
        m_cells.resize(cells);
    const auto words = std::size_t(m_words) * area.height();
    if (m_touched.size() < words)
        m_touched.resize(words);
}

template <bool marks> [[gnu::always_inline]] inline void Scanner::add(const Outline::Edge& edge)
{
    const float y0 = std::min(edge.y0, edge.y1), y1 = std::max(edge.y0, edge.y1);
    const float first = std::max(y0, float(m_area.top)), last = std::min(y1, float(m_area.bottom));
    if (!(first < last))
        return;
    const float direction = std::copysign(1.0f, edge.y1 - edge.y0);
    const float slope = (edge.x1 - edge.x0) / (edge.y1 - edge.y0);
    for (int y = int(first) - (first < float(int(first))); float(y) < last; ++y) {
        const float top = std::max(y0, float(y)), bottom = std::min(y1, float(y + 1));
        const float a = edge.x0 + (top - edge.y0) * slope, b = edge.x0 + (bottom - edge.y0) * slope;
        addPart<marks>(y - m_area.top, std::min(a, b), std::max(a, b), (bottom - top) * direction);
    }
}

/// An edge within one row of pixels, from `left` to `right` and of `height`, with its sign.
template <bool marks>
[[gnu::always_inline]] inline void Scanner::addPart(int row, float left, float right, float height)
{
    const float width = m_area.width();
    if (left >= width)
        return;
    if (left < 0) { // what lies left of the area covers all of it
        const float outside = right <= 0 ? 1 : left / (left - right);
        addCell<marks>(row, 0, height * outside);
        if (right <= 0)
            return;
        height *= 1 - outside;
        left = 0;
    }
    if (right > width) {
        height *= (width - left) / (right - left);
        right = width;
    }
    const int first = left;
    const float offset = left - first;
    if (!marks && right <= first + 3)
        return addShortPart(&m_cells[std::size_t(row) * m_stride + first], offset, right - left, height);
    if (right <= first + 1) {
        const float mean = (left + right) / 2 - first;
        addCell<marks>(row, first, height * (1 - mean));
        addCell<marks>(row, first + 1, height * mean);
        return;
    }
    // The area right of the edge grows by a triangle in the first pixel, evenly, and by a triangle in the last one.
    const int last = int(right) - (float(int(right)) == right);
    const float share = height / (right - left);
    const float firstArea = share * (1 - offset) * (1 - offset) / 2;
    const float rest = right - last;
    const float lastArea = share * rest * rest / 2;
    addCell<marks>(row, first, firstArea);
    if (last == first + 1) {
        addCell<marks>(row, last, height - firstArea - lastArea);
    } else {
        const float second = share * (1.5f - offset);
        addCell<marks>(row, first + 1, second - firstArea);
        for (int x = first + 2; x < last; ++x)
            addCell<marks>(row, x, share);
        addCell<marks>(row, last, height - second - share * (last - first - 2) - lastArea);
    }
    addCell<marks>(row, last + 1, lastArea);
}

template <bool marks> bool Scanner::addEdges(const Outline& outline, const Placement& placement, const PixelRect& clip)
{
    const PixelRect area = clip.intersected(placement.pixels(outline.box));
    if (area.isEmpty())
        return false;
    begin(area);
    // Vertical places stay as they are on the whole picture: rounding then does not depend on where a part begins.
    const float scale = placement.scale, dx = placement.x - area.left, dy = placement.y;
    const float top = area.top, bottom = area.bottom;
    for (const auto& [x0, y0, x1, y1] : outline.edges) {
        const float from = y0 * scale + dy, to = y1 * scale + dy;
        if (std::max(from, to) > top && std::min(from, to) < bottom) // most edges belong to other bands
            add<marks>({x0 * scale + dx, from, x1 * scale + dx, to});
    }
    return true;
}

template bool Scanner::addEdges<false>(const Outline&, const Placement&, const PixelRect&);
template bool Scanner::addEdges<true>(const Outline&, const Placement&, const PixelRect&);

}
