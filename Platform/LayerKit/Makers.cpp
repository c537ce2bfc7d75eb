/*
 * Makes layers that are set up in one call, and a few things to fill them with: paths, dots and
 * colours. The makers build on one another: round shapes are plain layers with a fitting corner
 * radius, ellipses and masks are filled paths, and a radial gradient starts out as a linear one. A
 * new layer has no parent yet, so the caller adds it to a tree. `maskedBy` and `sharpen` instead
 * change layers that the caller already has.
 */
#include "LayerKit/Makers.h"

#include "Graphics/CGContext.h"

namespace Platform::LayerKit {

CALayerPtr plainLayer(const CGRect& frame, std::optional<CGColor> background, double cornerRadius)
{
    auto layer = std::make_shared<CALayer>();
    layer->setFrame(frame);
    layer->setBackgroundColor(background);
    layer->setCornerRadius(cornerRadius);
    return layer;
}

ShapeLayerPtr filled(const CGPath& path, const CGColor& color)
{
    auto layer = std::make_shared<CAShapeLayer>();
    layer->setPath(path);
    layer->setFill(color);
    return layer;
}

ShapeLayerPtr stroked(const CGPath& path, const CGColor& color, const LineStyle& style)
{
    auto layer = std::make_shared<CAShapeLayer>();
    layer->setPath(path);
    layer->setFill({});
    layer->setStroke(color);
    layer->setLine(style);
    return layer;
}

CALayerPtr pill(const CGRect& frame, const CGColor& color)
{
    // Half of the shorter side: a frame of 40 by 10 gets a radius of 5. With equal sides this is a
    // circle, which `disc` relies on.
    return plainLayer(frame, color, std::min(frame.width(), frame.height()) / 2);
}

CALayerPtr disc(CGPoint center, double diameter, const CGColor& color)
{
    return pill(CGRect::around(center, {diameter, diameter}), color);
}

ShapeLayerPtr ellipseLayer(const CGRect& frame, const CGColor& color)
{
    // The path starts at zero, as the frame already brings the place; using the frame's origin in
    // both would shift the ellipse twice.
    auto layer = filled(CGPath::ellipse({{}, frame.size}), color);
    layer->setFrame(frame);
    return layer;
}

CALayerPtr pictureLayer(const CGRect& frame, const CGImage& picture, ContentsGravity gravity)
{
    auto layer = plainLayer(frame);
    layer->setContents(picture);
    layer->setContentsGravity(gravity);
    return layer;
}

GradientLayerPtr gradientLayer(const CGRect& frame, const CGGradient& gradient, CGPoint start, CGPoint end)
{
    auto layer = std::make_shared<CAGradientLayer>();
    layer->setFrame(frame);
    layer->setColors(gradient.colors, gradient.locations);
    layer->setAxis(start, end);
    return layer;
}

GradientLayerPtr radialGradientLayer(const CGRect& frame, const CGGradient& gradient, CGPoint center, CGPoint corner)
{
    // The default axis set here gives way to the centre and corner in the next step.
    auto layer = gradientLayer(frame, gradient);
    layer->setRadial(center, corner);
    return layer;
}

ReplicatorLayerPtr replicatorLayer(const CGRect& frame, int count, const CATransform3D& step, double delay)
{
    auto layer = std::make_shared<CAReplicatorLayer>();
    layer->setFrame(frame);
    layer->setInstanceCount(count);
    layer->setInstanceTransform(step);
    layer->setInstanceDelay(delay);
    return layer;
}

EmitterLayerPtr emitterLayer(const CGRect& frame, std::vector<CAEmitterCell> cells, double birthRate)
{
    auto layer = std::make_shared<CAEmitterLayer>();
    layer->setFrame(frame);
    layer->setBirthRate(birthRate);
    layer->setCells(std::move(cells));
    return layer;
}

CALayerPtr maskedBy(const CGPath& path, const CALayerPtr& layer)
{
    // Changes the layer it is given and hands back the same one. The path is filled opaque, so
    // what lies inside shows in full.
    layer->setMask(filled(path, CGColor::black()));
    return layer;
}

CGPath plotted(int segments, const std::function<CGPoint(double)>& pointAt)
{
    // Gives one point more than there are segments: 4 segments ask for 0, 0.25, 0.5, 0.75 and 1.
    // The path is not closed, and with no segments it holds just its starting point.
    CGPath path = CGPath().moveTo(pointAt(0));
    for (int i = 1; i <= segments; ++i)
        path.lineTo(pointAt(double(i) / segments));
    return path;
}

void sharpen(CALayer& layer, double scale)
{
    layer.setContentsScale(scale);
    // Reaches the sublayers that are there now; those added later need a call of their own.
    for (const CALayerPtr& child : layer.sublayers())
        sharpen(*child, scale);
}

CGImage softDot(int pixels, std::optional<MiddleStop> middle)
{
    // Both ends are white and only the alpha falls, so the edge fades without turning grey.
    CGGradient fade{{CGColor::white(), CGColor::white(0)}};
    // The locations have to rise, so the middle one belongs between 0 and 1.
    if (middle)
        fade = {{CGColor::white(), CGColor::white(middle->alpha), CGColor::white(0)}, {0, middle->location, 1}};
    const double radius = pixels / 2.0;
    // At a scale of 1 a point is a pixel, so the radius of half the width reaches just to the
    // edges.
    return CGContext::picture({double(pixels), double(pixels)}, 1, [=](CGContext& context) {
        context.drawRadialGradient(fade, {radius, radius}, 0, {radius, radius}, radius);
    });
}

CGColor colorFromHue(double hue, double saturation, double brightness, double alpha)
{
    const auto channel = [=](int phase) {
        // Subtracting the floor wraps the hue, so 1 equals 0 and -0.25 equals 0.75. The result is
        // the channel's place on the colour circle, in sixths.
        const double sixth = std::fmod(phase + 6 * (hue - std::floor(hue)), 6);
        // A channel is lowest from 1 to 3 and full from 4 to 6, with slopes between. A hue of 1/3
        // at full saturation and brightness puts red at 1, green at 5 and blue at 3, which gives
        // 0, 1, 0: pure green.
        return brightness * (1 - saturation * std::clamp(std::min(sixth, 4 - sixth), 0.0, 1.0));
    };
    return CGColor::rgb(channel(5), channel(3), channel(1), alpha);
}

}
