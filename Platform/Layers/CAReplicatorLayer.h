#pragma once

#include "Layers/CALayer.h"

/// Shows its sublayers several times: copy k moved k times by the instance transform (about the layer's centre), with
/// its motion k delays behind, and its colours multiplied by the instance colour and k times the offsets.
class CAReplicatorLayer : public CALayer {
public:
    static const LayerProperty<double> instanceCountKey;
    static const LayerProperty<double> instanceDelayKey;
    static const LayerProperty<CATransform3D> instanceTransformKey;
    static const LayerProperty<CGColor> instanceColorKey;
    static const LayerProperty<double> instanceRedOffsetKey;
    static const LayerProperty<double> instanceGreenOffsetKey;
    static const LayerProperty<double> instanceBlueOffsetKey;
    static const LayerProperty<double> instanceAlphaOffsetKey;

    const Platform::LayerKind& kind() const override;

    void setInstanceCount(int count) { set(instanceCountKey, double(count)); }
    void setInstanceDelay(double seconds) { set(instanceDelayKey, seconds); }
    void setInstanceTransform(const CATransform3D& transform) { set(instanceTransformKey, transform); }
    void setInstanceColor(const CGColor& color) { set(instanceColorKey, color); }
    /// What each copy has more of each part of the colour than the one before.
    void setInstanceOffsets(double red, double green, double blue, double alpha);
};
