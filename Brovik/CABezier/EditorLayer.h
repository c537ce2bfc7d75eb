#pragma once

#include "CABezier/CurveLayer.h"
#include "CAQuiet/Quiet.h"

namespace CAControls::Bezier {

/// A curve with a square handle at each end and a round one at each control point. A view makes it an editor: on a
/// press it selects `pointNear`, and on a drag it calls `setPoint`.
class EditorLayer : public Quiet::Layer {
public:
    static constexpr double handleSize = 8;

    EditorLayer();

    const std::shared_ptr<CurveLayer> curve = std::make_shared<CurveLayer>();
    /// From each end to its control point.
    const std::shared_ptr<Quiet::ShapeLayer> handleLines = std::make_shared<Quiet::ShapeLayer>();
    const std::array<std::shared_ptr<Quiet::ShapeLayer>, 4> handleLayers;
    Quiet::ShapeLayer& handleLayer(Point point) const { return *handleLayers[int(point)]; }

    /// The handle that is filled blue.
    std::optional<Point> selected() const { return m_selected; }
    void setSelected(std::optional<Point> point);

    CGPoint point(Point point) const { return curve->point(point); }
    std::array<CGPoint, 4> points() const;
    /// At once. For a curve that glides there, set the point on `curve` and call `layoutHandles`.
    void setPoint(Point point, CGPoint location);
    std::optional<Point> pointNear(CGPoint location) const;

    void restyleHandles();
    void layoutHandles();

protected:
    void layoutLayers() override;

private:
    void install();

    std::optional<Point> m_selected;
};

}
