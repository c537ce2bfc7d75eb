/*
 * Draws one cubic curve from values kept as layer properties, not as members. The setters store
 * points and width under their keys, and show reads them back from the values it is handed for a
 * frame, so an animated value is drawn without further code here. CurveLayer::movesByItself
 * decides which changes may animate unasked.
 */
#include "CABezier/CurveLayer.h"

#include "Layers/CAShapeLayer.h"
#include "Layers/Frames/FrameBuilder.h"

namespace CAControls::Bezier {

const LayerProperty<CGPoint> CurveLayer::point0Key{"point0", {}};
const LayerProperty<CGPoint> CurveLayer::point1Key{"point1", {}};
const LayerProperty<CGPoint> CurveLayer::point2Key{"point2", {}};
const LayerProperty<CGPoint> CurveLayer::point3Key{"point3", {}};

namespace {

// In the order of Point, whose values index this array.
constexpr std::array pointKeys{
    &CurveLayer::point0Key, &CurveLayer::point1Key, &CurveLayer::point2Key, &CurveLayer::point3Key};

void show(const Platform::LayerNode& node, const LayerValues& shown, double time, Platform::FrameBuilder& builder)
{
    const auto at = [&](int index) { return shown.get(*pointKeys[index]); };
    const CGPath curve = CGPath().moveTo(at(0)).cubicTo(at(1), at(2), at(3));
    // The stroke is filled as an outline of its own. A width of zero or less draws no curve, but
    // the sublayers still follow.
    if (const double width = shown.get(CAShapeLayer::lineWidthKey); width > 0)
        builder.fill(curve.stroked({.width = width}), CGColor::black());
    builder.addSublayers(node, shown, time);
}

}

const QStringList& CurveLayer::animatableKeys()
{
    static const QStringList keys{"point0", "point1", "point2", "point3", "lineWidth"};
    return keys;
}

CurveLayer::CurveLayer()
{
    setMasksToBounds(true);
}

const Platform::LayerKind& CurveLayer::kind() const
{
    static constexpr Platform::LayerKind kind{"CurveLayer", show};
    return kind;
}

CGPoint CurveLayer::point(Point point) const
{
    return get(*pointKeys[int(point)]);
}

void CurveLayer::setPoint(Point point, CGPoint location)
{
    set(*pointKeys[int(point)], location);
}

double CurveLayer::lineWidth() const
{
    return get(CAShapeLayer::lineWidthKey);
}

void CurveLayer::setLineWidth(double width)
{
    set(CAShapeLayer::lineWidthKey, width);
}

bool CurveLayer::movesByItself(const LayerPropertyInfo& property) const
{
    // With the flag off nothing glides, and with it on only the listed keys do.
    return animatesPointChanges && animatableKeys().contains(property.name);
}

}
