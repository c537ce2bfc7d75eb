/*
 * Lays four handles and two connecting lines over a curve and keeps them in step with it. The
 * curve layer holds the only copy of the points; layoutHandles reads them from there, so it has to
 * run after each change made directly on the curve. Selection affects only the fill, through
 * restyleHandles.
 */
#include "CABezier/EditorLayer.h"

namespace CAControls::Bezier {

using enum Point;

namespace {

std::shared_ptr<Quiet::ShapeLayer> makeHandle(Point point)
{
    // Centred on the handle's own origin, so that setting its position to a curve point puts its
    // middle there.
    const CGRect box = CGRect::around({}, {EditorLayer::handleSize, EditorLayer::handleSize});
    auto handle = std::make_shared<Quiet::ShapeLayer>();
    handle->setPath(isEndpoint(point) ? CGPath::rect(box) : CGPath::ellipse(box));
    handle->setZPosition(1);
    return handle;
}

}

EditorLayer::EditorLayer()
    : handleLayers{makeHandle(start), makeHandle(startControl), makeHandle(endControl), makeHandle(end)}
{
    install();
}

void EditorLayer::install()
{
    addSublayer(curve);
    handleLines->setFill({});
    handleLines->setStroke(CGColor::gray(0.45));
    addSublayer(handleLines);
    for (const auto& handle : handleLayers)
        addSublayer(handle);
    restyleHandles();
    layoutHandles();
}

void EditorLayer::setSelected(std::optional<Point> point)
{
    if (std::exchange(m_selected, point) != point)
        restyleHandles();
}

std::array<CGPoint, 4> EditorLayer::points() const
{
    return {point(start), point(startControl), point(endControl), point(end)};
}

void EditorLayer::setPoint(Point point, CGPoint location)
{
    // Lasts to the end of the function, so the curve jumps together with its handles even when
    // animatesPointChanges is on.
    const CATransaction quiet{{.disableActions = true}};
    curve->setPoint(point, location);
    layoutHandles();
}

std::optional<Point> EditorLayer::pointNear(CGPoint location) const
{
    // Half the target is a radius: 28 across reaches 14 from the point.
    return HitTest::nearest(location, points(), HitTest::targetSize / 2);
}

void EditorLayer::restyleHandles()
{
    for (const Point point : allPoints) {
        handleLayer(point).setFill(point == m_selected ? CGColor::rgb(0, 0.48, 1) : CGColor::white());
        handleLayer(point).setStroke(CGColor::gray(0.2));
    }
}

void EditorLayer::layoutHandles()
{
    for (const Point each : allPoints)
        handleLayer(each).setPosition(point(each));
    handleLines->setPath(
        CGPath::line(point(start), point(startControl)).add(CGPath::line(point(end), point(endControl))));
}

void EditorLayer::layoutLayers()
{
    curve->setFrame(bounds());
    layoutHandles();
}

}
