/*
 * Walks the tree of layers at one time and adds what each of them shows to the current display
 * list. `add` works out where a layer lies on the pixels from the place of its superlayer, then
 * hands it to `addPlane` or `addWithDepth`; `addChildren` comes back to `add` for the layers
 * below. The place of the layer at hand is kept in `m_place`, which `add` replaces on the way down
 * and puts back on the way up. While `m_planes` is set, planes are put aside there instead of
 * being painted, until `addWithDepth` has ordered them.
 */
#include "Core/Parallel.h"
#include "Layers/Frames/FrameBuilder.h"
#include "Layers/Frames/LayerOutline.h"
#include "Layers/LayerGeometry.h"
#include "Layers/Painting/DepthOrder.h"
#include "Layers/Painting/DisplayList.h"

namespace Platform {

// Layers in each other: their places, their order, and what each consists of.

/// A layer about to be added, with the place of its superlayer.
struct FrameBuilder::Child {
    const LayerNode* node;
    LayerValues shown;
    double time;
    // A copy, because a plane that was put aside is added when `m_place` has long become another.
    Place parent;
};

namespace {

/// Whether an animation changes where the layer or its sublayers lie.
bool isMoving(const CAAnimation& animation)
{
    const LayerPropertyInfo* const places[]{&CALayer::positionKey, &CALayer::transformKey, &CALayer::boundsKey,
        &CALayer::anchorPointKey, &CALayer::zPositionKey, &CALayer::sublayerTransformKey};
    return std::ranges::any_of(places, [&](const LayerPropertyInfo* place) { return concerns(animation, *place); });
}

// The begin counts and the end does not. An animation of speed 0 stands still, so it is no motion,
// though `endOf` lets it last forever.
bool isMoving(const LayerNode& node, double time)
{
    return std::any_of(node.animations.begin(), node.animations.end(), [time](const auto& committed) {
        const CAMediaTiming& timing = committed->animation.timing();
        return timing.speed != 0 && timing.beginTime <= time && time < endOf(*committed)
            && isMoving(committed->animation);
    });
}

struct ShownLayer {
    const LayerNode* node;
    LayerValues values;
    double depth;
};

// Hidden layers are left out. The sort has to be stable, as siblings of equal depth keep the order
// of `nodes`: depths 0, 1, 0 are drawn as first, third, second.
std::vector<ShownLayer> inDrawingOrder(const std::vector<LayerNodePtr>& nodes, double time)
{
    std::vector<ShownLayer> layers;
    layers.reserve(nodes.size());
    for (const LayerNodePtr& node : nodes) {
        LayerValues shown = node->shown(time);
        if (const double depth = shown.get(CALayer::zPositionKey); !shown.get(CALayer::hiddenKey))
            layers.push_back({node.get(), std::move(shown), depth});
    }
    if (!std::ranges::is_sorted(layers, {}, &ShownLayer::depth))
        std::ranges::stable_sort(layers, {}, &ShownLayer::depth);
    return layers;
}

/// A crowd of siblings is walked on all cores, so many at a time.
constexpr std::size_t layersOfPart = 256;

// Of 600 layers, the parts 0 and 1 have 256 each and part 2 has the other 88. An index past the
// last part would break the precondition of `subspan`.
std::span<const ShownLayer> partOf(std::span<const ShownLayer> crowd, std::size_t index)
{
    const std::span rest = crowd.subspan(index * layersOfPart);
    return rest.first(std::min(rest.size(), layersOfPart));
}

/// The outline smaller by `width` on every side, or nothing when none is left.
CGPath outlineInside(LayerValues shown, double width)
{
    const CGRect inner = shown.get(CALayer::boundsKey).inset(width);
    if (inner.isEmpty())
        return {};
    shown.set(CALayer::boundsKey, inner);
    // A radius of 10 within a border of 4 becomes 6, which keeps both curves about the same
    // centre. A border wider than the radius leaves square corners inside.
    shown.set(CALayer::cornerRadiusKey, std::max(0.0, shown.get(CALayer::cornerRadiusKey) - width));
    return outlineOf(shown);
}

/// The outline of what lies beneath the border. It ends in the middle of an opaque one, so that nothing shines through
/// where the outer edge is soft.
CGPath outlineBeneathBorder(const LayerValues& shown)
{
    const double width = shown.get(CALayer::borderWidthKey);
    // Through a translucent border the background is seen, so then it has to reach the outer edge.
    // Under an opaque border of 4 it ends 2 inside.
    const bool isHidden = width > 0 && shown.get(CALayer::borderColorKey).alpha >= 1;
    return isHidden ? outlineInside(shown, width / 2) : outlineOf(shown);
}

}

void FrameBuilder::addRoot(const LayerNode& root, double time)
{
    const LayerValues shown = root.shown(time);
    add({&root, shown, time, m_place});
}

void FrameBuilder::addSublayers(const LayerNode& node, const LayerValues& shown, double time)
{
    addChildren(node, shown, time, {});
}

// Adds the sublayers once more, transformed about the centre of the bounds. The tint is split: its
// colour goes down to the sublayers in `m_place.tint`, its alpha becomes the opacity of the group,
// so that it does not count twice.
void FrameBuilder::addCopy(
    const LayerNode& node, const LayerValues& shown, double time, const CATransform3D& transform, const CGColor& tint)
{
    if (tint.alpha <= 0)
        return;
    const CGPoint center = shown.get(CALayer::boundsKey).center();
    // With the centre at (50, 50) and a transform that doubles, the point (60, 50) goes to (10,
    // 0), (20, 0) and at last (70, 50).
    const CATransform3D moved
        = transform.translated(-center.x, -center.y).then(CATransform3D::translation(center.x, center.y));
    const CGColor outerTint = m_place.tint;
    m_place.tint = tinted(tint.withAlpha(1));
    PaintedGroup copy = collected([&](PaintedGroup&) { addChildren(node, shown, time, moved); });
    m_place.tint = outerTint;
    copy.opacity = tint.alpha;
    m_list->add(std::move(copy));
}

// Paints the sublayers once and repeats that picture. This works where a step is the same shift on
// the pixels for each copy; with perspective, a turn or a `sublayerTransform` it returns false
// with nothing added, and the caller has to make the copies otherwise.
bool FrameBuilder::addShiftedCopies(
    const LayerNode& node, const LayerValues& shown, double time, const CATransform3D& step, int count)
{
    if (step != CATransform3D::translation(step.m41, step.m42) || !m_place.toPixels.isAffine()
        || !shown.get(CALayer::sublayerTransformKey).isIdentity())
        return false;
    const CGPoint way = wayOnPixels({step.m41, step.m42});
    const CGRect window = m_place.window;
    // Later copies bring into the window what now lies before it. With a window from 0 to 100, a
    // way of 30 and 3 copies, it is widened to begin at -90.
    m_place.window = window.united(window.offset(-way.x * count, -way.y * count));
    PaintedGroup copy = collected([&](PaintedGroup&) { addChildren(node, shown, time, {}); });
    m_place.window = window;
    const CGPoint first = copy.origin;
    for (int i = 0; i < count; ++i) {
        // The copies share one content and differ in their origin. Those that end up outside the
        // real window are dropped.
        copy.origin = first + way * i;
        if (copy.content->box.offset(copy.origin.x, copy.origin.y).intersects(window))
            m_list->add(copy);
    }
    return true;
}

void FrameBuilder::addChildren(const LayerNode& node, const LayerValues& shown, double time, const CATransform3D& moved)
{
    Place place = m_place;
    place.toPlane = moved.then(placeOfSublayers(shown));
    // A plane is flat, so its sublayers start afresh from its pixels. Other layers pass their
    // transform on in three dimensions, and it adds up until the next plane.
    if (node.kind->isPlane)
        place.planeToPixels = m_place.toPixels;
    else
        place.toPlane = place.toPlane.then(m_place.toPlane);

    const std::vector<ShownLayer> children = inDrawingOrder(node.children, time);
    const auto addSome = [&](FrameBuilder& builder, std::span<const ShownLayer> some) {
        for (const ShownLayer& layer : some) {
            Child child{layer.node, layer.values, time, place};
            if (m_planes && child.node->kind->isPlane)
                m_planes->push_back(std::move(child));
            else
                builder.add(child);
        }
    };
    // Fewer than 512 children are not worth splitting. While planes are put aside, all parts would
    // push to the same vector, so that stays on one thread too.
    if (children.size() < 2 * layersOfPart || m_planes || m_place.fadesInParts) // parts would fade as wholes
        return addSome(*this, children);

    // Rounded up, so 600 children make 3 parts. Each is a copy of this builder with a place of its
    // own, but it needs a new list, or all would write to this one.
    std::vector<FrameBuilder> parts((children.size() + layersOfPart - 1) / layersOfPart, *this);
    const auto addPart = [&](std::size_t i) {
        parts[i].m_list = std::make_shared<DisplayList>();
        parts[i].m_list->items.reserve(2 * layersOfPart);
        addSome(parts[i], partOf(children, i));
    };
    // What moves may have a state of its own, as a clip that plays has. It stays on this thread.
    std::vector<std::size_t> still;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (std::ranges::any_of(partOf(children, i), &LayerNode::moves, &ShownLayer::node))
            addPart(i);
        else
            still.push_back(i);
    }
    inParallel(int(still.size()), [&](int i) { addPart(still[i]); });
    // Joined by index and not in the order in which the threads finish, which keeps the drawing
    // order of the siblings.
    for (const FrameBuilder& part : parts) {
        m_list->add(PaintedGroup{.content = part.m_list});
        m_isBehind = m_isBehind || part.m_isBehind;
    }
}

void FrameBuilder::add(const Child& child)
{
    const auto& [node, shown, time, parent] = child;
    // A layer that is no plane has no picture to fade, so its opacity is handed down: 0.5 within
    // 0.5 reaches the next plane as 0.25. At 0 everything below is skipped as well.
    const double opacity = shown.get(CALayer::opacityKey) * parent.opacity;
    if (shown.get(CALayer::hiddenKey) || opacity <= 0)
        return;
    const Place outer = std::exchange(m_place, parent);
    m_place.toPlane = placeInSuperlayer(shown).then(parent.toPlane);
    m_place.toPixels = m_place.toPlane.projected() * m_place.planeToPixels;
    // Two flips, one in the other, cancel out.
    m_place.isFlipped = parent.isFlipped != shown.get(CALayer::geometryFlippedKey);
    m_place.isMoving = parent.isMoving || isMoving(*node, time);
    if (node->kind->isPlane) {
        // Planes further down belong to this one and not to the collection around it, which goes
        // on afterwards.
        auto* const planes = std::exchange(m_planes, nullptr);
        m_place.opacity = 1;
        addPlane(*node, shown, time, opacity);
        m_planes = planes;
    } else {
        m_place.opacity = opacity;
        addWithDepth(*node, shown, time);
    }
    m_place = outer;
}

/// A layer whose sublayers keep their depth, with all such layers right below it: their planes, back to front.
void FrameBuilder::addWithDepth(const LayerNode& node, const LayerValues& shown, double time)
{
    // The outermost such layer collects for those nested in it, so that their planes are ordered
    // together.
    if (m_planes) {
        node.kind->show(node, shown, time, *this);
        return;
    }
    std::vector<Child> planes;
    m_planes = &planes;
    node.kind->show(node, shown, time, *this);
    m_planes = nullptr;

    // Holds pointers into `planes`, which must not grow from here on. `m_planes` is null again, so
    // nothing is put there.
    std::vector<std::pair<StandingPlane, const Child*>> ordered;
    for (const Child& child : planes) {
        const StandingPlane plane(
            child.shown.get(CALayer::boundsKey), placeInSuperlayer(child.shown).then(child.parent.toPlane));
        auto place = ordered.end();
        // Each plane goes back past those it is behind and stops at the first it is not. After A
        // and B, a plane C that is behind B but not behind A gives A, C, B; without such a reason
        // the order of the tree stays.
        while (place != ordered.begin() && plane.isBehind(std::prev(place)->first))
            --place;
        ordered.insert(place, {plane, &child});
    }
    for (const auto& [plane, child] : ordered)
        add(*child);
}

void FrameBuilder::addPlane(const LayerNode& node, const LayerValues& shown, double time, double opacity)
{
    const bool isRasterized = shown.get(CALayer::shouldRasterizeKey);
    const bool fadesInParts = !shown.get(CALayer::allowsGroupOpacityKey);
    if (opacity == 1 && !isRasterized) {
        addFinished(node, shown, time);
        return;
    }
    // Holds for all that is added below; `add` restores the place afterwards.
    m_place.fadesInParts = m_place.fadesInParts || fadesInParts;
    PaintedGroup picture = collected([&](PaintedGroup&) {
        if (isRasterized)
            addRasterized(node, shown, time);
        else
            addFinished(node, shown, time);
    });
    picture.opacity = opacity;
    picture.fadesInParts = fadesInParts;
    m_list->add(std::move(picture));
}

// The mask is placed on the pixels of the layer it masks, like a sublayer of a plane, but takes no
// `sublayerTransform` and no tint from around it.
void FrameBuilder::addMask(const LayerNode& mask, double time)
{
    Place place = m_place;
    place.toPlane = {};
    place.planeToPixels = m_place.toPixels;
    place.tint = CGColor::white();
    add({&mask, mask.shown(time), time, place});
}

/// Background, contents, sublayers and, above them, the border.
void FrameBuilder::addLook(const LayerNode& node, const LayerValues& shown, double time)
{
    if (const auto color = shown.get(CALayer::backgroundColorKey))
        fill(outlineBeneathBorder(shown), *color);
    const auto addInner = [&] {
        addContents(shown);
        node.kind->show(node, shown, time, *this);
    };
    // Background and border follow the outline by themselves, so the clip is for what lies between
    // them.
    if (shown.get(CALayer::masksToBoundsKey)) {
        m_list->add(collected([&](PaintedGroup& group) {
            group.clip = Outline(outlineBeneathBorder(shown), m_place.toPixels);
            addInner();
        }));
    } else {
        addInner();
    }
    addBorder(shown);
}

void FrameBuilder::addContents(const LayerValues& shown)
{
    const CGImage picture = shown.get(CALayer::contentsKey);
    const CGRect bounds = shown.get(CALayer::boundsKey);
    if (!picture)
        return;
    // A picture of 200 by 100 in bounds of 100 by 100 gives 0.5 and 1. The smaller factor fits it
    // in as 100 by 50, the larger covers the bounds with 200 by 100 and sticks out at the sides.
    const double x = bounds.width() / picture.width(), y = bounds.height() / picture.height();
    CGSize size = bounds.size;
    switch (shown.get(CALayer::contentsGravityKey)) {
    case ContentsGravity::resize:
        break;
    case ContentsGravity::resizeAspect:
        size = picture.size() * std::min(x, y);
        break;
    case ContentsGravity::resizeAspectFill:
        size = picture.size() * std::max(x, y);
        break;
    case ContentsGravity::center:
        size = picture.size() * (1 / shown.get(CALayer::contentsScaleKey));
        break;
    }
    // The local `picture` hides the method of that name, hence `this`.
    this->picture(picture, CGRect::around(bounds.center(), size), shown.get(CALayer::magnificationFilterKey),
        shown.get(CALayer::minificationFilterKey));
}

/// The border lies inside the edge.
void FrameBuilder::addBorder(const LayerValues& shown)
{
    const double width = shown.get(CALayer::borderWidthKey);
    if (width <= 0)
        return;
    CGPath ring = outlineOf(shown);
    // By the even-odd rule the inner outline becomes a hole. If the border is so wide that nothing
    // is left inside, the inner path is empty and the whole outline is filled.
    ring.add(outlineInside(shown, width));
    fill(ring, shown.get(CALayer::borderColorKey), FillRule::evenOdd);
}

}
