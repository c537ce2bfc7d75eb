/*
 * Walks a tree of layer nodes at one time and writes what it shows into a display list. `add` sets
 * up the place of a layer, then `addPlane`, `addFinished`, `addTransition` and `addLook` each wrap
 * one more effect around the next; the `show` of the kind comes back through `addSublayers` to
 * `add`. All methods draw at `m_place` into `m_list`, and whoever changes these puts them back;
 * `collected` does so for a group. `m_planes` is set only while the planes of a depth-keeping
 * layer are gathered.
 */
#include "Layers/FrameBuilder.h"

#include "Core/Fatal.h"
#include "Layers/LayerGeometry.h"
#include "Layers/LayerOutline.h"
#include "Layers/Painting/DepthOrder.h"
#include "Layers/Painting/DerivedPictures.h"
#include "Layers/Painting/ListPicture.h"

#include <numbers>

/// A layer about to be added, with the place of its superlayer.
struct FrameBuilder::Child {
    const LayerNode* node;
    LayerValues shown;
    double time;
    // A copy, because a child put off in `m_planes` is drawn after `m_place` has moved on.
    Place parent;
};

namespace {

// The window for rasterized layers, whose bitmap is made whole, whatever part of it is in view.
constexpr CGRect everywhere{-1e6, -1e6, 2e6, 2e6};

/// Whether an animation changes where the layer or its sublayers lie.
bool isMoving(const CAAnimation& animation)
{
    const LayerPropertyInfo* const places[]{&CALayer::positionKey, &CALayer::transformKey, &CALayer::boundsKey,
        &CALayer::anchorPointKey, &CALayer::zPositionKey, &CALayer::sublayerTransformKey};
    return std::ranges::any_of(places, [&](const LayerPropertyInfo* place) { return concerns(animation, *place); });
}

// Counts only what runs right now: an animation from 2 to 5 counts at 2 but no longer at 5, and
// one with speed 0 not at all. A moving layer is not put on whole pixels, as it would go in jerks.
bool isMoving(const LayerNode& node, double time)
{
    return std::any_of(node.animations.begin(), node.animations.end(), [time](const auto& committed) {
        const AnimationTiming& timing = committed->animation.timing();
        return timing.speed != 0 && timing.beginTime <= time && time < endOf(*committed)
            && isMoving(committed->animation);
    });
}

/// How `picture` is drawn when `reduction` of its pixels fall on one, along each axis.
PicturePaint paintOf(const CGImage& picture, double reduction, ContentsFilter enlarged, ContentsFilter reduced)
{
    PicturePaint paint{.picture = picture};
    paint.isSmooth = (reduction > 1 ? reduced : enlarged) != ContentsFilter::nearest;
    if (!paint.isSmooth)
        return paint;
    // Four neighbours are mixed for each pixel. Where that would leave some out, a smaller picture takes the place.
    double steps = std::log2(reduction) - 0.5;
    // With 8 pixels on one, `steps` starts at 2.5, the picture is halved twice, and 0.5 remains.
    // Up to a reduction of about 1.4 it is not above 0 and the picture stays as it is.
    for (; steps >= 1; --steps) {
        if (const CGImage half = halved(paint.picture))
            paint.picture = half;
    }
    // The remainder becomes the share of the next smaller picture, so that the sharpness does not
    // jump while a layer is scaled.
    if (steps > 0 && reduced == ContentsFilter::trilinear) {
        paint.smaller = halved(paint.picture);
        paint.share = steps;
    }
    return paint;
}

/// A picture of a list in its place in that list, or `moved` from there.
PaintedShape shapeOf(const ListPicture& picture, CGPoint moved = {})
{
    // In Qt's products the left factor applies first: the shift is undone, then the list's pixels
    // become those of the picture. The outline needs the way back.
    const QTransform toPicture = QTransform::fromTranslate(-moved.x, -moved.y) * picture.fromList();
    const CGRect area(0, 0, picture.area.width(), picture.area.height());
    return {
        .outline = Outline(CGPath::rect(area), toPicture.inverted()),
        .paint = PicturePaint{.picture = picture.picture, .toPicture = toPicture},
    };
}

/// The pixels that the layer's own background covers, as far as they make an upright rectangle.
CGRect hiddenBelow(const LayerValues& shown, const QTransform& toPixels)
{
    // A background hides what is below only when it is opaque and fades together with its layer.
    // Without group opacity the shadow would show through it, so nothing counts as hidden then.
    const auto color = shown.get(CALayer::backgroundColorKey);
    const bool isUpright = toPixels.isAffine() && toPixels.m12() == 0 && toPixels.m21() == 0;
    if (!color || color->alpha < 1 || !isUpright || !shown.get(CALayer::allowsGroupOpacityKey))
        return CGRect::null();
    // A round corner leaves the rectangle free from 0.293 of its radius inwards, so a radius of 10
    // takes off 3. The further pixel taken off below keeps clear of the soft edge.
    const double corner = 0.3 * std::max(0.0, shown.get(CALayer::cornerRadiusKey));
    return Outline(CGPath::rect(shown.get(CALayer::boundsKey).inset(corner)), toPixels).box.inset(1);
}

/// Cuts a hole into an upright rectangle.
void leaveOut(const CGRect& hole, Outline& outline)
{
    // Under the even-odd rule a place inside both rectangles counts twice and stays empty. A part
    // of the hole outside the outline would count once and be painted, hence the intersection.
    const CGRect inner = hole.intersected(outline.box);
    if (inner.isEmpty())
        return;
    const Outline edges(CGPath::rect(inner), {});
    outline.edges.insert(outline.edges.end(), edges.edges.begin(), edges.edges.end());
    outline.rule = FillRule::evenOdd;
}

/// From where the new picture comes, with y up.
CGPoint directionOf(CATransition::From side)
{
    switch (side) {
    case CATransition::From::right:
        return {1, 0};
    case CATransition::From::left:
        return {-1, 0};
    case CATransition::From::top:
        return {0, 1};
    case CATransition::From::bottom:
        return {0, -1};
    }
    Platform::fatal("A transition comes from one of four sides.");
}

/// Whether pixels are as large as those that they are drawn on, and upright.
bool isOfPixelSize(const QTransform& transform)
{
    const auto isNear = [](double a, double b) { return std::abs(a - b) < 1e-4; };
    return transform.isAffine() && isNear(transform.m11(), 1) && isNear(transform.m22(), 1)
        && isNear(transform.m12(), 0) && isNear(transform.m21(), 0);
}

}

FrameBuilder::FrameBuilder(CGSize size, double scale)
    : m_list(std::make_shared<DisplayList>())
{
    // Layers have y up and pixels have y down: with a height of 100 and a scale of 2, y = 0 lands
    // on row 200 and y = 100 on row 0.
    m_place.planeToPixels = QTransform(scale, 0, 0, -scale, 0, size.height * scale);
    m_place.window = CGRect({}, size * scale).integral();
}

double FrameBuilder::deviceScale() const
{
    const QTransform& t = m_place.toPixels;
    // The root of the area's growth, a mean of both directions: a layer stretched by 2 and by 8
    // has a scale of 4.
    return std::sqrt(std::abs(t.m11() * t.m22() - t.m12() * t.m21())) / std::abs(t.m33());
}

CGColor FrameBuilder::tinted(const CGColor& color) const
{
    const CGColor& tint = m_place.tint;
    return CGColor::rgb(
        color.red * tint.red, color.green * tint.green, color.blue * tint.blue, color.alpha * tint.alpha);
}

bool FrameBuilder::isInWindow(const CGRect& rect) const
{
    const QTransform& t = m_place.toPixels;
    // Under perspective the box is not tested and counts as visible.
    return !t.isAffine()
        || CGAffineTransform{t.m11(), t.m12(), t.m21(), t.m22(), t.dx(), t.dy()}.apply(rect).intersects(m_place.window);
}

/// How far apart two points lie in the list whose distance in the layer is `way`.
CGPoint FrameBuilder::wayOnPixels(CGPoint way) const
{
    // The difference of two mapped points drops the translation but keeps scale, turn and flip.
    const QPointF moved = m_place.toPixels.map(way) - m_place.toPixels.map(QPointF());
    return {moved.x(), moved.y()};
}

/// The window with as much again on each side: what may fall or move into it.
CGRect FrameBuilder::surroundings() const
{
    return m_place.window.inset(-m_place.window.width(), -m_place.window.height());
}

// What layers show

void FrameBuilder::addArea(const CGPath& path, FillRule rule, PaintedShape shape)
{
    // The control points enclose the whole curve, so nothing in view is dropped. The margin of 1
    // keeps paths without width or height.
    if (!isInWindow(path.controlBox().inset(-1)))
        return;
    shape.outline = Outline(path, m_place.toPixels, rule);
    m_list->add(std::move(shape));
}

void FrameBuilder::fill(const CGPath& path, const CGColor& color, FillRule rule)
{
    if (color.alpha > 0)
        addArea(path, rule, {.paint = tinted(color)});
}

void FrameBuilder::stroke(const CGPath& path, const LineStyle& style, const CGColor& color)
{
    // A generous bound, tested before the costly `stroked`: width 2 with a miter limit of 10
    // reaches 20, while a pointed join ends 10 from the line.
    const double reach = style.width * std::max(1.0, style.miterLimit);
    if (color.alpha > 0 && style.width > 0 && isInWindow(path.controlBox().inset(-reach)))
        fill(path.stroked(style), color);
}

void FrameBuilder::linearGradient(const CGPath& area, const CGGradient& gradient, CGPoint from, CGPoint to)
{
    if (gradient.colors.empty())
        return;
    const CGPoint way = to - from;
    // The transform projects a point on the way, with 0 at `from` and 1 at `to`: from (0, 0) to
    // (0, 50), a point at y = 25 gets 25 · 50 / 2500 = 0.5. Dividing by a square of 0 has to be
    // avoided.
    const double square = way.x * way.x + way.y * way.y;
    // Without a length every point lies behind the end.
    const QTransform toWay = square > 0
        ? QTransform(way.x / square, 0, way.y / square, 0, -(from.x * way.x + from.y * way.y) / square, 0)
        : QTransform(0, 0, 0, 0, 1, 0);
    addArea(area, FillRule::winding,
        {.paint = GradientPaint{colorTable(gradient, m_place.tint), m_place.toPixels.inverted() * toWay}});
}

void FrameBuilder::radialGradient(const CGPath& area, const CGGradient& gradient, CGPoint center, CGSize radii)
{
    if (gradient.colors.empty())
        return;
    constexpr double smallest = 1e-6;
    const double x = 1 / std::max(radii.width, smallest), y = 1 / std::max(radii.height, smallest);
    // Makes the ellipse a circle of radius 1 about the origin: with center (10, 10) and radii (20,
    // 5), the point (30, 10) goes to (1, 0). Radii of 0 are raised above to keep the division
    // finite.
    const QTransform toCircle(x, 0, 0, y, -center.x * x, -center.y * y);
    addArea(area, FillRule::winding,
        {.paint = GradientPaint{colorTable(gradient, m_place.tint), m_place.toPixels.inverted() * toCircle, true}});
}

void FrameBuilder::particles(const CGImage& picture, std::vector<Particle> particles, bool additive)
{
    if (!picture || particles.empty())
        return;
    PaintedParticles painted{.sizes = {framed(picture)}, .blend = additive ? Pixels::Blend::add : Pixels::Blend::over};
    const CGSize size = painted.sizes[0].size();
    double smallest = std::numeric_limits<double>::infinity();
    for (const auto& [center, scale, angle, color] : particles) {
        const auto toPixels = [this](CGPoint point) {
            const QPointF pixel = m_place.toPixels.map(point);
            return CGPoint{pixel.x(), pixel.y()};
        };
        const CGPoint middle = toPixels(center);
        const auto way = [&](double length, double angle) {
            // Maps both ends and subtracts, so each side of a particle follows the turns and
            // stretches of the layer.
            return toPixels(center + CGPoint{std::cos(angle), std::sin(angle)} * length) - middle;
        };
        // The picture's rows run down, which is a quarter turn back from its width when y points
        // up and a quarter turn on when the layer is flipped.
        const double down = m_place.isFlipped ? angle + std::numbers::pi / 2 : angle - std::numbers::pi / 2;
        painted.particles.push_back(
            {middle, way(scale * size.width, angle), way(scale * size.height, down), tinted(color)});
        smallest = std::min(smallest, scale * deviceScale());
    }
    // Adds halved pictures until the smallest particle is served: 0.2 goes to 0.4 and 0.8, so two
    // are added. A particle of scale 0 never gets there, and the loop ends where nothing is left
    // to halve.
    for (; smallest < 0.7; smallest *= 2) {
        if (const CGImage half = halved(painted.sizes.back()))
            painted.sizes.push_back(half);
        else
            break;
    }
    m_list->add(std::move(painted));
}

void FrameBuilder::picture(const CGImage& picture, const CGRect& rect, ContentsFilter enlarged, ContentsFilter reduced)
{
    addTextured(picture, rect, enlarged, reduced, false);
}

void FrameBuilder::bitmap(const CGImage& bitmap, const CGRect& rect, double scale)
{
    if (!bitmap || scale <= 0)
        return;
    const CGSize size = bitmap.size() * (1 / scale);
    // The bitmap sticks to the upper left corner and keeps its own size: 200 rows at scale 2 are
    // 100 points, so in an unflipped rect from 0 to 150 it starts at y = 50.
    const double y = m_place.isFlipped ? rect.minY() : rect.maxY() - size.height;
    addTextured(bitmap, {{rect.minX(), y}, size}, {}, {}, !m_place.isMoving);
}

void FrameBuilder::addTextured(
    const CGImage& picture, const CGRect& rect, ContentsFilter enlarged, ContentsFilter reduced, bool isOnWholePixels)
{
    bool isVisible = false;
    // A layer scaled to 0 or seen edge-on has no inverse and covers no pixels.
    const QTransform toPoints = m_place.toPixels.inverted(&isVisible);
    if (!picture || rect.isEmpty() || !isVisible)
        return;
    // The area in pixels: a picture of 400 × 400 in 100 × 100 points at scale 2 has 160000 pixels
    // for 40000, a reduction of 2 along each axis.
    const double area = rect.width() * rect.height() * deviceScale() * deviceScale();
    PicturePaint paint = paintOf(picture, std::sqrt(picture.width() * picture.height() / area), enlarged, reduced);
    paint.tint = m_place.tint;

    // A picture's y runs down, so its upper edge lies at the largest y unless that runs down as well.
    const double x = paint.picture.width() / rect.width(), y = paint.picture.height() / rect.height();
    // Has to follow `paintOf`: x and y are measured on the picture chosen there, which may be a
    // halved one.
    paint.toPicture = toPoints
        * (m_place.isFlipped ? QTransform(x, 0, 0, y, -rect.minX() * x, -rect.minY() * y)
                             : QTransform(x, 0, 0, -y, -rect.minX() * x, rect.maxY() * y));
    // Moving to whole pixels keeps a bitmap sharp only if its pixels are as large as those of the
    // list.
    isOnWholePixels = isOnWholePixels && isOfPixelSize(paint.toPicture);
    addArea(CGPath::rect(rect), FillRule::winding, {.paint = std::move(paint), .isOnWholePixels = isOnWholePixels});
}

// Layers in each other

template <class Add> PaintedGroup FrameBuilder::collected(Add&& add)
{
    // Draws into a fresh list whose origin is that of the layer: for a layer at pixel (30, 40) the
    // group gets that origin, `toPixels` loses its translation, and the window moves by (-30,
    // -40). `add` may set clip, mask and flags of the group, in these new coordinates; `content`
    // is filled in only after it returns.
    const Place place = m_place;
    PaintedGroup group;
    QTransform& t = m_place.toPixels;
    // Under perspective the translation cannot be split off, so place and window stay as they are.
    if (t.isAffine()) {
        group.origin = {t.dx(), t.dy()};
        t.setMatrix(t.m11(), t.m12(), 0, t.m21(), t.m22(), 0, 0, 0, 1);
        m_place.origin = m_place.origin + group.origin;
        m_place.window = m_place.window.offset(-group.origin.x, -group.origin.y);
    }
    const auto list = std::exchange(m_list, std::make_shared<DisplayList>());
    add(group);
    group.content = std::exchange(m_list, list);
    m_place = place;
    return group;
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

void FrameBuilder::addCopy(
    const LayerNode& node, const LayerValues& shown, double time, const CATransform3D& transform, const CGColor& tint)
{
    if (tint.alpha <= 0)
        return;
    const CGPoint center = shown.get(CALayer::boundsKey).center();
    // The transform works about the center of the bounds: it is moved to the origin, transformed
    // and moved back.
    const CATransform3D moved
        = transform.translated(-center.x, -center.y).then(CATransform3D::translation(center.x, center.y));
    const CGColor outerTint = m_place.tint;
    // Only the colour goes down to the sublayers. The alpha fades the finished copy as a whole, or
    // overlapping sublayers would show through each other.
    m_place.tint = tinted(tint.withAlpha(1));
    PaintedGroup copy = collected([&](PaintedGroup&) { addChildren(node, shown, time, moved); });
    m_place.tint = outerTint;
    copy.opacity = tint.alpha;
    m_list->add(std::move(copy));
}

void FrameBuilder::addChildren(const LayerNode& node, const LayerValues& shown, double time, const CATransform3D& moved)
{
    Place place = m_place;
    place.toPlane = moved.then(placeOfSublayers(shown));
    // A plane flattens its sublayers, so their transforms start anew on its pixels. Otherwise
    // their depth goes on: the transform of this layer is appended and the plane further up stays
    // the target.
    if (node.kind->isPlane)
        place.planeToPixels = m_place.toPixels;
    else
        place.toPlane = place.toPlane.then(m_place.toPlane);

    std::vector<Child> children;
    children.reserve(node.children.size());
    for (const LayerNodePtr& child : node.children)
        children.push_back({child.get(), child->shown(time), time, place});
    const auto isLower = [](const Child& a, const Child& b) {
        return a.shown.get(CALayer::zPositionKey) < b.shown.get(CALayer::zPositionKey);
    };
    // Stable, so that sublayers with equal z keep their order in the tree.
    if (!std::ranges::is_sorted(children, isLower))
        std::ranges::stable_sort(children, isLower);
    for (Child& child : children) {
        // While planes are gathered they wait for their order in depth; layers without a plane are
        // entered at once to find the planes below them.
        if (m_planes && child.node->kind->isPlane)
            m_planes->push_back(std::move(child));
        else
            add(child);
    }
}

void FrameBuilder::add(const Child& child)
{
    const auto& [node, shown, time, parent] = child;
    // A layer without a plane has no picture to fade, so it hands its opacity down: 0.5 there and
    // 0.5 on a plane below give 0.25. A plane applies the product itself and starts again at 1 for
    // its sublayers.
    const double opacity = shown.get(CALayer::opacityKey) * parent.opacity;
    if (shown.get(CALayer::hiddenKey) || opacity <= 0)
        return;
    const Place outer = std::exchange(m_place, parent);
    m_place.toPlane = placeInSuperlayer(shown).then(parent.toPlane);
    // `projected` drops the depth, after all transforms up to the plane have been joined in three
    // dimensions.
    m_place.toPixels = m_place.toPlane.projected() * m_place.planeToPixels;
    // A flip within a flipped layer cancels out.
    m_place.isFlipped = parent.isFlipped != shown.get(CALayer::geometryFlippedKey);
    m_place.isMoving = parent.isMoving || isMoving(*node, time);
    if (node->kind->isPlane) {
        // The sublayers of a plane belong on it, not among planes gathered further up.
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
    // Within another depth-keeping layer the planes go to the outermost one, which orders them all
    // together.
    if (m_planes) {
        node.kind->show(node, shown, time, *this);
        return;
    }
    std::vector<Child> planes;
    m_planes = &planes;
    node.kind->show(node, shown, time, *this);
    // From here on `ordered` points into `planes`, which must not grow any more.
    m_planes = nullptr;

    std::vector<std::pair<StandingPlane, const Child*>> ordered;
    for (const Child& child : planes) {
        const StandingPlane plane(
            child.shown.get(CALayer::boundsKey), placeInSuperlayer(child.shown).then(child.parent.toPlane));
        auto place = ordered.end();
        // Each plane moves back past those it lies behind and stops at the first where it does
        // not, so planes that cannot be told apart keep their order.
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
    // The common case needs no group and goes straight into the list.
    if (opacity == 1 && !isRasterized) {
        addFinished(node, shown, time);
        return;
    }
    PaintedGroup picture = collected([&](PaintedGroup&) {
        if (isRasterized)
            addRasterized(node, shown, time);
        else
            addFinished(node, shown, time);
    });
    picture.opacity = opacity;
    picture.fadesInParts = !shown.get(CALayer::allowsGroupOpacityKey);
    m_list->add(std::move(picture));
}

/// The look with its shadow, and of both what the mask leaves.
void FrameBuilder::addFinished(const LayerNode& node, const LayerValues& shown, double time)
{
    const auto addWithShadow = [&] {
        if (shown.get(CALayer::shadowOpacityKey) <= 0) {
            addTransition(node, shown, time);
            return;
        }
        // What lies outside the window may still cast a shadow into it, so the look is collected
        // with a wider one. It is made first because the shadow is drawn from it, but added last
        // so that it lies on top.
        const CGRect window = std::exchange(m_place.window, surroundings());
        PaintedGroup look = collected([&](PaintedGroup&) { addTransition(node, shown, time); });
        m_place.window = window;
        // Collected from the same place as the look, so both lists share their origin and
        // `look.content` fits without a shift.
        m_list->add(collected([&](PaintedGroup& group) {
            if (shown.get(CALayer::masksToBoundsKey))
                group.clip = Outline(outlineOf(shown), m_place.toPixels);
            addShadow(look.content, shown);
        }));
        m_list->add(std::move(look));
    };
    if (!node.mask) {
        addWithShadow();
        return;
    }
    m_list->add(collected([&](PaintedGroup& group) {
        addWithShadow();
        // The translation already went to the outer group, so the mask's list has the same origin
        // as the content and can be used without its group.
        group.mask = collected([&](PaintedGroup&) { addMask(*node.mask, time); }).content;
    }));
}

void FrameBuilder::addMask(const LayerNode& mask, double time)
{
    Place place = m_place;
    // The mask hangs on the layer itself, without the transform for sublayers, and the tint of a
    // copy does not reach it.
    place.toPlane = {};
    place.planeToPixels = m_place.toPixels;
    place.tint = CGColor::white();
    add({&mask, mask.shown(time), time, place});
}

/// `look` is what the layer shows, in a list whose origin is that of the layer.
void FrameBuilder::addShadow(const std::shared_ptr<const DisplayList>& look, const LayerValues& shown)
{
    std::shared_ptr<const DisplayList> caster = look;
    // A path takes the place of the look, so it casts a shadow even where the layer shows nothing.
    // Its black is only a filling: the colour comes from the tint below.
    if (const auto path = shown.get(CALayer::shadowPathKey)) {
        auto area = std::make_shared<DisplayList>();
        area->add({.outline = Outline(*path, m_place.toPixels), .paint = CGColor::black()});
        caster = area;
    }
    if (caster->items.empty())
        return;
    // The radius is in points and the blur in pixels: 3 at scale 2 makes 6.
    const double sigma = std::max(0.0, shown.get(CALayer::shadowRadiusKey)) * deviceScale();
    const ListPicture shadow = shadowOf(caster, surroundings(), sigma);
    const CGSize offset = shown.get(CALayer::shadowOffsetKey);
    const CGColor color = shown.get(CALayer::shadowColorKey);

    PaintedShape shape = shapeOf(shadow, wayOnPixels({offset.width, offset.height}));
    // In a transition the background is only a part of the first item.
    if (!look->items.empty() && std::holds_alternative<PaintedShape>(look->items.front().what))
        leaveOut(hiddenBelow(shown, m_place.toPixels), shape.outline);
    std::get<PicturePaint>(shape.paint).tint
        = tinted(color.withAlpha(color.alpha * shown.get(CALayer::shadowOpacityKey)));
    m_list->add(std::move(shape));
}

/// A bitmap of all that belongs to the layer, taken before its own transform.
void FrameBuilder::addRasterized(const LayerNode& node, const LayerValues& shown, double time)
{
    const double scale = shown.get(CALayer::rasterizationScaleKey);
    if (scale <= 0)
        return;
    const Place place = m_place;
    // Only the scale counts here, so the bitmap does not depend on where the layer lies or how it
    // is turned. The real place comes back before the bitmap is drawn.
    m_place = {.toPixels = QTransform::fromScale(scale, place.isFlipped ? scale : -scale),
        .isFlipped = place.isFlipped,
        .window = everywhere};
    const PaintedGroup content = collected([&](PaintedGroup&) { addFinished(node, shown, time); });
    m_place = place;
    if (content.content->items.empty())
        return;
    const auto [picture, area, placement] = pictureOf(content.content, everywhere);
    // One bitmap pixel in points. Rows run down, so in an unflipped layer the last row gives the
    // lower edge: rows -200 to 0 at scale 2, placed at scale 1, become y from 0 to 100.
    const double size = 1 / (scale * placement.scale);
    const int bottom = place.isFlipped ? area.top : -area.bottom;
    const CGRect rect(area.left * size, bottom * size, area.width() * size, area.height() * size);
    addTextured(picture, rect, ContentsFilter::nearest, ContentsFilter::linear, !place.isMoving);
}

/// The look, and while a transition runs that of the time before as well.
void FrameBuilder::addTransition(const LayerNode& node, const LayerValues& shown, double time)
{
    const CommittedAnimation* committed = nullptr;
    double part = 1;
    for (const auto& animation : node.animations) {
        const auto* transition = std::get_if<CATransition>(&animation->animation);
        // No early end, so of several running transitions the last one wins.
        const auto partNow = transition && animation->before ? partAt(transition->timing, time) : std::nullopt;
        if (partNow) {
            committed = animation.get();
            part = *partNow;
        }
    }
    if (!committed || part >= 1) {
        addLook(node, shown, time);
        return;
    }

    m_list->add(collected([&](PaintedGroup& group) {
        const auto& transition = std::get<CATransition>(committed->animation);
        const bool isPush = transition.type == CATransition::Type::push;
        const CGRect bounds = shown.get(CALayer::boundsKey);
        Outline area(CGPath::rect(bounds), m_place.toPixels);
        // A push slides in parts that are out of view now, so all of the layer's area is drawn and
        // not just the window.
        if (isPush)
            m_place.window = bounds.isEmpty() ? surroundings() : area.box;

        const LayerNode& nodeBefore = *committed->before;
        const PaintedGroup before = collected([&](PaintedGroup&) {
            // The state before may have been in a transition itself, which is shown here as it
            // stood at that moment.
            addTransition(nodeBefore, nodeBefore.shown(committed->beforeTime), committed->beforeTime);
        });
        const auto& [x, y] = m_place.origin;
        // Hands on the fraction of a pixel at which the layer lies, 0.25 for 10.25 and also for
        // -0.75, so that the picture is made on the pixel grid of the target.
        const Placement onPixels{x - std::floor(x), y - std::floor(y)};
        PaintedShape old = shapeOf(pictureOf(before.content, m_place.window, onPixels));
        PaintedGroup now = collected([&](PaintedGroup&) { addLook(node, shown, time); });
        if (!isPush) {
            // The shares add up to 1, so what is the same on both sides stays unchanged. Painted
            // over each other, two halves would cover only 0.75.
            group.isMixture = true;
            old.opacity = 1 - part;
            now.opacity = part;
            m_list->add(std::move(old));
            m_list->add(std::move(now));
            return;
        }
        // Both sides move by as much as the layer is large, or by what they show when it has no size.
        const auto [right, up] = directionOf(transition.subtype);
        CGPoint way;
        if (bounds.isEmpty()) {
            const CGRect box = before.content->box.united(now.content->box);
            // The box is in pixels, where up is negative; the other branch starts from the layer's
            // own axes and so depends on its flip.
            way = {right * box.width(), -up * box.height()};
        } else {
            group.clip = std::move(area);
            way = wayOnPixels({right * bounds.width(), (m_place.isFlipped ? -up : up) * bounds.height()});
        }
        const bool isUpright = way.x == 0 || way.y == 0;
        const auto moved = [&](double part) {
            return isUpright ? CGPoint{std::round(way.x * part), std::round(way.y * part)} : way * part;
        };
        // At part 0 the new side lies a whole way off, at 1 in its place.
        now.origin = moved(1 - part);
        m_list->add(std::move(now));
        PaintedGroup leaving = collected([&](PaintedGroup&) { m_list->add(std::move(old)); });
        // Derived from the rounded place of the new side, so that both always touch: with a way of
        // 101 at part 0.5 the new one lies at 51 and the old one at -50, ending at 51. Rounded for
        // itself it would lie at -51 and leave a gap.
        leaving.origin = now.origin - moved(1);
        m_list->add(std::move(leaving));
    }));
}

/// The outline smaller by `width` on every side, or nothing when none is left.
static CGPath outlineInside(LayerValues shown, double width)
{
    const CGRect inner = shown.get(CALayer::boundsKey).inset(width);
    if (inner.isEmpty())
        return {};
    shown.set(CALayer::boundsKey, inner);
    // Keeps inner and outer corners about the same center: radius 10 inside a border of 4 becomes
    // 6, and inside one of 12 it is 0.
    shown.set(CALayer::cornerRadiusKey, std::max(0.0, shown.get(CALayer::cornerRadiusKey) - width));
    return outlineOf(shown);
}

/// The outline of what lies beneath the border. It ends in the middle of an opaque one, so that nothing shines through
/// where the outer edge is soft.
static CGPath outlineBeneathBorder(const LayerValues& shown)
{
    const double width = shown.get(CALayer::borderWidthKey);
    const bool isHidden = width > 0 && shown.get(CALayer::borderColorKey).alpha >= 1;
    return isHidden ? outlineInside(shown, width / 2) : outlineOf(shown);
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
    // The clip holds contents and sublayers only. The border comes after the group, so it covers
    // the edge of the clip.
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
    // A picture of 200 × 100 in bounds of 100 × 100 gives x = 0.5 and y = 1: the smaller fits it
    // in as 100 × 50, the larger fills the bounds with 200 × 100 and sticks out at the sides.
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
    // Under the even-odd rule the inner outline cuts out the middle. A border of 5 in bounds of 10
    // × 10 leaves no inner outline, and the whole area is filled.
    ring.add(outlineInside(shown, width));
    fill(ring, shown.get(CALayer::borderColorKey), FillRule::evenOdd);
}
