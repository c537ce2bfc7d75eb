/*
 * Gives the layer a kind that draws nothing of its own, hands its sublayers to the frame builder
 * and is no plane.
 */
#include "Layers/CATransformLayer.h"

#include "Layers/Frames/FrameBuilder.h"

using namespace Platform;

const LayerKind& CATransformLayer::kind() const
{
    static constexpr LayerKind kind{
        .name = "CATransformLayer",
        .show = [](const LayerNode& node, const LayerValues& shown, double time,
                    FrameBuilder& builder) { builder.addSublayers(node, shown, time); },
        .isPlane = false,
    };
    return kind;
}
