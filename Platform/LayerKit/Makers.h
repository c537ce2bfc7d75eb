#pragma once

#include "Graphics/CGGradient.h"
#include "Layers/CAEmitterLayer.h"
#include "Layers/CAGradientLayer.h"
#include "Layers/CAReplicatorLayer.h"
#include "Layers/CAShapeLayer.h"

/// Short ways to make layers. `Motion.h` has those to move them.
namespace Platform::LayerKit {

using ShapeLayerPtr = std::shared_ptr<CAShapeLayer>;
using GradientLayerPtr = std::shared_ptr<CAGradientLayer>;
using ReplicatorLayerPtr = std::shared_ptr<CAReplicatorLayer>;
using EmitterLayerPtr = std::shared_ptr<CAEmitterLayer>;

/// Adds `layer` to `parent` and hands it on: `auto dot = addTo(*root, disc(center, 8, color));`
template <class Layer> std::shared_ptr<Layer> addTo(CALayer& parent, std::shared_ptr<Layer> layer)
{
    parent.addSublayer(layer);
    return layer;
}

/// A layer without a look of its own, or a plain coloured one.
CALayerPtr plainLayer(const CGRect& frame, std::optional<CGColor> background = {}, double cornerRadius = 0);
/// A plain layer whose short sides are half circles, and one that is all round.
CALayerPtr pill(const CGRect& frame, const CGColor& color);
CALayerPtr disc(CGPoint center, double diameter, const CGColor& color);
CALayerPtr pictureLayer(const CGRect& frame, const CGImage& picture, ContentsGravity gravity = ContentsGravity::resize);

/// A filled path, in the coordinates of the layer that it is added to.
ShapeLayerPtr filled(const CGPath& path, const CGColor& color);
/// A path drawn as a line, without a fill.
ShapeLayerPtr stroked(const CGPath& path, const CGColor& color, const LineStyle& style = {});
/// An ellipse that fills its frame, and so turns and grows about its middle.
ShapeLayerPtr ellipseLayer(const CGRect& frame, const CGColor& color);

/// Points are unit points of the frame: unless told otherwise the first colour is at the bottom, or in the middle.
GradientLayerPtr gradientLayer(
    const CGRect& frame, const CGGradient& gradient, CGPoint start = {0.5, 0}, CGPoint end = {0.5, 1});
GradientLayerPtr radialGradientLayer(
    const CGRect& frame, const CGGradient& gradient, CGPoint center = {0.5, 0.5}, CGPoint corner = {1, 1});

/// Shows its sublayers `count` times, each one `step` further and `delay` seconds behind.
ReplicatorLayerPtr replicatorLayer(const CGRect& frame, int count, const CATransform3D& step, double delay = 0);
/// `setEmitter` says where its particles are born.
EmitterLayerPtr emitterLayer(const CGRect& frame, std::vector<CAEmitterCell> cells, double birthRate = 1);

/// `layer`, of which now only shows what lies inside `path`, in the layer's own coordinates.
CALayerPtr maskedBy(const CGPath& path, const CALayerPtr& layer);

/// `segments` straight lines through the points that `pointAt` gives from 0 to 1.
CGPath plotted(int segments, const std::function<CGPoint(double)>& pointAt);

/// Has all that is drawn in a subtree drawn anew at `scale` pixels a point, before it is shown larger.
void sharpen(CALayer& layer, double scale);

struct MiddleStop {
    double location; ///< as a part of the radius
    double alpha;
};
/// A soft round dot, white in its middle and clear at its edge: for particles and glows.
CGImage softDot(int pixels, std::optional<MiddleStop> middle = {});

/// `hue` goes once round from red at 0 to red at 1.
CGColor colorFromHue(double hue, double saturation, double brightness, double alpha = 1);

}
