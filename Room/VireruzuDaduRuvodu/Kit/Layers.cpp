/*
 * Builds the room's recurring layers by configuring those of the layer kit. The gradient makers
 * build on one another: ovals and contact shadows start from `radialGlow`, shaded shapes from
 * `downward`, and a sheen from `across`. Callers get a layer with no parent and place it with
 * `addAll` or by themselves; only the sheen comes with an animation already running.
 */
#include "VireruzuDaduRuvodu/Kit/Layers.h"

#include "VireruzuDaduRuvodu/Kit/Animations.h"

namespace VireruzuDaduRuvodu::Kit {

void addAll(CALayer& layer, std::initializer_list<CALayerPtr> sublayers)
{
    for (const CALayerPtr& sublayer : sublayers)
        layer.addSublayer(sublayer);
}

CALayerPtr anchoredLayer(CGSize size, CGPoint anchor, CGPoint position)
{
    auto layer = plainLayer({{}, size});
    layer->setAnchorPoint(anchor);
    // The position is that of the anchor, so later scales and turns leave this point where it is.
    layer->setPosition(position);
    return layer;
}

std::shared_ptr<CATextLayer> label(const QString& text, const Font& font, const CGColor& color, const CGRect& frame)
{
    auto layer = std::make_shared<CATextLayer>(StyledText(text, font, color, TextAlignment::center), 2);
    layer->setFrame(frame);
    layer->setWrapped(false);
    return layer;
}

ShapeLayerPtr outline(const CGPath& path, const CGColor& color, double width, std::optional<CGColor> fill)
{
    auto layer = stroked(path, color, {.width = width, .cap = LineCap::round, .join = LineJoin::round});
    layer->setFill(fill);
    return layer;
}

GradientLayerPtr downward(std::vector<CGColor> colors, const CGRect& frame)
{
    // Unit points have y up, so the gradient starts at 1, the top.
    return gradientLayer(frame, {std::move(colors)}, {0.5, 1}, {0.5, 0});
}

GradientLayerPtr across(std::vector<CGColor> colors, const CGRect& frame)
{
    return gradientLayer(frame, {std::move(colors)}, {0, 0.5}, {1, 0.5});
}

GradientLayerPtr radialGlow(std::vector<CGColor> colors, const CGRect& frame)
{
    return radialGradientLayer(frame, {std::move(colors)});
}

GradientLayerPtr shadedOval(std::vector<CGColor> colors, const CGRect& frame)
{
    auto layer = radialGlow(std::move(colors), frame);
    layer->setMask(ellipseLayer(layer->bounds(), CGColor::black()));
    return layer;
}

GradientLayerPtr shadedBall(const CGRect& frame, const CGGradient& shades, CGPoint light, CGPoint reach)
{
    auto layer = radialGradientLayer(frame, shades, light, reach);
    // Half the width makes a disc only if `frame` is square.
    layer->setCornerRadius(frame.width() / 2);
    return layer;
}

CALayerPtr shadedShape(const CGPath& path, std::vector<CGColor> colors, const CGRect& frame)
{
    // The mask lives in the layer's own coordinates: with a frame at (100, 40), the path's point
    // (110, 50) becomes (10, 10).
    const auto intoFrame = CGAffineTransform::translation(-frame.minX(), -frame.minY());
    return maskedBy(path.transformed(intoFrame), downward(std::move(colors), frame));
}

GradientLayerPtr contactShadow(const CGRect& frame, double alpha)
{
    // Both ends have the same hue and differ in alpha alone, so the rim fades without a change of
    // colour.
    constexpr CGColor plum{0.1, 0.03, 0.1};
    return radialGlow({plum.withAlpha(alpha), plum.withAlpha(0)}, frame);
}

void glow(CALayer& layer, const CGColor& color, double radius, double opacity)
{
    layer.setShadow(color, opacity, radius, {});
}

GradientLayerPtr sheen(CGSize size, double period, double delay)
{
    const auto [width, height] = size;
    // For a width of 100 the band is 22 wide and waits around x = -30, outside the surface. The
    // extra height keeps its ends out of sight when it is tilted.
    auto band = across({CGColor::white(0), CGColor::white(0.55), CGColor::white(0)},
        CGRect::around({-0.3 * width, 0.5 * height}, {0.22 * width, 1.6 * height}));
    band->setTransform(CATransform3D::rotation(-0.35));
    // Crosses in the first 22% of the period and rests beyond the far side for the remainder: with
    // a period of 5, it moves for 1.1 seconds.
    ambient(*band, easedKeyframes("position.x", {-0.3 * width, 1.3 * width, 1.3 * width}, {0, 0.22, 1}, period, delay));
    return band;
}

void sweepOnce(CALayer& sheen, double width)
{
    // Takes the same way as the ambient crossing, under a "reveal." key, so that one stays in
    // place beneath it.
    reveal(sheen, basic("position.x", -0.3 * width, 1.3 * width, 0.8));
}

}
