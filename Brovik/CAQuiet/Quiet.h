#pragma once

#include "CAControlsNamespace/CAControls.h"
#include "Layers/CAReplicatorLayer.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATextLayer.h"
#include "Layers/CATransaction.h"

/// Layers for what follows the pointer: no change of theirs moves by itself, whatever the transaction says. Animations
/// that are added to them play as on any layer.
namespace CAControls::Quiet {

template <class Base> class Still : public Base {
protected:
    bool movesByItself(const LayerPropertyInfo&) const override { return false; }
};

using ReplicatorLayer = Still<CAReplicatorLayer>;
using ShapeLayer = Still<CAShapeLayer>;
using TextLayer = Still<CATextLayer>;

class Layer : public Still<CALayer> {
protected:
    /// The place to arrange sublayers. What it changes jumps, also on layers that are not quiet.
    virtual void layoutLayers() { }

    void layoutSublayers() override
    {
        CALayer::layoutSublayers();
        const CATransaction quiet{{.disableActions = true}};
        layoutLayers();
    }
};

}
