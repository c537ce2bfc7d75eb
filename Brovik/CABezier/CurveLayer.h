#pragma once

#include "CABezier/Point.h"
#include "Layers/CALayer.h"

namespace CAControls::Bezier {

/// A black curve through four points, cut off at the layer's bounds and sharp at every size and scale. The points and
/// the width can be animated, under the names in `animatableKeys`.
class CurveLayer : public CALayer {
public:
    static const LayerProperty<CGPoint> point0Key, point1Key, point2Key, point3Key;
    /// "point0" to "point3", and "lineWidth".
    static const QStringList& animatableKeys();

    CurveLayer();
    const Platform::LayerKind& kind() const override;

    /// Whether a new point or width comes about gradually, from what shows. Nothing else of this layer ever does.
    bool animatesPointChanges = false;

    CGPoint point(Point point) const;
    void setPoint(Point point, CGPoint location);
    double lineWidth() const;
    void setLineWidth(double width);

protected:
    bool movesByItself(const LayerPropertyInfo& property) const override;
};

}
