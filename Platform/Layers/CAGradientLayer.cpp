/*
 * Paints an axial or radial gradient inside the layer's outline, then the sublayers above it. The
 * setters only store properties; `show` reads them for each moment and turns the unit points into
 * points of the bounds, so a gradient follows a moving size without being set again.
 */
#include "Layers/CAGradientLayer.h"

#include "Layers/Frames/FrameBuilder.h"
#include "Layers/Frames/LayerOutline.h"

using namespace Platform;

using Gradient = CAGradientLayer;

const LayerProperty<GradientType> Gradient::typeKey{"type", GradientType::axial};
const LayerProperty<std::vector<CGColor>> Gradient::colorsKey{"colors", {}, OnChange::animate};
const LayerProperty<std::vector<double>> Gradient::locationsKey{"locations", {}, OnChange::animate};
// By default the axis runs down the middle, from the edge at y = 0 to the one at y = 1.
const LayerProperty<CGPoint> Gradient::startPointKey{"startPoint", {0.5, 0}, OnChange::animate};
const LayerProperty<CGPoint> Gradient::endPointKey{"endPoint", {0.5, 1}, OnChange::animate};

namespace {

void show(const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder)
{
    const CGGradient gradient{shown.get(Gradient::colorsKey), shown.get(Gradient::locationsKey)};
    const CGRect bounds = shown.get(CALayer::boundsKey);
    // With bounds at (10, 20) of 200 × 100, the unit point (0.5, 1) becomes (110, 120).
    const auto inBounds = [&](CGPoint unit) {
        return CGPoint{bounds.minX() + unit.x * bounds.width(), bounds.minY() + unit.y * bounds.height()};
    };
    const CGPoint start = inBounds(shown.get(Gradient::startPointKey));
    const CGPoint end = inBounds(shown.get(Gradient::endPointKey));
    // Without colours or area only the gradient is left out; the sublayers still follow. The radii
    // of the radial case are distances without sign: from (0.5, 0.5) to (1, 1) in 200 × 100 they
    // are 100 and 50, and a corner at (0, 0) gives the same.
    if (gradient.colors.empty() || bounds.isEmpty())
        ; // nothing to show
    else if (shown.get(Gradient::typeKey) == GradientType::axial)
        builder.linearGradient(outlineOf(shown), gradient, start, end);
    else
        builder.radialGradient(
            outlineOf(shown), gradient, start, {std::abs(end.x - start.x), std::abs(end.y - start.y)});
    builder.addSublayers(node, shown, time);
}

}

const LayerKind& Gradient::kind() const
{
    static constexpr LayerKind kind{"CAGradientLayer", show};
    return kind;
}

// Replaces the locations too, so leaving them out returns to even distances.
void Gradient::setColors(std::vector<CGColor> colors, std::vector<double> locations)
{
    set(colorsKey, std::move(colors));
    set(locationsKey, std::move(locations));
}

void Gradient::setAxis(CGPoint start, CGPoint end)
{
    set(typeKey, GradientType::axial);
    set(startPointKey, start);
    set(endPointKey, end);
}

// Start and end are the same properties that an axis uses, so the type has to change along with
// them.
void Gradient::setRadial(CGPoint center, CGPoint corner)
{
    set(typeKey, GradientType::radial);
    set(startPointKey, center);
    set(endPointKey, corner);
}
