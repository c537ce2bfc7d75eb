#pragma once

#include "OrvaneLayers/Cards/Panels/CardPanels.h"
#include "OrvaneLayers/Kit/Shapes.h"

/// What the builders of panels share.
namespace Orvane::CardPanels {

/// A panel while it is built.
struct Panel {
    Panel(const DemoContext& context, const CGRect& frame);

    /// A point and a rectangle, given in parts of the panel's width and height.
    CGPoint at(CGPoint unit) const { return {unit.x * w, unit.y * h}; }
    CGRect part(double x, double y, double width, double height) const { return {x * w, y * h, width * w, height * h}; }

    template <class Layer> std::shared_ptr<Layer> add(std::shared_ptr<Layer> layer) const
    {
        return addTo(*root, layer);
    }
    /// One line in the middle of `frame`, smaller than `size` where it would not fit.
    TextLayerPtr line(
        const QString& text, const char* font, double size, const CGColor& color, const CGRect& frame) const;

    CALayerPtr root;
    double w;
    double h;
    Labels label;
};

/// For ever, from `delay` seconds on; until then the model shows.
CAMediaTiming loop(double duration, double delay = 0);
/// The same, with each cycle soft at both ends.
CAMediaTiming softLoop(double duration, double delay = 0);

/// Without a timing they take that of their group. `curves` are those of the intervals.
CAKeyframeAnimation keyframes(const KeyPath& path, std::vector<LayerValue> values, std::vector<double> times,
    const CAMediaTiming& timing = {}, std::vector<CAMediaTimingFunction> curves = {});
CABasicAnimation fromTo(const KeyPath& path, double from, double to, const CAMediaTiming& timing = {});

/// The spring of all panels, which sets off `delay` seconds into each period of its loop.
inline SpringMotion bounce(double damping, double delay = 0)
{
    return {.stiffness = 120, .damping = damping, .delay = delay};
}

}
