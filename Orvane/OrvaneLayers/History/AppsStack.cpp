/*
 * Shows windows of old programs falling onto a pile, and then two panels about drawing beside it.
 * The steps run through the cards first, then the raster panel and the alpha panel. Scene holds
 * the layers, and its show works out from the step alone which of them are visible, so steps can
 * be skipped or taken backwards. The first card falls by itself a moment after the start, unless a
 * step comes sooner.
 */
#include "OrvaneLayers/History/AppsStack.h"

#include "OrvaneLayers/History/ClassicWindows.h"
#include "OrvaneLayers/Kit/CaptionLine.h"

#include <numbers>

namespace Orvane::AppsStack {

namespace {

constexpr double degree = std::numbers::pi / 180;

struct Card {
    Window window;
    CGPoint center; ///< as parts of the area
    double tilt; ///< in degrees
};
// The order is that of landing and also of stacking, since later cards are added above earlier
// ones. A new entry moves the steps of both panels, which are counted from the size of this table.
constexpr Card pileOfCards[]{
    {Window::illustrator, {0.30, 0.56}, -4},
    {Window::pageMaker, {0.43, 0.50}, 3},
    {Window::painter, {0.56, 0.45}, -2},
    {Window::xPress, {0.69, 0.40}, 4},
};
constexpr int cardCount = std::size(pileOfCards);
constexpr int rasterStep = cardCount;
constexpr int alphaStep = rasterStep + 1;

CALayerPtr makeCard(const Card& card, const CGRect& area, double scale)
{
    const CGImage picture = windowPicture(card.window);
    const double aspect = picture.size().width / picture.size().height;
    // The tighter of two limits wins. In an area of 1000 by 500, a picture of aspect 4:3 could be
    // 413 wide by the height limit but 380 by the width limit, so it becomes 380 by 285. The
    // picture must have a height, or there is no aspect.
    const double width = std::min(0.62 * area.height() * aspect, 0.38 * area.width());
    auto layer = plainLayer(
        CGRect::around({card.center.x * area.width(), card.center.y * area.height()}, {width, width / aspect}));
    layer->setContents(picture);
    layer->setContentsScale(scale);
    layer->setFilters(ContentsFilter::nearest, ContentsFilter::trilinear);
    layer->setTransform(CATransform3D::rotation(card.tilt * degree));
    layer->setShadow(CGColor::black(), 0.55, 10, {0, -6});
    // Cards wait unseen in their final place and tilt; land and show bring them out.
    layer->setOpacity(0);
    return layer;
}

/// Drops a card onto the pile: out of the air, and turning into its tilt.
void land(CALayer& layer, int index)
{
    constexpr double delay = 0.05;
    // Even cards start 14 degrees below their tilt and odd ones 14 above, so neighbours turn in
    // opposite ways: the first goes from -18 to -4, the second from 17 to 3.
    const double turned = pileOfCards[index].tilt + (index % 2 == 0 ? -14 : 14);
    quietly([&] { layer.setOpacity(1); });
    // With a mass of 1, this stiffness would need a damping of about 36 to stop without swinging
    // over. At 15 the card bounces on landing.
    springFrom(layer, "transform.scale", 1.7, {.stiffness = 320, .damping = 15, .delay = delay, .key = "land"});
    springFrom(layer, "transform.rotation.z", turned * degree,
        {.stiffness = 220, .damping = 14, .delay = delay, .key = "turn"});
    changeFrom(layer, CALayer::opacityKey, 0, {.duration = 0.12, .delay = delay, .key = "appear"});
}

/// What a card feels when another lands on it.
void bump(CALayer& layer, double delay)
{
    const double y = layer.position().y;
    // The values begin and end at the layer's own position, so nothing jumps when the animation is
    // over. The card sinks 7 points in the first 35% of the time, slowing down, and gathers speed
    // on its way back.
    layer.add(
        CAKeyframeAnimation{
            .keyPath = "position.y",
            .values = {y, y - 7, y},
            .keyTimes = {0, 0.35, 1},
            .timingFunctions = {CAMediaTimingFunction::easeOut(), CAMediaTimingFunction::easeIn()},
            .timing = delayed(delay, 0.28),
        },
        "bump");
}

CGPath sCurve(const CGRect& area)
{
    const auto at = [&](double x, double y) {
        return CGPoint{area.minX() + x * area.width(), area.minY() + y * area.height()};
    };
    // Two control points lie just outside the area to make the bends strong, while the curve
    // itself stays between its ends, from 0.12 to 0.88 of the height.
    return CGPath().moveTo(at(0.1, 0.12)).cubicTo(at(0.1, 1.05), at(0.9, -0.05), at(0.9, 0.88));
}

CALayerPtr curveInDots(const CGRect& frame)
{
    auto layer = plainLayer(frame);
    // At 48 by 48 dots without antialiasing, and with nearest filtering when enlarged, the steps
    // of the line stay hard. In a frame 240 wide, one dot becomes a square of 5 points.
    layer->setContents(CGContext::latePicture({48, 48}, 1, [](CGContext& context) {
        const CGRect area{{}, context.size()};
        context.setAntialias(false);
        context.setFill(CGColor::white());
        context.fill(area);
        context.setStroke(CGColor::black());
        context.stroke(sCurve(area));
    }));
    layer->setFilters(ContentsFilter::nearest, ContentsFilter::nearest);
    return layer;
}

CALayerPtr smoothCurve(const CGRect& frame)
{
    // The path is made from the origin and the layer is then moved to its frame. A path in the
    // frame's own coordinates would be shifted twice.
    auto layer = stroked(sCurve({{}, frame.size}), CGColor::black(), {.width = 3, .cap = LineCap::round});
    layer->setFrame(frame);
    return layer;
}

/// The same curve as QuickDraw and as PostScript draw it.
CALayerPtr makeRasterPanel(const DemoContext& context, const CGRect& frame)
{
    auto panel = plainLayer(frame);
    const auto [width, height] = frame.size;
    // Two tiles of at most 46% of the width stand at the outer edges, so at least 8% remains
    // between them.
    const double side = std::min(0.46 * width, 0.62 * height);
    const auto addTile = [&](double x, const QString& title, CALayerPtr (*curve)(const CGRect&)) {
        auto tile = plainLayer({x, 0.14 * height, side, side}, CGColor::white());
        tile->setBorder(3, CGColor::black());
        tile->addSublayer(curve(tile->bounds().inset(6)));
        panel->addSublayer(tile);

        const double fontSize = 1.1 * captionSize(context);
        // The measured height lets the title hang from a fixed line at 0.11 of the panel's height,
        // just under the tile, however tall the text is.
        const double lineHeight = TextLayer::measure(title, Face::medium, fontSize, side).height;
        panel->addSublayer(Labels{context.scale}(title, Face::medium, fontSize, context.palette.title,
            {x, 0.11 * height - lineHeight, side, lineHeight}, Platform::TextAlignment::center));
    };
    addTile(0, "QuickDraw", curveInDots);
    addTile(width - side, "PostScript", smoothCurve);
    return panel;
}

/// A square that hides another one, where it should only tint it.
CALayerPtr makeAlphaPanel(const DemoContext& context, const CGRect& frame)
{
    auto panel = plainLayer(frame);
    const auto [width, height] = frame.size;
    // The gray square lies half a side to the right of the blue one and 0.35 of a side lower, so
    // it covers an area of 0.5 by 0.65 sides. It must be added after the blue one to hide that
    // corner.
    const double side = std::min(0.55 * width, 0.45 * height);
    const CGPath square = CGPath::roundedRect({0, 0, side, side}, 10);
    auto blue = filled(square, Hue::blue);
    blue->setPosition({0.08 * width, 0.04 * height + 0.35 * side});
    auto gray = filled(square, CGColor::gray(0.86));
    gray->setPosition({0.08 * width + 0.5 * side, 0.04 * height});
    gray->setStroke(CGColor::black());
    gray->setLineWidth(3);

    const Labels label{context.scale};
    const double fontSize = 1.3 * captionSize(context);
    panel->addSublayer(blue);
    panel->addSublayer(gray);
    panel->addSublayer(
        label.hanging("No alpha compositing", Face::medium, fontSize, context.palette.title, {0, height}, width));
    panel->addSublayer(label.hanging("A picture cannot be see-through.", Face::regular, 0.78 * fontSize,
        context.palette.secondary, {0, height - 1.5 * fontSize}, width));
    return panel;
}

struct Scene {
    CALayerPtr pile;
    std::vector<CALayerPtr> cards;
    CALayerPtr rasterPanel;
    CALayerPtr alphaPanel;
    Platform::TaskHolder firstLanding;

    void show(int step);
};

void Scene::show(int step)
{
    // The pile shrinks and moves left to clear the space for the panels, which start at 0.58 of
    // the width. The centre of the last card goes from 0.69 to 0.5 + 0.19 * 0.7 - 0.22 = 0.413.
    const CGSize size = pile->bounds().size;
    const CATransform3D aside
        = CATransform3D::scale(0.7, 0.7).then(CATransform3D::translation(-0.22 * size.width, 0.02 * size.height));
    change(
        *pile, CALayer::transformKey, step < rasterStep ? CATransform3D() : aside, {.duration = 0.8, .curve = glide});

    const auto showPanel = [](CALayer& panel, bool shows) {
        // A panel that appears waits half a second while the pile moves or the other panel fades;
        // one that leaves goes at once.
        fadeTo(panel, shows, {.duration = 0.6, .delay = shows ? 0.5 : 0, .curve = glide});
    };
    showPanel(*rasterPanel, step == rasterStep);
    showPanel(*alphaPanel, step >= alphaStep);

    for (int i = 0; i < cardCount; ++i) {
        // The card of this step falls, the earlier ones stay visible and the later ones fade out,
        // which also takes cards off again on the way back.
        if (i == step)
            land(*cards[i], i);
        else
            fadeTo(*cards[i], i < step, {.duration = 0.25, .curve = glide});
        // Cards already lying there give way as the new one arrives. From the raster step on no
        // card falls, so there is no bump.
        if (i < step && step < cardCount)
            bump(*cards[i], 0.3);
    }
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const CGRect area = root->bounds();
    const auto [width, height] = area.size;
    const CGRect panelFrame{0.58 * width, 0.12 * height, 0.42 * width, 0.8 * height};
    // Shared by the two closures below, which keep it alive as long as the demonstration holds
    // them.
    auto scene = std::make_shared<Scene>(Scene{
        .pile = plainLayer(area),
        .rasterPanel = makeRasterPanel(context, panelFrame),
        .alphaPanel = makeAlphaPanel(context, panelFrame),
    });
    for (const Card& card : pileOfCards) {
        scene->cards.push_back(makeCard(card, area, context.scale));
        scene->pile->addSublayer(scene->cards.back());
    }
    root->addSublayer(scene->pile);

    root->addSublayer(captionLine(context, {"Redrawn, not screenshots."}));
    for (const CALayerPtr& panel : {scene->rasterPanel, scene->alphaPanel}) {
        panel->setOpacity(0);
        root->addSublayer(panel);
    }

    return {
        .layer = root,
        .start =
            [scene] {
                // The scene owns this task, so the task refers back to it weakly; a strong pointer
                // would make a cycle. If the scene is gone after 0.9 seconds, nothing happens.
                scene->firstLanding = Platform::after(0.9, [weak = std::weak_ptr(scene)] {
                    if (const auto scene = weak.lock())
                        scene->show(0);
                });
            },
        .steps = alphaStep + 1,
        .go =
            [scene](int step, bool) {
                // Without this, an early step would be undone when the waiting task showed step 0
                // again.
                scene->firstLanding.cancel();
                scene->show(step);
            },
    };
}

}
