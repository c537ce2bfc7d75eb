#pragma once

#include "Graphics/Faces.h"
#include "LayerKit/Makers.h"
#include "LayerKit/Motion.h"
#include "Layers/CATextLayer.h"

namespace VireruzuDaduRuvodu {

using namespace Platform;
using namespace Platform::LayerKit;

/// The layers that recur in the room. None of them is added to another unless it says so.
namespace Kit {

/// Adds `sublayers` to `layer`, the first at the back.
void addAll(CALayer& layer, std::initializer_list<CALayerPtr> sublayers);

/// An empty layer of `size` whose `anchor`, a unit point, lies at `position`.
CALayerPtr anchoredLayer(CGSize size, CGPoint anchor, CGPoint position);
/// Centred text that hangs from the top of `frame`, and breaks only where it says so.
std::shared_ptr<CATextLayer> label(const QString& text, const Font& font, const CGColor& color, const CGRect& frame);

/// A line with round joins and caps, around `fill` if there is one.
ShapeLayerPtr outline(const CGPath& path, const CGColor& color, double width, std::optional<CGColor> fill = {});

/// The first colour at the top, or at the left.
GradientLayerPtr downward(std::vector<CGColor> colors, const CGRect& frame);
GradientLayerPtr across(std::vector<CGColor> colors, const CGRect& frame);
/// The first colour in the middle, the last on the ellipse within `frame`.
GradientLayerPtr radialGlow(std::vector<CGColor> colors, const CGRect& frame);
/// The same, cut to that ellipse.
GradientLayerPtr shadedOval(std::vector<CGColor> colors, const CGRect& frame);
/// A disc that is shaded outward from `light` as far as `reach`, both unit points.
GradientLayerPtr shadedBall(
    const CGRect& frame, const CGGradient& shades, CGPoint light = {0.5, 0.5}, CGPoint reach = {1, 1});
/// `path`, filled with `colors` that run down `frame`. Both are in the coordinates of the layer that it is added to.
CALayerPtr shadedShape(const CGPath& path, std::vector<CGColor> colors, const CGRect& frame);
/// The soft dark pool beneath something that stands on the floor.
GradientLayerPtr contactShadow(const CGRect& frame, double alpha);
/// A shadow that shines: all around the layer, in `color`.
void glow(CALayer& layer, const CGColor& color, double radius, double opacity = 1);

/// A band of light that crosses a surface of `size` once in each `period`. Add it to a layer that clips.
GradientLayerPtr sheen(CGSize size, double period, double delay);
/// A reveal: sends a `sheen` across its surface at once.
void sweepOnce(CALayer& sheen, double width);

}

}
