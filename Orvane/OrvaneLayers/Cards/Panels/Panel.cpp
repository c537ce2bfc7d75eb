/*
 * Provides what the panels are built with: a root layer whose size is the unit for all
 * proportions, labels that fit their frame, and short forms for timings and animations.
 */
#include "OrvaneLayers/Cards/Panels/Panel.h"

#include "Core/MediaClock.h"
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::CardPanels {

Panel::Panel(const DemoContext& context, const CGRect& frame)
    : root(plainLayer(frame))
    , w(frame.width())
    , h(frame.height())
    , label{context.scale}
{
}

TextLayerPtr Panel::line(
    const QString& text, const char* font, double size, const CGColor& color, const CGRect& frame) const
{
    return fittedLabel(label, text, font, size, color, frame);
}

CAMediaTiming loop(double duration, double delay)
{
    CAMediaTiming timing = looping(duration);
    // The start is an absolute media time, counted from this call. Animations that are to run in
    // step must therefore be made at about the same moment.
    if (delay > 0)
        timing.beginTime = CACurrentMediaTime() + delay;
    return timing;
}

CAMediaTiming softLoop(double duration, double delay)
{
    CAMediaTiming timing = loop(duration, delay);
    timing.timingFunction = CAMediaTimingFunction::easeInEaseOut();
    return timing;
}

CAKeyframeAnimation keyframes(const KeyPath& path, std::vector<LayerValue> values, std::vector<double> times,
    const CAMediaTiming& timing, std::vector<CAMediaTimingFunction> curves)
{
    // There must be as many key times as values, and one curve fewer if curves are given.
    return {.keyPath = path,
        .values = std::move(values),
        .keyTimes = std::move(times),
        .timingFunctions = std::move(curves),
        .timing = timing};
}

CABasicAnimation fromTo(const KeyPath& path, double from, double to, const CAMediaTiming& timing)
{
    return {.keyPath = path, .fromValue = from, .toValue = to, .timing = timing};
}

}
