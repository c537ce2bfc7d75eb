/*
 * Draws timing functions as curves and lets a dot travel along each. The horizontal and the
 * vertical motion are separate animations in one looping group: x stands for time and y for
 * progress. The dot follows the drawn curve because both use the same control points and the same
 * box.
 */
#include "OrvaneLayers/Motion/TimingCurves.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/DrawnLayers.h"
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::TimingCurves {

namespace {

struct Column {
    const char* name;
    CAMediaTimingFunction function;
};
// A function is the two inner control points of a cubic from (0,0) to (1,1). The custom one starts
// and ends gently: after 38 percent of the time its dot has risen by about 16 percent.
constexpr Column columns[]{
    {"linear", CAMediaTimingFunction::linear()},
    {"easeIn", CAMediaTimingFunction::easeIn()},
    {"easeOut", CAMediaTimingFunction::easeOut()},
    {"easeInEaseOut", CAMediaTimingFunction::easeInEaseOut()},
    {"custom", {{0.8, 0}, {0.2, 1}}},
};

/// A dot that crosses `box`: evenly to the right, and upwards as `function` says.
struct Trace {
    CALayerPtr dot;
    CAMediaTimingFunction function;
    CGRect box;
};

// The dot moves within `box`, not `plot`; the inset must match the margin of the plot layer, or
// the dot leaves the line. The name takes the strip from the layer's foot up to the plot.
Trace addTrace(CALayer& root, const DemoContext& context, const Column& curve, const CGRect& plot)
{
    const Palette& palette = context.palette;
    const CGRect box = plot.inset(6); // where the plot draws
    root.addSublayer(curvePlotLayer(plot, context.scale,
        {CGPoint{0, 0}, curve.function.control1, curve.function.control2, {1, 1}}, palette.secondary, palette.accent));
    root.addSublayer(fittedLabel({context.scale}, curve.name, Face::medium, captionSize(context), palette.title,
        {box.minX(), 0, box.width(), plot.minY()}, Platform::TextAlignment::left));
    return {addTo(root, disc(box.origin, 16 * designUnit(context), palette.title)), curve.function, box};
}

void run(const Trace& trace, double headStart)
{
    const CABasicAnimation time{"position.x", trace.box.minX(), trace.box.maxX()};
    const CABasicAnimation value{
        "position.y", trace.box.minY(), trace.box.maxY(), {}, {.timingFunction = trace.function}};
    CAAnimationGroup both{{time, value}, looping(2)};
    // Set on the group, the offset moves both motions together. On only one of them it would take
    // the dot off its curve.
    both.timing.timeOffset = headStart;
    trace.dot->add(both, "trace");
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    std::vector<Trace> traces;
    for (int i = 0; i < std::ssize(columns); ++i)
        traces.push_back(
            addTrace(*root, context, columns[i], column(aboveCaption(context), i, std::size(columns), 14)));

    // A page shows the dots on their way, where the curves differ.
    const auto start = [traces, headStart = context.offScreen ? 0.7 : 0] {
        for (const Trace& trace : traces)
            run(trace, headStart);
    };
    return {.layer = root, .start = start};
}

}
