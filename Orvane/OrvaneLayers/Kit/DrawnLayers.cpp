/*
 * Makes layers whose content is code that draws into a context, from a general one to finished
 * cards and plots. The overload with bounds wraps the one with layer values, and the other makers
 * build on it. Their drawings take all places from the bounds they are given, so they fit again
 * after a change of size.
 */
#include "OrvaneLayers/Kit/DrawnLayers.h"

#include "OrvaneLayers/Palette.h"

namespace Orvane {

DrawnLayerPtr drawnLayer(const CGRect& frame, double scale, CADrawnLayer::Drawing draw)
{
    auto layer = std::make_shared<CADrawnLayer>(std::move(draw));
    // Without this a new size would stretch the old picture instead of drawing a sharp one.
    layer->setNeedsDisplayOnBoundsChange(true);
    layer->setContentsScale(scale);
    layer->setFrame(frame);
    return layer;
}

DrawnLayerPtr drawnLayer(
    const CGRect& frame, double scale, std::function<void(CGContext& context, const CGRect& bounds)> draw)
{
    return drawnLayer(frame, scale, [draw = std::move(draw)](CGContext& context, const LayerValues& shown) {
        draw(context, shown.get(CALayer::boundsKey));
    });
}

DrawnLayerPtr cardLayer(
    const CGRect& frame, double scale, int index, const QString& title, std::shared_ptr<DrawCounter> counter)
{
    return drawnLayer(frame, scale, [=](CGContext& context, const CGRect& bounds) {
        // Counts drawings, not cards. The closure shares ownership of the counter, so it outlives
        // the scene that made it if need be.
        ++*counter;
        // Index 0 gives the blue end and index 5 a tint of 1, with red at 0.85 and blue at 0.3.
        const double tint = index / 5.0;
        const CGGradient gradient{
            {CGColor::rgb(0.25 + 0.6 * tint, 0.35, 1 - 0.7 * tint), CGColor::rgb(0.08, 0.1 + 0.2 * tint, 0.3)}};
        context.drawLinearGradient(gradient, {0, bounds.height()}, {});

        context.setStroke(CGColor::white(0.35));
        context.setLine({.width = 3});
        for (int ring = 1; ring <= 4; ++ring)
            context.stroke(CGPath::circle(bounds.center(), ring * 0.1 * bounds.height()));

        const Platform::Font font = Platform::fontNamed(Face::bold, 0.11 * bounds.height());
        context.draw(Platform::StyledText(title, font, CGColor::white()),
            CGPoint{0.08 * bounds.width(), 0.08 * bounds.height()});
    });
}

DrawnLayerPtr curvePlotLayer(
    const CGRect& frame, double scale, const std::array<CGPoint, 4>& points, const CGColor& ink, const CGColor& accent)
{
    return drawnLayer(frame, scale, [=](CGContext& context, const CGRect& bounds) {
        // Handles reach 4 points around their control point, so with points in the unit square 2
        // points remain to the edge.
        const CGRect plot = bounds.inset(6);
        std::array<CGPoint, 4> p;
        for (int i = 0; i < 4; ++i)
            p[i] = {plot.minX() + points[i].x * plot.width(), plot.minY() + points[i].y * plot.height()};

        context.setStroke(ink.withAlpha(0.35));
        context.stroke(plot);

        // Handles often lie on the frame, and have to stand out from it.
        context.setStroke(ink);
        context.setFill(ink);
        context.setLine({.width = 2, .dashes = {4, 4}});
        // The curve leaves its start towards the first control and reaches its end from the
        // second, hence the pairs 0, 1 and 3, 2.
        for (const auto& [end, control] : {std::pair{p[0], p[1]}, {p[3], p[2]}}) {
            context.strokeLine(end, control);
            context.fill(CGRect::around(control, {8, 8}));
        }

        context.setStroke(accent);
        context.setLine({.width = 3});
        context.stroke(CGPath().moveTo(p[0]).cubicTo(p[1], p[2], p[3]));
    });
}

}
