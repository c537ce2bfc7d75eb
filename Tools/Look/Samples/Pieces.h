#pragma once

#include "Layers/CAShapeLayer.h"
#include "Samples/Sample.h"

/// What the scenes of the samples are put together from.
namespace Pieces {

constexpr CGColor ink = CGColor::hex(0x23262b);
constexpr CGColor faint = CGColor::hex(0xb9bec7);
constexpr CGColor blue = CGColor::hex(0x2f6fde);
constexpr CGColor orange = CGColor::hex(0xf08a24);
constexpr CGColor green = CGColor::hex(0x2fa05a);
constexpr CGColor red = CGColor::hex(0xd5453b);

CALayerPtr box(const CGRect& frame, std::optional<CGColor> color);
std::shared_ptr<CAShapeLayer> disc(CGPoint center, double radius, const CGColor& color);
/// An outline without a fill.
std::shared_ptr<CAShapeLayer> outline(const CGPath& path, const CGColor& color, double width = 1);
/// A small cross that marks a point.
std::shared_ptr<CAShapeLayer> cross(CGPoint point, const CGColor& color = red);
CALayerPtr label(const QString& text, const CGRect& frame, double size = 10, const CGColor& color = ink,
    Platform::TextAlignment alignment = Platform::TextAlignment::left, const QString& font = Platform::Face::system);
/// A picture that shows when it is turned, mirrored or blurred: an F on chequered paper, `side` pixels wide.
CGImage letterPicture(int side = 32);

/// A scene at several moments, side by side, each with its time below.
void film(CALayer& stage, const std::vector<double>& moments, const std::function<void(CALayer& scene)>& build);
/// Shows `layer` as it is and as it was `delay`, 2 × `delay` … seconds ago, fainter and fainter.
void addTrail(CALayer& stage, const CALayerPtr& layer, int count, double delay);

}
