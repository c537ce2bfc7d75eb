#pragma once

#include "Graphics/CGContext.h"
#include "LayerKit/Makers.h"
#include "LayerKit/Motion.h"
#include "OrvaneLayers/TextLayer.h"

#include <memory>

namespace Orvane {

using namespace Platform::LayerKit;

using TextLayerPtr = std::shared_ptr<TextLayer>;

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

/// `layer`, now with a border.
CALayerPtr bordered(CALayerPtr layer, double width, const CGColor& color);
/// `box`, now with a black shadow of its rounded rectangle, `drop` points lower.
CALayerPtr shadowed(CALayerPtr box, double opacity, double radius, double drop);
/// A box in a tint of `color` with a border in full colour.
CALayerPtr tintedBox(
    const CGColor& color, const CGRect& frame, double cornerRadius = 12, double tint = 0.16, double borderWidth = 1.5);

/// The place of one of `count` columns (or rows, the first at the top) of equal size in `area`.
CGRect column(const CGRect& area, int index, int count, double gap = 16);
CGRect row(const CGRect& area, int index, int count, double gap = 16);

}
