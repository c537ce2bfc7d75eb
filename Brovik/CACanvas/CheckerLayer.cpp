/*
 * Draws a checkerboard over the layer's bounds with a single builder call. Colour and side are
 * layer properties, written by setSquares and read by show for each frame.
 */
#include "CACanvas/CheckerLayer.h"

#include "Layers/Frames/FrameBuilder.h"

namespace CAControls::Canvas {

namespace {

// Clear by default, so no squares are seen until setSquares gives a colour.
const LayerProperty<CGColor> colorKey{"squareColor", CGColor::clear()};
const LayerProperty<double> sideKey{"squareSide", 1};

void show(const Platform::LayerNode& node, const LayerValues& shown, double time, Platform::FrameBuilder& builder)
{
    builder.checkerboard(shown.get(CALayer::boundsKey), shown.get(colorKey), shown.get(sideKey));
    builder.addSublayers(node, shown, time);
}

}

const Platform::LayerKind& CheckerLayer::kind() const
{
    static constexpr Platform::LayerKind kind{"CheckerLayer", show};
    return kind;
}

void CheckerLayer::setSquares(const CGColor& color, double side)
{
    set(colorKey, color);
    set(sideKey, side);
}

}
