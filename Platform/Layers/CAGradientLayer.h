#pragma once

#include "Layers/CALayer.h"

#include "Graphics/CGGradient.h"

enum class GradientType : std::uint8_t { axial, radial };

/// Shows a gradient over its bounds, rounded by its corner radius. Start and end are unit points: (0, 0) is the origin
/// of the bounds, (1, 1) the corner opposite, and they may lie outside.
class CAGradientLayer : public CALayer {
public:
    static const LayerProperty<GradientType> typeKey;
    static const LayerProperty<std::vector<CGColor>> colorsKey;
    static const LayerProperty<std::vector<double>> locationsKey; ///< even distances when empty
    static const LayerProperty<CGPoint> startPointKey;
    static const LayerProperty<CGPoint> endPointKey;

    const Platform::LayerKind& kind() const override;

    void setColors(std::vector<CGColor> colors, std::vector<double> locations = {});
    /// From `start` to `end`, colours at right angles to the way.
    void setAxis(CGPoint start, CGPoint end);
    /// An ellipse around `center` whose box has `corner` as a corner.
    void setRadial(CGPoint center, CGPoint corner);
};
