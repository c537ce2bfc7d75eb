/*
 * Finds which items and marks lie under a point of the view, topmost first, and reads back the
 * viewport as it shows at the moment. Item hits walk down the layer tree from the item container,
 * and each level maps the point into the layer's own coordinates with the values on show, so a
 * moving item is hit where it is seen. Marks are measured in view space instead, by their distance
 * from the point.
 */
#include "CACanvas/Surface.h"
#include "Layers/LayerGeometry.h"

namespace CAControls::Canvas {

namespace {

/// How far beside its stroke an item is still hit, in points.
constexpr double strokeSlop = 4;

/// The model, unless an animation shows something else: what was set in this turn counts already.
LayerValues shownValues(const CALayer& layer)
{
    return layer.animationKeys().isEmpty() ? layer.values() : layer.presentation().value_or(layer.values());
}

/// A point of the superlayer in the layer's own coordinates; none in a layer that has shrunk to nothing.
std::optional<CGPoint> pointIn(const LayerValues& layer, CGPoint point)
{
    const CGAffineTransform place = Platform::placeInSuperlayer(layer).affine();
    // Turns away a determinant that is zero, subnormal, infinite or NaN, for which there is no
    // usable inverse.
    if (!std::isnormal(place.a * place.d - place.b * place.c))
        return {};
    return place.inverted().apply(point);
}

bool contains(const Vector& vector, CGPoint point, double slop)
{
    // The dashes are left out, so the gaps of a dashed stroke are hit as well.
    const LineStyle line{vector.lineWidth + 2 * slop, vector.lineCap, vector.lineJoin, vector.miterLimit};
    // A mitred corner reaches out up to half the width times the limit. Width 2 with slop 4 makes
    // 10, and limit 10 gives a reach of 100, well past the 50 a tip can have, so the cheap box
    // test loses no hit.
    const double reach = vector.stroke ? line.width * std::max(1.0, line.miterLimit) : 0;
    if (!vector.path.controlBox().inset(-reach).contains(point))
        return false;
    return (vector.fill && vector.path.contains(point, vector.fillRule))
        || (vector.stroke && vector.path.stroked(line).contains(point));
}

/// `point` is in the coordinates of `parent`, `slop` in units of the document.
std::vector<ID> hitsBelow(const CALayer& parent, CGPoint point, const Records& records, double slop)
{
    // Equal depths keep the order of insertion, and the walk goes backwards, so of two siblings
    // the later comes first. Siblings A and B at depth 0 and C at -1 give B, A, C. A layer's hits
    // move as one block, so a child's depth counts among its siblings alone.
    std::multimap<double, std::vector<ID>, std::greater<>> byDepth;
    for (const CALayerPtr& layer : parent.sublayers() | std::views::reverse) {
        const LayerValues shown = shownValues(*layer);
        const std::optional<ID> id = records.idOf(*layer);
        const std::optional<CGPoint> inside = pointIn(shown, point);
        // Skipping here drops the whole subtree, not just the layer.
        if (!id || !inside || shown.get(CALayer::hiddenKey) || !(shown.get(CALayer::opacityKey) > 0))
            continue;
        // Children are asked before the layer's own shape is tested, so they are hit outside its
        // bounds too, and they come before it in the result.
        std::vector<ID> hits = hitsBelow(*layer, *inside, records, slop);
        const Record* const record = records.find(*id);
        if (record
            && (record->vector() ? contains(*record->vector(), *inside, slop)
                                 : shown.get(CALayer::boundsKey).contains(*inside)))
            hits.push_back(*id);
        if (!hits.empty())
            byDepth.emplace(shown.get(CALayer::zPositionKey), std::move(hits));
    }
    std::vector<ID> all;
    for (const auto& [depth, hits] : byDepth)
        all.insert(all.end(), hits.begin(), hits.end());
    return all;
}

}

std::vector<ID> Surface::itemHits(CGPoint point) const
{
    const std::optional<CGPoint> inside = pointIn(shownValues(*itemContainer), point);
    return inside ? hitsBelow(*itemContainer, *inside, records, inDocument(strokeSlop)) : std::vector<ID>();
}

std::vector<ID> Surface::markHits(CGPoint point) const
{
    std::multimap<double, ID> byDistance;
    for (const Mark& mark : marks) {
        const double distance = point.distance(viewport.viewPoint(mark.point));
        // Small marks get a target of at least `markHitDiameter` across; both sizes are diameters,
        // hence the half.
        if (distance <= std::max(mark.size, markHitDiameter) / 2)
            byDistance.emplace(distance, mark.id);
    }
    const auto ids = byDistance | std::views::values;
    return {ids.begin(), ids.end()};
}

Viewport Surface::presentedViewport() const
{
    const CGAffineTransform shown = shownValues(*itemContainer).get(transformKey).affine();
    // The transform holds scale times cosine in `a` and scale times sine in `b`. With a = 0 and b
    // = 2 this gives scale 2, cosine 0 and sine 1.
    const double scale = std::hypot(shown.a, shown.b);
    if (scale > 0)
        return {scale, {shown.tx, shown.ty}, shown.a / scale, shown.b / scale};
    // Without a positive scale there is no direction to divide out, so the turn stays at its
    // default.
    return {shown.a, {shown.tx, shown.ty}};
}

}
