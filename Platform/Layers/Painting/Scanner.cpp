#include "Layers/Painting/Scanner.h"

namespace Platform {

void Scanner::begin(const PixelRect& area)
{
    m_area = area;
    m_stride = area.width() + 2; // an edge on the last pixel's right border reaches two cells further
    m_words = (m_stride + 63) / 64;
    const auto cells = std::size_t(m_stride) * area.height();
    if (m_cells.size() < cells)
        m_cells.resize(cells);
    const auto words = std::size_t(m_words) * area.height();
    if (m_touched.size() < words)
        m_touched.resize(words);
}

void Scanner::add(const Outline::Edge& edge)
{
    auto [x0, y0, x1, y1] = edge;
    float direction = 1;
    if (y0 > y1) {
        std::swap(x0, x1);
        std::swap(y0, y1);
        direction = -1;
    }
    const float first = std::max(y0, float(m_area.top)), last = std::min(y1, float(m_area.bottom));
    if (!(first < last))
        return;
    const float slope = (x1 - x0) / (y1 - y0);
    const int end = std::ceil(last);
    for (int y = std::floor(first); y < end; ++y) {
        const float top = std::max(y0, float(y)), bottom = std::min(y1, float(y + 1));
        const float a = x0 + (top - y0) * slope, b = x0 + (bottom - y0) * slope;
        addPart(y - m_area.top, std::min(a, b), std::max(a, b), (bottom - top) * direction);
    }
}

/// An edge within one row of pixels, from `left` to `right` and of `height`, with its sign.
void Scanner::addPart(int row, float left, float right, float height)
{
    const float width = m_area.width();
    if (left >= width)
        return;
    if (left < 0) { // what lies left of the area covers all of it
        const float outside = right <= 0 ? 1 : left / (left - right);
        addCell(row, 0, height * outside);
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
    if (right <= first + 1) {
        const float mean = (left + right) / 2 - first;
        addCell(row, first, height * (1 - mean));
        addCell(row, first + 1, height * mean);
        return;
    }
    // The area right of the edge grows by a triangle in the first pixel, evenly, and by a triangle in the last one.
    const int last = std::ceil(right) - 1;
    const float share = height / (right - left);
    const float firstArea = share * (1 - offset) * (1 - offset) / 2;
    const float rest = right - last;
    const float lastArea = share * rest * rest / 2;
    addCell(row, first, firstArea);
    if (last == first + 1) {
        addCell(row, last, height - firstArea - lastArea);
    } else {
        const float second = share * (1.5f - offset);
        addCell(row, first + 1, second - firstArea);
        for (int x = first + 2; x < last; ++x)
            addCell(row, x, share);
        addCell(row, last, height - second - share * (last - first - 2) - lastArea);
    }
    addCell(row, last + 1, lastArea);
}

}
