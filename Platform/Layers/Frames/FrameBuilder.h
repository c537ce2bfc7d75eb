#pragma once

#include "Graphics/CGGradient.h"
#include "Layers/CALayer.h"
#include "Layers/Commit/LayerNode.h"
#include "Layers/Frames/Frame.h"

namespace Platform {

struct PaintedGroup;
struct PaintedShape;

/// Walks through a tree of committed layers and collects what shows. A kind of layer speaks to it when it shows itself:
/// everything is in the layer's own coordinates.
class FrameBuilder {
public:
    FrameBuilder(CGSize size, double scale, Pace pace);

    void fill(const CGPath& path, const CGColor& color, FillRule rule = FillRule::winding);
    /// From `start` to `end`, as parts of its length.
    void stroke(const CGPath& path, const LineStyle& style, const CGColor& color, double start = 0, double end = 1);
    void linearGradient(const CGPath& area, const CGGradient& gradient, CGPoint from, CGPoint to);
    /// An ellipse of two radii around `center`; colours extend past it.
    void radialGradient(const CGPath& area, const CGGradient& gradient, CGPoint center, CGSize radii);
    /// Every other square of `rect`, beginning with one at its origin. Those smaller than a pixel blend into a tone.
    void checkerboard(const CGRect& rect, const CGColor& color, double side);
    /// `picture` stretched over `rect`, standing upright.
    void picture(const CGImage& picture, const CGRect& rect, ContentsFilter enlarged = {}, ContentsFilter reduced = {});
    /// A bitmap of text or drawing made for `scale` pixels a point, at its own size from the top left corner of `rect`:
    /// on whole pixels while it stands still.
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
    /// `count` copies that are alike and each `step` further, as one list. False, and nothing added, unless the step is
    /// a mere shift that looks the same everywhere.
    bool addShiftedCopies(
        const LayerNode& node, const LayerValues& shown, double time, const CATransform3D& step, int count);

    /// Pixels a point here, every transform above included.
    double deviceScale() const;
    Pace pace() const { return m_pace; }
    /// Said by a layer that shows an older picture than is due.
    void fallBehind() { m_isBehind = true; }

    /// The top of a tree, and all below it.
    void addRoot(const LayerNode& root, double time);
    /// All that was collected.
    std::shared_ptr<const DisplayList> list() const { return m_list; }
    bool isBehind() const { return m_isBehind; }

private:
    /// Where the layer lies that shows itself now, and what it has from those above.
    struct Place {
        CATransform3D toPlane{}; ///< with depth, to the plane onto which it is flattened
        QTransform planeToPixels{}; ///< from there
        QTransform toPixels{}; ///< both
        bool isFlipped = false; ///< y runs down
        bool isMoving = false; ///< by an animation of its own place or of one above
        double opacity = 1; ///< of layers above without a plane
        bool fadesInParts = false; ///< with a layer above, so that things show through each other
        CGColor tint = CGColor::white();
        CGPoint origin{}; ///< of the list, in pixels of the frame
        CGRect window{}; ///< the part of the list that will show
    };
    struct Child;

    void add(const Child& child);
    void addChildren(const LayerNode& node, const LayerValues& shown, double time, const CATransform3D& moved);
    void addWithDepth(const LayerNode& node, const LayerValues& shown, double time);
    void addPlane(const LayerNode& node, const LayerValues& shown, double time, double opacity);
    void addFinished(const LayerNode& node, const LayerValues& shown, double time);
    void addRasterized(const LayerNode& node, const LayerValues& shown, double time);
    void addWithShadow(const LayerNode& node, const LayerValues& shown, double time);
    void addShadow(const std::shared_ptr<const DisplayList>& look, const LayerValues& shown);
    void addMask(const LayerNode& mask, double time);
    void addNowAndBefore(const LayerNode& node, const LayerValues& shown, double time);
    void addPush(PaintedShape old, PaintedGroup now, CGPoint way, double part);
    void addLook(const LayerNode& node, const LayerValues& shown, double time);
    void addContents(const LayerValues& shown);
    void addBorder(const LayerValues& shown);
    void addTextured(const CGImage& picture, const CGRect& rect, ContentsFilter enlarged, ContentsFilter reduced,
        bool isOnWholePixels);
    void addArea(const CGPath& path, FillRule rule, PaintedShape shape);
    /// What `add` adds, as a list of its own. Its origin is that of the layer, so that it stays equal while the layer
    /// only moves.
    PaintedGroup collected(const std::function<void(PaintedGroup&)>& add);
    CGColor tinted(const CGColor& color) const;
    bool isInWindow(const CGRect& rect) const;
    CGRect surroundings() const;
    CGPoint wayOnPixels(CGPoint way) const;

    std::shared_ptr<DisplayList> m_list;
    Pace m_pace;
    bool m_isBehind = false;
    Place m_place;
    std::vector<Child>* m_planes = nullptr; ///< waiting for their order, below a layer without a plane
};

}
