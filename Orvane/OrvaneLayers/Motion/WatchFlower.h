#pragma once

#include "OrvaneLayers/Kit/Shapes.h"

namespace Orvane {

/// Twelve petals open. Eleven wither, and the first becomes the case of a watch that shows ten past ten.
class WatchFlower {
public:
    /// All of it fits into a circle of diameter `size`.
    WatchFlower(CGPoint center, double size);

    const CALayerPtr& layer() const { return m_layer; }
    /// Plays from the beginning. The second hand goes on for ever.
    void bloom() const;

private:
    void addFace();

    double m_watchSize;
    CALayerPtr m_layer;
    CALayerPtr m_crown;
    std::vector<ShapeLayerPtr> m_petals;
    CALayerPtr m_face;
    CALayerPtr m_hourHand;
    CALayerPtr m_minuteHand;
    CALayerPtr m_secondHand;
};

}
