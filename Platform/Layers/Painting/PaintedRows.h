#pragma once

#include "Layers/Painting/DisplayList.h"

#include <mutex>

namespace Platform {

/// What shows of a tree from frame to frame. Rows of pixels on which nothing changes are kept, and copied instead of
/// painted again. The picture is the same either way.
class PaintedRows {
public:
    void paint(const std::shared_ptr<const DisplayList>& list, const Canvas& canvas, QRgb background);

private:
    std::mutex m_mutex;
    std::shared_ptr<const DisplayList> m_list; ///< painted last
    PixelRect m_area;
    QRgb m_background = 0;
    std::vector<QRgb> m_pixels;
    std::vector<char> m_isKept; ///< for each band
};

}
