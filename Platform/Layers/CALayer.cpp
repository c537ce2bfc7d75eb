/*
 * Holds a layer's model values, its place in the tree and its animations, and notes in `m_commit`
 * what the next commit has to take up. A new value passes through `setValue`, which stores it, may
 * start an implicit animation from what shows, marks the layer and tells the subclass. The methods
 * that insert and remove layers share `adopt` and `release`, which keep the plain pointer to the
 * superlayer in step with the lists that own the layers. What shows is answered from the node of
 * the last commit, not from the model.
 */
#include "Layers/CALayer.h"

#include "Core/Fatal.h"
#include "Core/MediaClock.h"
#include "Layers/CATransaction.h"
#include "Layers/Commit/LayerCommit.h"
#include "Layers/Frames/FrameBuilder.h"
#include "Layers/LayerGeometry.h"

using namespace Platform;

using enum OnChange;

// Properties are told apart by the address of these objects, as in `&property == &boundsKey`.
// Those with `animate` may move by themselves when set; the others jump.
const LayerProperty<CGRect> CALayer::boundsKey{"bounds", {}, animate};
const LayerProperty<CGPoint> CALayer::positionKey{"position", {}, animate};
const LayerProperty<CGPoint> CALayer::anchorPointKey{"anchorPoint", {0.5, 0.5}, animate};
const LayerProperty<CATransform3D> CALayer::transformKey{"transform", {}, animate};
const LayerProperty<CATransform3D> CALayer::sublayerTransformKey{"sublayerTransform", {}, animate};
const LayerProperty<double> CALayer::zPositionKey{"zPosition", 0, animate};
const LayerProperty<double> CALayer::opacityKey{"opacity", 1, animate};
const LayerProperty<bool> CALayer::hiddenKey{"hidden", false};
const LayerProperty<bool> CALayer::masksToBoundsKey{"masksToBounds", false};
const LayerProperty<bool> CALayer::allowsGroupOpacityKey{"allowsGroupOpacity", true};
const LayerProperty<bool> CALayer::geometryFlippedKey{"geometryFlipped", false};
const LayerProperty<std::optional<CGColor>> CALayer::backgroundColorKey{"backgroundColor", {}, animate};
const LayerProperty<double> CALayer::cornerRadiusKey{"cornerRadius", 0, animate};
const LayerProperty<double> CALayer::maskedCornersKey{"maskedCorners", allCorners};
const LayerProperty<double> CALayer::borderWidthKey{"borderWidth", 0, animate};
const LayerProperty<CGColor> CALayer::borderColorKey{"borderColor", CGColor::black(), animate};
const LayerProperty<CGImage> CALayer::contentsKey{"contents", {}};
const LayerProperty<ContentsGravity> CALayer::contentsGravityKey{"contentsGravity", ContentsGravity::resize};
const LayerProperty<double> CALayer::contentsScaleKey{"contentsScale", 1};
const LayerProperty<ContentsFilter> CALayer::magnificationFilterKey{"magnificationFilter", ContentsFilter::linear};
const LayerProperty<ContentsFilter> CALayer::minificationFilterKey{"minificationFilter", ContentsFilter::linear};
const LayerProperty<CGColor> CALayer::shadowColorKey{"shadowColor", CGColor::black(), animate};
const LayerProperty<double> CALayer::shadowOpacityKey{"shadowOpacity", 0, animate};
const LayerProperty<double> CALayer::shadowRadiusKey{"shadowRadius", 3, animate};
const LayerProperty<CGSize> CALayer::shadowOffsetKey{"shadowOffset", {0, -3}, animate};
const LayerProperty<std::optional<CGPath>> CALayer::shadowPathKey{"shadowPath", {}};
const LayerProperty<bool> CALayer::shouldRasterizeKey{"shouldRasterize", false};
const LayerProperty<double> CALayer::rasterizationScaleKey{"rasterizationScale", 1};

namespace {

/// Whether it shows from now on, or will: an animation that stays after its end holds its property for good.
bool isAlive(const CommittedAnimation& animation)
{
    const FillMode fill = animation.animation.timing().fillMode;
    // One that still waits for its commit counts as alive whatever the clock says.
    return animation.added == CommittedAnimation::notYet || fill == FillMode::forwards || fill == FillMode::both
        || endOf(animation) > CACurrentMediaTime();
}

bool isGone(const CommittedAnimation& animation)
{
    // Not simply the opposite of `isAlive`: with `removedOnCompletion` off, an animation past its
    // end is neither alive nor gone.
    return animation.animation.timing().removedOnCompletion && !isAlive(animation);
}

}

CALayer::CALayer()
    : m_commit(std::make_unique<Commit>())
{
}

CALayer::~CALayer()
{
    // Others may still hold these layers, and their plain pointers back would dangle.
    for (const CALayerPtr& layer : m_sublayers)
        layer->m_superlayer = nullptr;
    if (m_mask)
        m_mask->m_superlayer = nullptr;
}

const LayerKind& CALayer::kind() const
{
    static constexpr LayerKind kind{
        "CALayer", [](const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder) {
            // A plain layer adds nothing of its own here and passes on to its sublayers.
            builder.addSublayers(node, shown, time);
        }};
    return kind;
}

LayerValue CALayer::value(const KeyPath& path) const
{
    return m_values.value(path);
}

void CALayer::setValue(const KeyPath& path, LayerValue value)
{
    const LayerPropertyInfo& property = path.property();
    const bool isWhole = path.part() == KeyPath::Part::whole;
    // An equal value ends here, so it marks nothing and leaves a running implicit animation alone.
    if (isWhole ? m_values.value(property) == value : m_values.value(path) == value)
        return;
    m_values.setValue(path, std::move(value));
    // Needs the new value in place already, since it compares what shows with the model.
    moveFromShown(property);
    if (property.onChange == redraw)
        setNeedsDisplay();
    if (&property == &boundsKey)
        setNeedsLayout();
    markChanged();
    // Comes last, so that a subclass finds the value, the marks and the animation in place.
    didChange(property);
}

void CALayer::didChange(const LayerPropertyInfo&) { }

// Place and size

namespace {

/// The frame as seen from the layer's position.
CGRect frameAroundPosition(const CALayer& layer)
{
    const CGRect bounds = layer.bounds();
    const CGPoint anchor = layer.anchorPoint();
    // Bounds of 100 × 40 with the anchor in the middle give (-50, -20) for the corner. A transform
    // that doubles both sides makes that (-100, -40) with 200 × 80.
    const CGRect around{{-anchor.x * bounds.width(), -anchor.y * bounds.height()}, bounds.size};
    return layer.transform().isIdentity() ? around : layer.transform().affine().apply(around);
}

}

CGRect CALayer::frame() const
{
    return frameAroundPosition(*this).offset(position().x, position().y);
}

void CALayer::setFrame(const CGRect& frame)
{
    // The frame's sides are sums of the bounds' sides as the transform turns them; solved for the bounds.
    const CGAffineTransform turn = transform().affine();
    // A quarter turn has a = d = 0 and b = c = 1, so the determinant is -1 and a frame of 40 × 100
    // gives bounds of 100 × 40.
    const double a = std::abs(turn.a), b = std::abs(turn.b), c = std::abs(turn.c), d = std::abs(turn.d);
    const double determinant = a * d - b * c;
    CGSize size = frame.size;
    // At an eighth of a turn all four are equal and the determinant is 0: many sizes have the same
    // frame, so the frame's own size is taken.
    if (std::abs(determinant) > 1e-9) {
        size = {(d * frame.width() - c * frame.height()) / determinant,
            (a * frame.height() - b * frame.width()) / determinant};
    }
    // Turned by 30°, a frame of 100 × 10 would need a height of about -83.
    if (size.width < 0 || size.height < 0) // no rectangle turned like this has such a frame
        size = frame.size;
    setBounds({bounds().origin, size});
    // The bounds must be set before this, as the distance from position to frame is measured with
    // the new size. The frame's origin is met even where its size could not be.
    setPosition(frame.origin - frameAroundPosition(*this).origin);
}

void CALayer::setBorder(double width, const CGColor& color)
{
    set(borderWidthKey, width);
    set(borderColorKey, color);
}

void CALayer::setFilters(ContentsFilter magnification, ContentsFilter minification)
{
    set(magnificationFilterKey, magnification);
    set(minificationFilterKey, minification);
}

void CALayer::setShadow(const CGColor& color, double opacity, double radius, CGSize offset)
{
    set(shadowColorKey, color);
    set(shadowOpacityKey, opacity);
    set(shadowRadiusKey, radius);
    set(shadowOffsetKey, offset);
}

void CALayer::setShouldRasterize(bool rasterizes, double scale)
{
    set(shouldRasterizeKey, rasterizes);
    set(rasterizationScaleKey, scale);
}

// The tree

CALayerPtr CALayer::superlayer() const
{
    // Gives null at the top of a tree, and also while the superlayer is being destroyed.
    return m_superlayer ? m_superlayer->weak_from_this().lock() : nullptr;
}

void CALayer::adopt(const CALayerPtr& layer)
{
    // Starts at this layer itself and goes up to the root, before anything is changed. A cycle
    // would make the walks up the tree endless.
    for (const CALayer* above = this; above; above = above->m_superlayer)
        require(above != layer.get(), "A layer cannot hold itself");
    // Leaves its old place first, so that a layer stands in one place only. When that place was in
    // this layer, `m_sublayers` gets shorter here.
    layer->removeFromSuperlayer();
    layer->m_superlayer = this;
    setNeedsLayout();
}

void CALayer::release(CALayer& layer)
{
    // Cuts the link upward but leaves the list or the mask as it is; clearing those is up to the
    // caller.
    layer.m_superlayer = nullptr;
    LayerCommit::leave(layer);
    setNeedsLayout();
}

void CALayer::addSublayer(const CALayerPtr& layer)
{
    // The size is read before `adopt`. Adding the first of three sublayers again asks for index 3
    // when only two are left, which `insertSublayer` cuts to 2.
    insertSublayer(layer, m_sublayers.size());
}

void CALayer::insertSublayer(const CALayerPtr& layer, std::size_t index)
{
    adopt(layer);
    m_sublayers.insert(m_sublayers.begin() + std::ptrdiff_t(std::min(index, m_sublayers.size())), layer);
}

void CALayer::insertBelow(const CALayerPtr& layer, const CALayerPtr& sibling)
{
    adopt(layer);
    // Looked up only after `adopt`, which may take the layer out of this same list and so make an
    // earlier iterator invalid. A layer given as its own sibling is not found either.
    const auto place = std::ranges::find(m_sublayers, sibling);
    require(place != m_sublayers.end(), "A layer is to stand beside one that is not there");
    m_sublayers.insert(place, layer);
}

void CALayer::insertAbove(const CALayerPtr& layer, const CALayerPtr& sibling)
{
    adopt(layer);
    const auto place = std::ranges::find(m_sublayers, sibling);
    require(place != m_sublayers.end(), "A layer is to stand beside one that is not there");
    m_sublayers.insert(place + 1, layer);
}

void CALayer::removeFromSuperlayer()
{
    const CALayerPtr self = shared_from_this(); // the superlayer may have been the last to hold it
    CALayer* const superlayer = m_superlayer;
    if (!superlayer)
        return;
    superlayer->release(*this);
    // A layer hangs in its superlayer either as the mask or in the list, never in both.
    if (superlayer->m_mask == self)
        superlayer->m_mask = nullptr;
    else
        std::erase(superlayer->m_sublayers, self);
}

void CALayer::removeAllSublayers()
{
    // The list is emptied first, and the old one keeps the layers alive until the loop is through.
    for (const CALayerPtr& layer : std::exchange(m_sublayers, {}))
        release(*layer);
}

void CALayer::removeSublayers(const std::function<bool(const CALayer&)>& leaves)
{
    // Those that stay are put back in their old order. Layout is asked for only when a layer
    // leaves.
    for (CALayerPtr& layer : std::exchange(m_sublayers, {})) {
        if (leaves(*layer))
            release(*layer);
        else
            m_sublayers.push_back(std::move(layer));
    }
}

void CALayer::setMask(const CALayerPtr& mask)
{
    if (mask == m_mask)
        return;
    // This also sets `m_mask` to null, through the mask's own superlayer.
    if (m_mask)
        m_mask->removeFromSuperlayer();
    // A mask that was a sublayer here leaves the list by this. No separate mark is needed, since
    // adopting and releasing both ask for layout.
    if (mask)
        adopt(mask);
    m_mask = mask;
}

void CALayer::setName(const QString& name)
{
    m_name = name;
    markChanged();
}

CALayerPtr CALayer::named(const QString& name)
{
    // Looks at the layer itself, then depth first through the sublayers; the first match wins.
    // Masks are not searched.
    if (m_name == name)
        return shared_from_this();
    for (const CALayerPtr& layer : m_sublayers) {
        if (const CALayerPtr found = layer->named(name))
            return found;
    }
    return nullptr;
}

/// Whoever holds a changed layer has changed as well, so this goes up only as far as the last commit reached.
void CALayer::markChanged()
{
    // Stopping at the first marked layer relies on all those above it being marked too. `adopt`
    // keeps that true by marking the new superlayer after the link is made.
    for (CALayer* layer = this; layer && !layer->m_commit->changed; layer = layer->m_superlayer)
        layer->m_commit->changed = true;
}

/// Whether it was committed and is still held by a tree.
bool CALayer::isShown() const
{
    if (!m_commit->node)
        return false;
    const CALayer* layer = this;
    // Climbs to the nearest layer that a tree holds directly, or else to the root.
    while (layer->m_commit->trees == 0 && layer->m_superlayer)
        layer = layer->m_superlayer;
    return layer->m_commit->trees > 0;
}

// Motion

void CALayer::add(const CAAnimation& animation, const QString& key)
{
    auto& animations = m_commit->animations;
    const bool isTransition = std::holds_alternative<CATransition>(animation);
    // Implicit animations give way to an explicit one for the same property. They are built as
    // basic animations in `moveFromShown`, which is why the `std::get` below holds.
    std::erase_if(animations, [&](const auto& older) {
        // A transition starts from all that shows, another transition included.
        return older->key == key || (isTransition && std::holds_alternative<CATransition>(older->animation))
            || (older->implicit
                && concerns(animation, std::get<CABasicAnimation>(older->animation).keyPath.property()));
    });
    // The transaction's duration is read now, at the call, and not when the commit comes.
    animations.push_back(std::make_shared<CommittedAnimation>(CommittedAnimation{
        .key = key,
        .animation = settled(animation, 0, CATransaction::animationDuration()),
        .added = CommittedAnimation::notYet,
    }));
    markChanged();
}

void CALayer::removeAnimation(const QString& key)
{
    // Implicit animations bear the name of their property as key, so they can be removed by it as
    // well. Without a match nothing is marked.
    if (std::erase_if(m_commit->animations, [&](const auto& animation) { return animation->key == key; }) > 0)
        markChanged();
}

void CALayer::removeAllAnimations()
{
    if (!std::exchange(m_commit->animations, {}).empty())
        markChanged();
}

QStringList CALayer::animationKeys() const
{
    QStringList keys;
    for (const auto& animation : m_commit->animations) {
        // Animations whose time is over can still stand in the list, so they are passed over here.
        if (!isGone(*animation))
            keys.append(animation->key);
    }
    return keys;
}

const CAAnimation* CALayer::animation(const QString& key) const
{
    for (const auto& animation : m_commit->animations) {
        // The pointer leads into the list's own entry: do not keep it beyond a removal or
        // replacement.
        if (animation->key == key && !isGone(*animation))
            return &animation->animation;
    }
    return nullptr;
}

std::optional<LayerValues> CALayer::presentation() const
{
    if (!m_commit->node)
        return std::nullopt;
    // Comes from the last commit, so values set since then do not show in it yet.
    return m_commit->node->shown(CACurrentMediaTime());
}

LayerValue CALayer::shownValue(const KeyPath& path) const
{
    // A layer that was never committed answers with its model value.
    return presentation().value_or(m_values).value(path);
}

void CALayer::disableActions(const std::vector<KeyPath>& keys)
{
    // Only the property is noted, so a key path to a part stops implicit motion of the whole. Keys
    // add up over several calls.
    for (const KeyPath& key : keys)
        m_commit->jumping.push_back(&key.property());
}

bool CALayer::movesByItself(const LayerPropertyInfo& property) const
{
    return property.onChange == animate;
}

/// Called with the new value in place: lets it come about gradually, where that is wanted.
void CALayer::moveFromShown(const LayerPropertyInfo& property)
{
    auto& animations = m_commit->animations;
    // Goes first, whether or not a new motion follows: with actions disabled the value then really
    // jumps, and an older implicit motion does not count as a rival in the test below.
    std::erase_if(
        animations, [&](const auto& older) { return older->implicit && concerns(older->animation, property); });

    const double duration = CATransaction::animationDuration();
    // An explicit animation of the property that is alive keeps its hold, and a layer that no tree
    // shows has nothing to move from.
    const bool moves = movesByItself(property) && !CATransaction::disableActions() && duration > 0
        && std::ranges::find(m_commit->jumping, &property) == m_commit->jumping.end() && isShown()
        && std::ranges::none_of(
            animations, [&](const auto& other) { return concerns(other->animation, property) && isAlive(*other); });
    if (!moves)
        return;
    // The start is what shows, not the old model value. If a move from 0 to 100 has come to 40
    // when 200 is set, the new one goes from 40 to 200.
    LayerValue shown = shownValue(property);
    if (shown == m_values.value(property))
        return;
    // No `toValue` is given, so it runs to what shows beneath it, which is the new model value.
    animations.push_back(std::make_shared<CommittedAnimation>(CommittedAnimation{
        .key = property.name,
        .animation = CABasicAnimation{
            .keyPath = property,
            .fromValue = std::move(shown),
            .timing{ .duration = duration, .timingFunction = CATransaction::timingFunction() },
        },
        .added = CommittedAnimation::notYet,
        .implicit = true,
    }));
}

// Drawing

void CALayer::setNeedsDisplay()
{
    // Only marks; drawing waits for `displayIfNeeded`, however often this is called before.
    m_needsDisplay = true;
    markChanged();
}

void CALayer::displayIfNeeded()
{
    // The base draws nothing. An override has to test `needsDisplay()` before it calls this.
    m_needsDisplay = false;
}

void CALayer::setNeedsLayout()
{
    m_needsLayout = true;
    markChanged();
}

std::shared_ptr<const void> CALayer::makeRecord(const LayerNode&, const LayerNode*, double)
{
    // Kinds that show from a record of their own override this; a plain layer needs none.
    return nullptr;
}

// Coordinates

namespace {

/// From the layer's coordinates to those in which its tree places the root. Each level is flattened into the next.
QTransform placeInTree(const CALayer* layer)
{
    // Without a layer this stays the identity, so null stands for the coordinates outside the
    // root.
    QTransform place;
    for (CALayerPtr superlayer; layer; layer = superlayer.get()) {
        superlayer = layer->superlayer();
        CATransform3D level = placeInSuperlayer(layer->values());
        // The sublayer transform moves sublayers but not the mask, which is placed by its own
        // values alone.
        if (superlayer && superlayer->mask().get() != layer)
            level = level.then(placeOfSublayers(superlayer->values()));
        // Qt applies the left factor first, so the layer's own level comes before those above it.
        place = place * level.projected();
    }
    return place;
}

QTransform between(const CALayer* from, const CALayer* to)
{
    // Up from one layer to the root, then down to the other. With offsets of 30 and 10 in the same
    // tree, x = 5 becomes 35 and then 25.
    return placeInTree(from) * placeInTree(to).inverted();
}

}

CGPoint CALayer::convertTo(CGPoint point, const CALayer* layer) const
{
    const QPointF there = between(this, layer).map(QPointF(point));
    return {there.x(), there.y()};
}

CGPoint CALayer::convertFrom(CGPoint point, const CALayer* layer) const
{
    // The same way with its ends exchanged: from the other layer into this one.
    const QPointF here = between(layer, this).map(QPointF(point));
    return {here.x(), here.y()};
}

CGRect CALayer::convertTo(const CGRect& rect, const CALayer* layer) const
{
    // A turned rectangle comes back as the upright box around it, so converting there and back can
    // make it larger.
    const QRectF there = between(this, layer).mapRect(QRectF(rect));
    return {there.x(), there.y(), there.width(), there.height()};
}
