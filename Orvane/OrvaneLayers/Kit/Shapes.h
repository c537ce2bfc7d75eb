#pragma once

#include "Graphics/CGContext.h"
#include "Layers/CAShapeLayer.h"
#include "OrvaneLayers/TextLayer.h"

#include <memory>

namespace Orvane {

using ShapeLayerPtr = std::shared_ptr<CAShapeLayer>;
using TextLayerPtr = std::shared_ptr<TextLayer>;

/// A layer without a look of its own, or a plain coloured one.
CALayerPtr plainLayer(const CGRect& frame, std::optional<CGColor> background = {}, double cornerRadius = 0);

/// A filled path, in the coordinates of the layer that it is added to.
ShapeLayerPtr filled(const CGPath& path, const CGColor& color);
/// A path drawn as a line, without a fill.
ShapeLayerPtr stroked(const CGPath& path, const CGColor& color, const LineStyle& style = {});
/// A line with two barbs at its end.
CGPath arrow(CGPoint from, CGPoint to, double barb);

/// Writes the labels of one scene.
struct Labels {
    double scale;

    /// Text in `frame`, from its top edge.
    TextLayerPtr operator()(const QString& text, const QString& font, double size, const CGColor& color,
        const CGRect& frame, Platform::TextAlignment alignment = Platform::TextAlignment::left) const;
    /// Text of its own size, wrapped at `width`, hanging from `topLeft`.
    TextLayerPtr hanging(const QString& text, const QString& font, double size, const CGColor& color, CGPoint topLeft,
        double width = std::numeric_limits<double>::infinity()) const;
    /// Lines of their own height, centred in `frame` both ways.
    TextLayerPtr centered(
        const QString& text, const QString& font, double size, const CGColor& color, const CGRect& frame) const;
    /// The sentence that explains a scene; hidden where only the demonstration is wanted.
    TextLayerPtr caption(const QString& text, const QString& font, double size, const CGColor& color,
        const CGRect& frame, Platform::TextAlignment alignment = Platform::TextAlignment::left) const;
};

/// A box in a tint of `color` with a border in full colour.
CALayerPtr tintedBox(const CGColor& color, const CGRect& frame, double cornerRadius = 12, double tint = 0.16);

/// The place of one of `count` columns (or rows, the first at the top) of equal size in `area`.
CGRect column(const CGRect& area, int index, int count, double gap = 16);
CGRect row(const CGRect& area, int index, int count, double gap = 16);

/// Has all that is drawn in a subtree drawn anew at `scale` pixels a point, before it is shown larger.
void sharpen(CALayer& layer, double scale);

/// A soft round dot, white in its middle and clear at its edge: for particles and glows.
CGImage softDot(int pixels);

}
