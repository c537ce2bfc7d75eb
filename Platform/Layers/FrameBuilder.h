#pragma once

#include "Graphics/CGGradient.h"
#include "Layers/CALayer.h"
#include "Layers/Frame.h"
#include "Layers/LayerNode.h"

/// What a kind of layer speaks to when it shows itself: everything is in the layer's own coordinates.
class FrameBuilder {
public:
    void fill(const CGPath& path, const CGColor& color, FillRule rule = FillRule::winding);
    void stroke(const CGPath& path, const LineStyle& style, const CGColor& color);
    void linearGradient(const CGPath& area, const CGGradient& gradient, CGPoint from, CGPoint to);
    /// An ellipse of two radii around `center`; colours extend past it.
    void radialGradient(const CGPath& area, const CGGradient& gradient, CGPoint center, CGSize radii);
    /// `picture` stretched over `rect`, standing upright.
    void picture(const CGImage& picture, const CGRect& rect, ContentsFilter enlarged = {}, ContentsFilter reduced = {});
    /// A bitmap of text or drawing made for `scale` pixels a point: on whole pixels while it stands still.
    void bitmap(const CGImage& bitmap, const CGRect& rect, double scale);

    struct Particle {
        CGPoint center;
        double scale; ///< points a pixel of the picture
        double angle;
        CGColor color; ///< multiplied with the picture
    };
    void particles(const CGImage& picture, std::vector<Particle> particles, bool additive);

    /// The children in their drawing order, seen at `time`.
    void addSublayers(const LayerNode& node, const LayerValues& shown, double time);
    /// The same once more, moved by `transform` about the layer's centre and with all colours multiplied by `tint`.
    void addCopy(const LayerNode& node, const LayerValues& shown, double time, const CATransform3D& transform,
        const CGColor& tint);

    /// Pixels a point here, every transform above included.
    double deviceScale() const;
};
