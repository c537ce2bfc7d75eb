#pragma once

#include "Layers/CALayer.h"

/// Shows a path: filled, then drawn as a line.
class CAShapeLayer : public CALayer {
public:
    static const LayerProperty<CGPath> pathKey;
    static const LayerProperty<std::optional<CGColor>> fillColorKey; ///< black at first
    static const LayerProperty<FillRule> fillRuleKey;
    static const LayerProperty<std::optional<CGColor>> strokeColorKey;
    static const LayerProperty<double> lineWidthKey;
    static const LayerProperty<LineCap> lineCapKey;
    static const LayerProperty<LineJoin> lineJoinKey;
    static const LayerProperty<double> miterLimitKey;
    static const LayerProperty<std::vector<double>> lineDashPatternKey; ///< in points
    static const LayerProperty<double> lineDashPhaseKey;
    /// The part of the line that shows, of the length of all subpaths in their order.
    static const LayerProperty<double> strokeStartKey;
    static const LayerProperty<double> strokeEndKey;

    const Platform::LayerKind& kind() const override;

    CGPath path() const { return get(pathKey); }
    void setPath(const CGPath& path) { set(pathKey, path); }
    void setFill(std::optional<CGColor> color) { set(fillColorKey, color); }
    void setFillRule(FillRule rule) { set(fillRuleKey, rule); }
    void setStroke(std::optional<CGColor> color) { set(strokeColorKey, color); }
    void setLineWidth(double width) { set(lineWidthKey, width); }
    /// All of `style`: width, caps, joins and dashes.
    void setLine(const LineStyle& style);
    void setStrokeStart(double part) { set(strokeStartKey, part); }
    void setStrokeEnd(double part) { set(strokeEndKey, part); }
};
