#pragma once

#include "Layers/CAAnimation.h"

#include <QStringList>
#include <vector>

namespace Platform {
class LayerCommit;
struct LayerKind;
struct LayerNode;
}

class CALayer;
using CALayerPtr = std::shared_ptr<CALayer>;

enum class ContentsGravity : std::uint8_t { resize, resizeAspect, resizeAspectFill, center };
enum class ContentsFilter : std::uint8_t { linear, nearest, trilinear };
/// Corners by their place in the layer's own coordinates (y up: minY is the bottom). Combine with `|`.
enum Corner : int { minXMinY = 1, maxXMinY = 2, minXMaxY = 4, maxXMaxY = 8, allCorners = 15 };

/// A layer: one node of a tree that is shown, moved and faded as a whole. What is set here is the *model*; what shows
/// is the model as last committed, plus the animations (see `CAAnimation`, `CATransaction`). The origin of a layer's
/// coordinates lies at the bottom left with y up.
///
/// Layers are made with `std::make_shared` and belong to the main thread.
class CALayer : public std::enable_shared_from_this<CALayer> {
public:
    // The properties. A kind of layer adds its own in the same way.
    static const LayerProperty<CGRect> boundsKey;
    static const LayerProperty<CGPoint> positionKey;
    static const LayerProperty<CGPoint> anchorPointKey;
    static const LayerProperty<CATransform3D> transformKey;
    static const LayerProperty<CATransform3D> sublayerTransformKey;
    static const LayerProperty<double> zPositionKey;
    static const LayerProperty<double> opacityKey;
    static const LayerProperty<bool> hiddenKey;
    static const LayerProperty<bool> masksToBoundsKey;
    static const LayerProperty<bool> allowsGroupOpacityKey;
    static const LayerProperty<bool> geometryFlippedKey;
    static const LayerProperty<std::optional<CGColor>> backgroundColorKey;
    static const LayerProperty<double> cornerRadiusKey;
    static const LayerProperty<double> maskedCornersKey;
    static const LayerProperty<double> borderWidthKey;
    static const LayerProperty<CGColor> borderColorKey;
    static const LayerProperty<CGImage> contentsKey;
    static const LayerProperty<ContentsGravity> contentsGravityKey;
    static const LayerProperty<double> contentsScaleKey;
    static const LayerProperty<ContentsFilter> magnificationFilterKey;
    static const LayerProperty<ContentsFilter> minificationFilterKey;
    static const LayerProperty<CGColor> shadowColorKey;
    static const LayerProperty<double> shadowOpacityKey;
    static const LayerProperty<double> shadowRadiusKey;
    static const LayerProperty<CGSize> shadowOffsetKey;
    static const LayerProperty<std::optional<CGPath>> shadowPathKey;
    static const LayerProperty<bool> shouldRasterizeKey;
    static const LayerProperty<double> rasterizationScaleKey;

    CALayer();
    virtual ~CALayer();
    CALayer(const CALayer&) = delete;
    CALayer& operator=(const CALayer&) = delete;

    /// What this kind of layer is called and how it shows itself.
    virtual const Platform::LayerKind& kind() const;

    template <class T> T get(const LayerProperty<T>& property) const { return m_values.get(property); }
    template <class T> void set(const LayerProperty<T>& property, T value)
    {
        setValue(KeyPath(property), LayerProperty<T>::pack(std::move(value)));
    }
    LayerValue value(const KeyPath& path) const;
    void setValue(const KeyPath& path, LayerValue value);
    const LayerValues& values() const { return m_values; }

    // Place and size. `frame` follows from bounds, position, anchor point and transform; setting it keeps the anchor.
    CGRect frame() const;
    void setFrame(const CGRect& frame);
    CGRect bounds() const { return get(boundsKey); }
    void setBounds(const CGRect& bounds) { set(boundsKey, bounds); }
    CGPoint position() const { return get(positionKey); }
    void setPosition(CGPoint position) { set(positionKey, position); }
    CGPoint anchorPoint() const { return get(anchorPointKey); }
    void setAnchorPoint(CGPoint anchor) { set(anchorPointKey, anchor); }
    CATransform3D transform() const { return get(transformKey); }
    void setTransform(const CATransform3D& transform) { set(transformKey, transform); }
    CATransform3D sublayerTransform() const { return get(sublayerTransformKey); }
    void setSublayerTransform(const CATransform3D& transform) { set(sublayerTransformKey, transform); }
    double zPosition() const { return get(zPositionKey); }
    void setZPosition(double z) { set(zPositionKey, z); }
    void setGeometryFlipped(bool flipped) { set(geometryFlippedKey, flipped); }

    // Look
    double opacity() const { return get(opacityKey); }
    void setOpacity(double opacity) { set(opacityKey, opacity); }
    bool isHidden() const { return get(hiddenKey); }
    void setHidden(bool hidden) { set(hiddenKey, hidden); }
    void setMasksToBounds(bool masks) { set(masksToBoundsKey, masks); }
    void setBackgroundColor(std::optional<CGColor> color) { set(backgroundColorKey, color); }
    void setCornerRadius(double radius) { set(cornerRadiusKey, radius); }
    void setMaskedCorners(int corners) { set(maskedCornersKey, double(corners)); }
    void setBorder(double width, const CGColor& color);
    CGImage contents() const { return get(contentsKey); }
    void setContents(const CGImage& picture) { set(contentsKey, picture); }
    void setContentsGravity(ContentsGravity gravity) { set(contentsGravityKey, gravity); }
    double contentsScale() const { return get(contentsScaleKey); }
    void setContentsScale(double scale) { set(contentsScaleKey, scale); }
    /// How pictures look when enlarged and when reduced.
    void setFilters(ContentsFilter magnification, ContentsFilter minification);
    void setShadow(const CGColor& color, double opacity, double radius, CGSize offset);
    void setShadowPath(std::optional<CGPath> path) { set(shadowPathKey, std::move(path)); }
    void setShouldRasterize(bool rasterizes, double scale = 1);

    // The tree
    const std::vector<CALayerPtr>& sublayers() const { return m_sublayers; }
    /// The layer that holds this one, also as its mask.
    CALayerPtr superlayer() const;
    /// Adds at the end; a layer leaves its old place first.
    void addSublayer(const CALayerPtr& layer);
    void insertSublayer(const CALayerPtr& layer, std::size_t index);
    void insertBelow(const CALayerPtr& layer, const CALayerPtr& sibling);
    void insertAbove(const CALayerPtr& layer, const CALayerPtr& sibling);
    void removeFromSuperlayer();
    void removeAllSublayers();
    /// Takes out all that `leaves` chooses, in one pass.
    void removeSublayers(const std::function<bool(const CALayer&)>& leaves);
    CALayerPtr mask() const { return m_mask; }
    /// The alpha of `mask`, in this layer's coordinates, is what shows of this layer. A mask has no other parent.
    void setMask(const CALayerPtr& mask);

    QString name() const { return m_name; }
    void setName(const QString& name);
    /// The first layer of that name in this subtree, itself included, or null.
    CALayerPtr named(const QString& name);

    // Motion
    /// Adds an animation under `key`, in place of an older one of that key. The model stays as it is.
    void add(const CAAnimation& animation, const QString& key);
    void removeAnimation(const QString& key);
    void removeAllAnimations();
    QStringList animationKeys() const;
    const CAAnimation* animation(const QString& key) const;
    /// What shows at this moment; none before the layer's first commit.
    std::optional<LayerValues> presentation() const;
    /// What shows at this moment at `path`, else the model.
    LayerValue shownValue(const KeyPath& path) const;
    /// Properties whose changes never move by themselves on this layer.
    void disableActions(const std::vector<KeyPath>& keys);

    // Drawing, for kinds that draw themselves
    void setNeedsDisplay();
    bool needsDisplay() const { return m_needsDisplay; }
    /// Draws now if marked, hidden or not. Otherwise a marked layer is drawn when it is next committed.
    virtual void displayIfNeeded();

    // Points between layers of one tree; null stands for the root's parent. By the model, without animations. For what
    // shows, see `LayerGeometry.h`.
    CGPoint convertTo(CGPoint point, const CALayer* layer) const;
    CGPoint convertFrom(CGPoint point, const CALayer* layer) const;
    CGRect convertTo(const CGRect& rect, const CALayer* layer) const;

    /// Has `layoutSublayers` called before the next commit, as a change of the bounds or of the sublayers does.
    void setNeedsLayout();

protected:
    /// For kinds that place their sublayers themselves.
    virtual void layoutSublayers() { }
    /// Called after each change of a property, animated or not.
    virtual void didChange(const LayerPropertyInfo& property);
    /// What this kind of layer keeps as `LayerNode::record`. Called by each commit that changed the layer or found it
    /// marked, with the new node (complete but for the record), the one before or null, and the time of the commit.
    virtual std::shared_ptr<const void> makeRecord(
        const Platform::LayerNode& node, const Platform::LayerNode* before, double time);
    /// Whether a change of `property` moves by itself where nothing else forbids it.
    virtual bool movesByItself(const LayerPropertyInfo& property) const;

private:
    friend class Platform::LayerCommit;
    struct Commit;
    void markChanged();
    bool isShown() const;
    void moveFromShown(const LayerPropertyInfo& property);
    void adopt(const CALayerPtr& layer);
    void release(CALayer& layer);

    LayerValues m_values;
    std::vector<CALayerPtr> m_sublayers;
    CALayerPtr m_mask;
    CALayer* m_superlayer = nullptr; ///< also of a mask
    QString m_name;
    bool m_needsDisplay = false;
    bool m_needsLayout = true;
    std::unique_ptr<Commit> m_commit; ///< animations, and what was last committed
};
