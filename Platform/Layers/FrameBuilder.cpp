#include "Layers/FrameBuilder.h"

#include "Layers/LayerGeometry.h"
#include "Layers/LayerOutline.h"
#include "Layers/Painting/DisplayList.h"
#include "Layers/Painting/Halves.h"

/// A layer about to be added, with the place of its superlayer.
struct FrameBuilder::Child {
    const LayerNode* node;
    LayerValues shown;
    double time;
    Place parent;
};

namespace {

/// Whether an animation changes where the layer or its sublayers lie.
bool isMoving(const CAAnimation& animation)
{
    const auto changesPlace = [](const KeyPath& path) {
        const LayerPropertyInfo* const places[]{&CALayer::positionKey, &CALayer::transformKey, &CALayer::boundsKey,
            &CALayer::anchorPointKey, &CALayer::zPositionKey, &CALayer::sublayerTransformKey};
        return std::find(std::begin(places), std::end(places), &path.property()) != std::end(places);
    };
    if (const auto* basic = std::get_if<CABasicAnimation>(&animation))
        return changesPlace(basic->keyPath);
    if (const auto* spring = std::get_if<CASpringAnimation>(&animation))
        return changesPlace(spring->keyPath);
    if (const auto* keyframes = std::get_if<CAKeyframeAnimation>(&animation))
        return changesPlace(keyframes->keyPath);
    if (const auto* group = std::get_if<CAAnimationGroup>(&animation))
        return std::any_of(group->animations.begin(), group->animations.end(), isMoving);
    return false;
}

bool isMoving(const LayerNode& node, double time)
{
    return std::any_of(node.animations.begin(), node.animations.end(), [time](const auto& committed) {
        const AnimationTiming& timing = committed->animation.timing();
        return timing.speed != 0 && timing.beginTime <= time && time < endOf(*committed)
            && isMoving(committed->animation);
    });
}

std::shared_ptr<const ColorTable> colorTable(const CGGradient& gradient, const std::function<QRgb(CGColor)>& pixel)
{
    constexpr int count = 1024;
    auto table = std::make_shared<ColorTable>(count);
    for (int i = 0; i < count; ++i)
        (*table)[i] = pixel(gradient.at(double(i) / (count - 1)));
    return table;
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
    for (; steps >= 1; --steps) {
        if (const CGImage half = halved(paint.picture))
            paint.picture = half;
    }
    if (steps > 0 && reduced == ContentsFilter::trilinear) {
        paint.smaller = halved(paint.picture);
        paint.share = steps;
    }
    return paint;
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
    m_place.planeToPixels = QTransform(scale, 0, 0, -scale, 0, size.height * scale);
}

double FrameBuilder::deviceScale() const
{
    const QTransform& t = m_place.toPixels;
    return std::sqrt(std::abs(t.m11() * t.m22() - t.m12() * t.m21())) / std::abs(t.m33());
}

CGColor FrameBuilder::tinted(const CGColor& color) const
{
    const CGColor& tint = m_place.tint;
    return CGColor::rgb(
        color.red * tint.red, color.green * tint.green, color.blue * tint.blue, color.alpha * tint.alpha);
}

// What layers show

void FrameBuilder::addArea(const CGPath& path, FillRule rule, PaintedShape shape)
{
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
    if (color.alpha > 0 && style.width > 0)
        fill(path.stroked(style), color);
}

void FrameBuilder::linearGradient(const CGPath& area, const CGGradient& gradient, CGPoint from, CGPoint to)
{
    const CGPoint way = to - from;
    const double square = way.x * way.x + way.y * way.y;
    // Without a length every point lies behind the end.
    const QTransform toWay = square > 0
        ? QTransform(way.x / square, 0, way.y / square, 0, -(from.x * way.x + from.y * way.y) / square, 0)
        : QTransform(0, 0, 0, 0, 1, 0);
    const auto pixel = [this](const CGColor& color) { return qPremultiply(tinted(color).toQColor().rgba()); };
    addArea(area, FillRule::winding,
        {.paint = GradientPaint{colorTable(gradient, pixel), m_place.toPixels.inverted() * toWay}});
}

void FrameBuilder::radialGradient(const CGPath& area, const CGGradient& gradient, CGPoint center, CGSize radii)
{
    constexpr double smallest = 1e-6;
    const double x = 1 / std::max(radii.width, smallest), y = 1 / std::max(radii.height, smallest);
    const QTransform toCircle(x, 0, 0, y, -center.x * x, -center.y * y);
    const auto pixel = [this](const CGColor& color) { return qPremultiply(tinted(color).toQColor().rgba()); };
    addArea(area, FillRule::winding,
        {.paint = GradientPaint{colorTable(gradient, pixel), m_place.toPixels.inverted() * toCircle, true}});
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
    const double y = m_place.isFlipped ? rect.minY() : rect.maxY() - size.height;
    addTextured(bitmap, {{rect.minX(), y}, size}, {}, {}, !m_place.isMoving);
}

void FrameBuilder::addTextured(
    const CGImage& picture, const CGRect& rect, ContentsFilter enlarged, ContentsFilter reduced, bool isOnWholePixels)
{
    bool isVisible = false;
    const QTransform toPoints = m_place.toPixels.inverted(&isVisible);
    if (!picture || rect.isEmpty() || !isVisible)
        return;
    const double area = rect.width() * rect.height() * deviceScale() * deviceScale();
    PicturePaint paint = paintOf(picture, std::sqrt(picture.width() * picture.height() / area), enlarged, reduced);
    paint.tint = m_place.tint;

    // A picture's y runs down, so its upper edge lies at the largest y unless that runs down as well.
    const double x = paint.picture.width() / rect.width(), y = paint.picture.height() / rect.height();
    paint.toPicture = toPoints
        * (m_place.isFlipped ? QTransform(x, 0, 0, y, -rect.minX() * x, -rect.minY() * y)
                             : QTransform(x, 0, 0, -y, -rect.minX() * x, rect.maxY() * y));
    isOnWholePixels = isOnWholePixels && isOfPixelSize(paint.toPicture);
    addArea(CGPath::rect(rect), FillRule::winding, {.paint = std::move(paint), .isOnWholePixels = isOnWholePixels});
}

// Layers in each other

template <class Add> PaintedGroup FrameBuilder::collected(Add&& add)
{
    const Place place = m_place;
    PaintedGroup group;
    QTransform& t = m_place.toPixels;
    if (t.isAffine()) {
        group.origin = {t.dx(), t.dy()};
        t.setMatrix(t.m11(), t.m12(), 0, t.m21(), t.m22(), 0, 0, 0, 1);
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
    const CATransform3D moved
        = transform.translated(-center.x, -center.y).then(CATransform3D::translation(center.x, center.y));
    const CGColor outerTint = m_place.tint;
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
    if (node.kind->isPlane)
        place.planeToPixels = m_place.toPixels;
    else
        place.toPlane = place.toPlane.then(m_place.toPlane);

    std::vector<Child> children;
    children.reserve(node.children.size());
    for (const LayerNodePtr& child : node.children)
        children.push_back({child.get(), child->shown(time), time, place});
    const auto depth = [](const Child& child) { return child.shown.get(CALayer::zPositionKey); };
    std::stable_sort(
        children.begin(), children.end(), [&depth](const Child& a, const Child& b) { return depth(a) < depth(b); });
    for (Child& child : children) {
        if (m_planes && child.node->kind->isPlane)
            m_planes->push_back(std::move(child));
        else
            add(child);
    }
}

void FrameBuilder::add(const Child& child)
{
    const auto& [node, shown, time, parent] = child;
    const double opacity = shown.get(CALayer::opacityKey) * parent.opacity;
    if (shown.get(CALayer::hiddenKey) || opacity <= 0)
        return;
    const Place outer = std::exchange(m_place, parent);
    m_place.toPlane = placeInSuperlayer(shown).then(parent.toPlane);
    m_place.toPixels = m_place.toPlane.projected() * m_place.planeToPixels;
    m_place.isFlipped = parent.isFlipped != shown.get(CALayer::geometryFlippedKey);
    m_place.isMoving = parent.isMoving || isMoving(*node, time);
    if (node->kind->isPlane) {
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
    if (m_planes) {
        node.kind->show(node, shown, time, *this);
        return;
    }
    std::vector<Child> planes;
    m_planes = &planes;
    node.kind->show(node, shown, time, *this);
    m_planes = nullptr;
    for (const Child& plane : planes)
        add(plane);
}

void FrameBuilder::addPlane(const LayerNode& node, const LayerValues& shown, double time, double opacity)
{
    if (opacity == 1 && !node.mask) {
        addLook(node, shown, time);
        return;
    }
    PaintedGroup picture = collected([&](PaintedGroup& group) {
        addLook(node, shown, time);
        if (node.mask)
            group.mask = collected([&](PaintedGroup&) { addMask(*node.mask, time); }).content;
    });
    picture.opacity = opacity;
    m_list->add(std::move(picture));
}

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
        fill(outlineOf(shown), *color);
    const auto addInner = [&] {
        addContents(shown);
        node.kind->show(node, shown, time, *this);
    };
    if (shown.get(CALayer::masksToBoundsKey)) {
        m_list->add(collected([&](PaintedGroup& group) {
            group.clip = Outline(outlineOf(shown), m_place.toPixels);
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
    LayerValues inner = shown;
    const CGRect bounds = shown.get(CALayer::boundsKey);
    CGPath ring = outlineOf(shown);
    if (const CGRect hole = bounds.inset(width); !hole.isEmpty()) {
        inner.set(CALayer::boundsKey, hole);
        inner.set(CALayer::cornerRadiusKey, std::max(0.0, shown.get(CALayer::cornerRadiusKey) - width));
        ring.add(outlineOf(inner));
    }
    fill(ring, shown.get(CALayer::borderColorKey), FillRule::evenOdd);
}
