#include "Core/Fatal.h"
#include "Layers/Frames/FrameBuilder.h"
#include "Layers/Frames/LayerOutline.h"
#include "Layers/Painting/ListPicture.h"

namespace Platform {

// What is done with the picture of a whole layer: shadow, mask, rasterizing and transitions.

namespace {

constexpr CGRect everywhere{-1e6, -1e6, 2e6, 2e6};

/// A picture of a list in its place in that list, or `moved` from there.
PaintedShape shapeOf(const ListPicture& picture, CGPoint moved = {})
{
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
    const auto color = shown.get(CALayer::backgroundColorKey);
    const bool isUpright = toPixels.isAffine() && toPixels.m12() == 0 && toPixels.m21() == 0;
    if (!color || color->alpha < 1 || !isUpright)
        return CGRect::null();
    const double corner = 0.3 * std::max(0.0, shown.get(CALayer::cornerRadiusKey));
    return Outline(CGPath::rect(shown.get(CALayer::boundsKey).inset(corner)), toPixels).box.inset(1);
}

/// Cuts a hole into an upright rectangle.
void leaveOut(const CGRect& hole, Outline& outline)
{
    const CGRect inner = hole.intersected(outline.box);
    if (inner.isEmpty())
        return;
    const Outline edges(CGPath::rect(inner), {});
    outline.edges.insert(outline.edges.end(), edges.edges.begin(), edges.edges.end());
    outline.rule = FillRule::evenOdd;
}

const PaintedShape* onlyShape(const DisplayList& list)
{
    return list.items.size() == 1 ? std::get_if<PaintedShape>(&list.items.front().what) : nullptr;
}

bool fillsAllOf(const PaintedShape& shape, const CGRect& box)
{
    constexpr double rounding = 1e-3;
    const CGRect area = shape.outline.box.inset(-rounding);
    return shape.outline.isUprightRectangle() && !shape.isOnWholePixels && area.contains(box.origin)
        && area.contains(CGPoint{box.maxX(), box.maxY()});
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
    fatal("A transition comes from one of four sides.");
}

}

/// What the mask leaves of the look and its shadow.
void FrameBuilder::addFinished(const LayerNode& node, const LayerValues& shown, double time)
{
    if (!node.mask) {
        addWithShadow(node, shown, time);
        return;
    }
    m_list->add(collected([&](PaintedGroup& group) {
        addWithShadow(node, shown, time);
        group.mask = collected([&](PaintedGroup&) { addMask(*node.mask, time); }).content;
        // One solid shape needs no picture of its own: it is a clip, or even the outline of what it cuts.
        const PaintedShape* const cover = onlyShape(*group.mask);
        if (!cover || !cover->isSolid())
            return;
        if (const PaintedShape* shape = onlyShape(*m_list); shape && fillsAllOf(*shape, cover->outline.box)) {
            PaintedShape cut = *shape;
            cut.outline = cover->outline;
            *m_list = {};
            m_list->add(std::move(cut));
        } else {
            group.clip = cover->outline;
        }
        group.mask = nullptr;
    }));
}

void FrameBuilder::addWithShadow(const LayerNode& node, const LayerValues& shown, double time)
{
    if (shown.get(CALayer::shadowOpacityKey) <= 0) {
        addNowAndBefore(node, shown, time);
        return;
    }
    const CGRect window = std::exchange(m_place.window, surroundings());
    PaintedGroup look = collected([&](PaintedGroup&) { addNowAndBefore(node, shown, time); });
    m_place.window = window;
    m_list->add(collected([&](PaintedGroup& group) {
        if (shown.get(CALayer::masksToBoundsKey))
            group.clip = Outline(outlineOf(shown), m_place.toPixels);
        addShadow(look.content, shown);
    }));
    m_list->add(std::move(look));
}

/// `look` is what the layer shows, in a list whose origin is that of the layer.
void FrameBuilder::addShadow(const std::shared_ptr<const DisplayList>& look, const LayerValues& shown)
{
    std::shared_ptr<const DisplayList> caster = look;
    if (const auto path = shown.get(CALayer::shadowPathKey)) {
        auto area = std::make_shared<DisplayList>();
        area->add({.outline = Outline(*path, m_place.toPixels), .paint = CGColor::black()});
        caster = area;
    }
    const double sigma = std::max(0.0, shown.get(CALayer::shadowRadiusKey)) * deviceScale();
    const CGSize offset = shown.get(CALayer::shadowOffsetKey);
    const CGPoint way = wayOnPixels({offset.width, offset.height});
    const CGRect reach = caster->box.inset(-3 * sigma - 1).offset(way.x, way.y);
    if (caster->items.empty() || !reach.intersects(m_place.window))
        return;
    const CGColor color = shown.get(CALayer::shadowColorKey);
    PaintedShape shape = shapeOf(shadowOf(caster, surroundings(), sigma), way);
    // In a transition the background is only a part of the first item.
    const bool isCard = !look->items.empty() && std::holds_alternative<PaintedShape>(look->items.front().what);
    if (isCard && !m_place.fadesInParts)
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
    m_place = {.toPixels = QTransform::fromScale(scale, place.isFlipped ? scale : -scale),
        .isFlipped = place.isFlipped,
        .window = everywhere};
    const PaintedGroup content = collected([&](PaintedGroup&) { addFinished(node, shown, time); });
    m_place = place;
    if (content.content->items.empty())
        return;
    const auto [picture, area, placement] = pictureOf(content.content, everywhere);
    const double size = 1 / (scale * placement.scale);
    const int bottom = place.isFlipped ? area.top : -area.bottom;
    const CGRect rect(area.left * size, bottom * size, area.width() * size, area.height() * size);
    addTextured(picture, rect, ContentsFilter::nearest, ContentsFilter::linear, !place.isMoving);
}

/// The look, and while a transition runs that of the time before as well.
void FrameBuilder::addNowAndBefore(const LayerNode& node, const LayerValues& shown, double time)
{
    const CommittedAnimation* committed = nullptr;
    double part = 1;
    for (const auto& animation : node.animations) {
        const auto* transition = std::get_if<CATransition>(&animation->animation);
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

    const auto& transition = std::get<CATransition>(committed->animation);
    const bool isPush = transition.type == CATransition::Type::push;
    const CGRect bounds = shown.get(CALayer::boundsKey);
    m_list->add(collected([&](PaintedGroup& group) {
        if (isPush) // what lies beside the window now may move into it
            m_place.window = bounds.isEmpty() ? surroundings() : Outline(CGPath::rect(bounds), m_place.toPixels).box;
        const LayerNode& last = *committed->before;
        const auto before = collected(
            [&](PaintedGroup&) { addNowAndBefore(last, last.shown(committed->beforeTime), committed->beforeTime); });
        const auto& [x, y] = m_place.origin;
        // Fitted to the pixels, the picture of a layer that moves would be a new one in each frame.
        const Placement onPixels = m_place.isMoving ? Placement() : Placement{x - std::floor(x), y - std::floor(y)};
        PaintedShape old = shapeOf(pictureOf(before.content, m_place.window, onPixels));
        PaintedGroup now = collected([&](PaintedGroup&) { addLook(node, shown, time); });
        if (!isPush) {
            group.isMixture = true;
            old.opacity = 1 - part;
            now.opacity = part;
            m_list->add(std::move(old));
            m_list->add(std::move(now));
            return;
        }
        const auto [right, up] = directionOf(transition.subtype);
        if (bounds.isEmpty()) {
            const CGRect box = before.content->box.united(now.content->box);
            addPush(std::move(old), std::move(now), {right * box.width(), -up * box.height()}, part);
        } else {
            group.clip = Outline(CGPath::rect(bounds), m_place.toPixels);
            const CGPoint way{right * bounds.width(), (m_place.isFlipped ? -up : up) * bounds.height()};
            addPush(std::move(old), std::move(now), wayOnPixels(way), part);
        }
    }));
}

/// The new picture comes along `way`, in pixels, and the old one goes on before it.
void FrameBuilder::addPush(PaintedShape old, PaintedGroup now, CGPoint way, double part)
{
    const bool isUpright = way.x == 0 || way.y == 0;
    const auto moved = [&](double part) {
        return isUpright ? CGPoint{std::round(way.x * part), std::round(way.y * part)} : way * part;
    };
    now.origin = moved(1 - part);
    PaintedGroup leaving = collected([&](PaintedGroup&) { m_list->add(std::move(old)); });
    leaving.origin = now.origin - moved(1);
    m_list->add(std::move(now));
    m_list->add(std::move(leaving));
}

}
