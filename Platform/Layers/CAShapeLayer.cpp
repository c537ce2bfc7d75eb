/*
 * Paints a path from the values shown at the moment: the fill first, the line over it, and the
 * sublayers on top. The properties at the head give the values a new layer starts with, and `kind`
 * hands `show` to the frame code.
 */
#include "Layers/CAShapeLayer.h"

#include "Layers/Frames/FrameBuilder.h"

using namespace Platform;

using Shape = CAShapeLayer;

const LayerProperty<CGPath> Shape::pathKey{"path", {}};
const LayerProperty<std::optional<CGColor>> Shape::fillColorKey{"fillColor", CGColor::black(), OnChange::animate};
const LayerProperty<FillRule> Shape::fillRuleKey{"fillRule", FillRule::winding};
// Empty at first, so a new layer draws no line, and the width of 1 matters only once a stroke
// colour is set.
const LayerProperty<std::optional<CGColor>> Shape::strokeColorKey{"strokeColor", {}, OnChange::animate};
const LayerProperty<double> Shape::lineWidthKey{"lineWidth", 1, OnChange::animate};
const LayerProperty<LineCap> Shape::lineCapKey{"lineCap", LineCap::butt};
const LayerProperty<LineJoin> Shape::lineJoinKey{"lineJoin", LineJoin::miter};
const LayerProperty<double> Shape::miterLimitKey{"miterLimit", 10, OnChange::animate};
const LayerProperty<std::vector<double>> Shape::lineDashPatternKey{"lineDashPattern", {}};
const LayerProperty<double> Shape::lineDashPhaseKey{"lineDashPhase", 0, OnChange::animate};
const LayerProperty<double> Shape::strokeStartKey{"strokeStart", 0, OnChange::animate};
const LayerProperty<double> Shape::strokeEndKey{"strokeEnd", 1, OnChange::animate};

namespace {

void show(const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder)
{
    const CGPath path = shown.get(Shape::pathKey);
    // Without a colour the step is left out, so a path may have a line and no fill, or neither and
    // still show its sublayers.
    if (const auto color = shown.get(Shape::fillColorKey))
        builder.fill(path, *color, shown.get(Shape::fillRuleKey));
    if (const auto color = shown.get(Shape::strokeColorKey)) {
        const LineStyle line{
            .width = shown.get(Shape::lineWidthKey),
            .cap = shown.get(Shape::lineCapKey),
            .join = shown.get(Shape::lineJoinKey),
            .miterLimit = shown.get(Shape::miterLimitKey),
            .dashes = shown.get(Shape::lineDashPatternKey),
            .dashPhase = shown.get(Shape::lineDashPhaseKey),
        };
        builder.stroke(path, line, *color, shown.get(Shape::strokeStartKey), shown.get(Shape::strokeEndKey));
    }
    builder.addSublayers(node, shown, time);
}

}

const LayerKind& Shape::kind() const
{
    static constexpr LayerKind kind{"CAShapeLayer", show};
    return kind;
}

// Leaves the stroke colour and the shown part of the line as they are. Width, miter limit and dash
// phase are registered with `OnChange::animate`; cap, join and dashes are not.
void Shape::setLine(const LineStyle& style)
{
    set(lineWidthKey, style.width);
    set(lineCapKey, style.cap);
    set(lineJoinKey, style.join);
    set(miterLimitKey, style.miterLimit);
    set(lineDashPatternKey, style.dashes);
    set(lineDashPhaseKey, style.dashPhase);
}
