#pragma once

#include <QTransform>
#include <algorithm>

namespace Platform {

/// Whole pixels, y down. The right and bottom edges lie behind the last pixel.
struct PixelRect {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    bool operator==(const PixelRect&) const = default;
    int width() const { return right - left; }
    int height() const { return bottom - top; }
    bool isEmpty() const { return right <= left || bottom <= top; }
    PixelRect moved(int dx, int dy) const { return {left + dx, top + dy, right + dx, bottom + dy}; }
    PixelRect intersected(const PixelRect& other) const
    {
        return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
            std::min(bottom, other.bottom)};
    }
};

/// Whether pixels stay as large as they are, and upright: they may only move.
inline bool keepsPixels(const QTransform& transform)
{
    const auto isNear = [](double a, double b) { return std::abs(a - b) < 1e-4; };
    return transform.isAffine() && isNear(transform.m11(), 1) && isNear(transform.m22(), 1)
        && isNear(transform.m12(), 0) && isNear(transform.m21(), 0);
}

}
