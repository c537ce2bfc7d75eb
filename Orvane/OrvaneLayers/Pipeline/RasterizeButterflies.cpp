/*
 * Puts thirty copies of one fluttering outline on a layer that can be zoomed, and walks them
 * through a table of settings. butterflyCurve samples the curve, outlineOf removes its overlaps,
 * and butterflyPath centres and sizes the result for all copies. Each step sets the zoom on the
 * layer that holds them, but the rasterization on each butterfly, so the zoom enlarges the cached
 * pictures unless their scale is raised to match.
 */
#include "OrvaneLayers/Pipeline/RasterizeButterflies.h"

#include "OrvaneLayers/Kit/CaptionLine.h"

#include <numbers>

namespace Orvane::RasterizeButterflies {

namespace {

constexpr int rows = 3;
constexpr int columns = 10;
// Second of three rows, sixth of ten columns. Its centre is 5.5 cells across, half a cell beside
// the middle of the stage, so zoomed has to shift it.
constexpr int zoomTarget = 15;
constexpr double closeUp = 3;

struct Step {
    double zoom;
    bool isRasterized;
    double cacheScale; ///< times that of the screen
    const char* caption;
};

constexpr Step steps[]{
    {1, false, 1, "Thirty butterflies, each a shape layer of about 300 segments, drawn again every frame."},
    {closeUp, false, 1, "Zoom in: still sharp. The path is drawn again at the new size."},
    {1, true, 1, "shouldRasterize on each butterfly: drawn once, then the picture is copied every frame."},
    {closeUp, true, 1, "Zoom in: pixelated. The cache is a picture, and the picture is being scaled."},
    {closeUp, true, closeUp,
        "rasterizationScale: cache it at the bigger size. Sharp again, with nine times the pixels."},
    {closeUp, true, closeUp, "Cached layers cost memory, and caching with no reuse is worse than not caching."},
    {closeUp, true, closeUp, "Caching locks the scale down, and a mask gets no benefit from it."},
};

/// It goes round six times, each a little differently.
CGPath butterflyCurve()
{
    constexpr int segments = 300;
    std::vector<CGPoint> points;
    for (int i = 0; i <= segments; ++i) {
        // Six turns in steps of 7.2 degrees. The term with t / 12 goes from 0 to 1 and back over
        // the whole run, so the turns differ, yet the last point meets the first.
        const double t = i * 12 * std::numbers::pi / segments;
        const double radius = std::exp(std::cos(t)) - 2 * std::cos(4 * t) - std::pow(std::sin(t / 12), 5);
        points.push_back(CGPoint{std::sin(t), std::cos(t)} * radius);
    }
    return CGPath::lines(points, true);
}

/// The same area without contours that overlap: where they do, the edge of a fill is not smooth.
CGPath outlineOf(const CGPath& path)
{
    CGPath outline;
    for (const QPolygonF& contour : path.toQPainterPath().simplified().toSubpathPolygons()) {
        std::vector<CGPoint> points;
        for (const QPointF point : contour)
            points.push_back({point.x(), point.y()});
        outline.add(CGPath::lines(points, true));
    }
    return outline;
}

CALayerPtr makeButterfly(const CGPath& path, const CGRect& frame, int index)
{
    auto butterfly = filled(path, colorFromHue(0.55 + index / 60.0, 0.55, 1, 0.9));
    // A contour inside another becomes a hole, whichever way round it runs.
    butterfly->setFillRule(FillRule::evenOdd);
    // The path is centred on the origin, so the bounds are too; the wings then fold about the
    // middle.
    butterfly->setBounds(CGRect::around({}, frame.size));
    butterfly->setPosition(frame.center());
    // 5 and 7 have no common factor, so a pair of period and offset comes again only after 35
    // butterflies: no two of the thirty flutter alike.
    CAMediaTiming timing = looping(0.32 + 0.04 * (index % 5), true);
    timing.timeOffset = 0.05 * (index % 7);
    butterfly->add(
        CABasicAnimation{.keyPath = "transform.scale.x", .fromValue = 1, .toValue = 0.55, .timing = timing}, "flutter");
    return butterfly;
}

/// Leaves `target` where it is without a zoom, and brings it to `middle` in the close-up.
CATransform3D zoomed(double zoom, CGPoint target, CGPoint middle)
{
    // With zoom 3, shift is middle - 3 * target, and the target, scaled to 3 * target, lands on
    // middle. This holds only while the layer scales about its corner, which is why makeDemo moves
    // its anchor point.
    const CGPoint shift = (middle - target) * ((zoom - 1) / (closeUp - 1)) + target * (1 - zoom);
    return CATransform3D::translation(shift.x, shift.y).scaled(zoom, zoom);
}

}

CGPath butterflyPath(double size)
{
    static const CGPath outline = outlineOf(butterflyCurve());
    const CGRect box = outline.boundingBox();
    const double scale = size / std::max(box.width(), box.height());
    return outline.transformed(CGAffineTransform::translation(-box.midX(), -box.midY()))
        .transformed(CGAffineTransform::scale(scale, scale));
}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    auto stage = addTo(*root, plainLayer(aboveCaption(context).inset(0, 0.02 * context.area.height())));
    // Keeps the enlarged butterflies off the caption.
    stage->setMasksToBounds(true);
    const CGRect bounds = stage->bounds();
    auto zoom = addTo(*stage, plainLayer({}));
    // Before the frame, which is turned into a position by way of the anchor point: changing that
    // later would move the layer.
    zoom->setAnchorPoint({0, 0});
    zoom->setFrame(bounds);

    const CGSize cell{bounds.width() / columns, bounds.height() / rows};
    // Three of them fill the close-up, and none is cut by its edge.
    const double size = std::min(0.64 * cell.width, 0.8 * cell.height);
    const CGPath path = butterflyPath(size);
    std::vector<CALayerPtr> butterflies, frames;
    for (int i = 0; i < rows * columns; ++i) {
        const CGRect place
            = CGRect::around({(i % columns + 0.5) * cell.width, (i / columns + 0.5) * cell.height}, {size, size});
        butterflies.push_back(addTo(*zoom, makeButterfly(path, place, i)));
        frames.push_back(
            addTo(*zoom, stroked(CGPath::rect(place), context.palette.accent, {.width = 1.5, .dashes = {4, 3}})));
    }
    QStringList captions;
    for (const Step& step : steps)
        captions << step.caption;

    const auto show = [=, scale = context.scale](int index, double zoomTime) {
        const Step& step = steps[index];
        change(*zoom, CALayer::transformKey, zoomed(step.zoom, butterflies[zoomTarget]->position(), bounds.center()),
            {.duration = zoomTime, .curve = CAMediaTimingFunction::easeInEaseOut(), .key = "zoom"});
        quietly([&] {
            // On a screen of scale 2, a cacheScale of 3 gives 6, which is what a zoom of 3 needs
            // to be sharp.
            for (const CALayerPtr& butterfly : butterflies)
                butterfly->setShouldRasterize(step.isRasterized, scale * step.cacheScale);
            for (const CALayerPtr& frame : frames)
                frame->setOpacity(step.isRasterized);
        });
    };
    return captionedSteps(context, root, captions, 1.1, show, {.alignment = Platform::TextAlignment::center});
}

}
