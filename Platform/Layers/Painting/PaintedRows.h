#pragma once

#include "Layers/Painting/DisplayList.h"

#include <mutex>

namespace Platform {

/// What shows of a tree from frame to frame. Each band of rows keeps a picture of what lies still at its bottom, and
/// paints only what comes above that. The picture is the same either way.
class PaintedRows {
public:
    void paint(const std::shared_ptr<const DisplayList>& list, const Canvas& canvas, QRgb background);

private:
    /// An item that goes straight onto a band.
    struct Step {
        const DisplayList::Item* item;
        Placement placement;
        PixelRect clip;

        bool operator==(const Step& other) const;
    };
    struct Band {
        std::vector<Step> steps; ///< of the last frame
        std::vector<QRgb> pixels; ///< after the first `kept` of them
        std::size_t kept = 0;
        std::size_t still = 0; ///< how many have stayed the same through the last `watched` frames
        int watched = 0;

        void paint(const DisplayList& list, const Canvas& rows, QRgb background);
        bool findsMoreToKeep(std::size_t same);
    };
    static void findSteps(
        const DisplayList& list, const Placement& placement, const PixelRect& area, std::vector<Step>& steps);

    std::mutex m_mutex;
    std::shared_ptr<const DisplayList> m_list; ///< painted last; holds the items of the steps
    PixelRect m_area;
    QRgb m_background = 0;
    std::vector<Band> m_bands;
};

}
