/*
 * Morphs one outline between a wide window and a tall phone while the pictures on the two screens
 * cross over. windowShape() and phoneShape() derive either form from the size of the area, and
 * Scene::show() animates everything toward the one that the side of the quotation card calls for.
 * makeDemo() builds the layers in the window's form, which is the state of step 0, and maps the
 * steps to sides of the card.
 */
#include "OrvaneLayers/History/MacToPhone.h"

#include "OrvaneLayers/History/QuoteCard.h"
#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane::MacToPhone {

namespace {

/// A device: its outline, and the screen inside.
struct Shape {
    CGRect outline;
    double cornerRadius;
    CGRect screen;
    double screenCornerRadius;
};

// The smaller limit wins: an area of 1000 × 500 allows 640 by its height and 620 by its width, so
// the window is 620 × 387.5 with a border of 18.6. It is never higher than 0.8 of the area, since
// 1.28 / 1.6 = 0.8.
Shape windowShape(CGSize area)
{
    const double width = std::min(1.28 * area.height, 0.62 * area.width);
    const CGRect outline = CGRect::around({area.width / 2, 0.54 * area.height}, {width, width / 1.6});
    return {outline, 0.03 * width, outline.inset(0.03 * width), 0.012 * width};
}

// Has the same centre as the window, so the morph stays in place. At a height of 500 it is 216 ×
// 400 with a border of 10.8. Its lower edge lies at 0.14 of the height, above the captions.
Shape phoneShape(CGSize area)
{
    const double width = 0.432 * area.height;
    const CGRect outline = CGRect::around({area.width / 2, 0.54 * area.height}, {width, 0.8 * area.height});
    return {outline, 0.15 * width, outline.inset(0.05 * width), 0.11 * width};
}

/// One of the two machines: what its screen shows, and its name.
struct Machine {
    CALayerPtr screen;
    CALayerPtr caption;
};

/// The phone shows when it has words beside it.
struct Scene {
    CGSize size;
    ShapeLayerPtr outline;
    Machine mac;
    Machine phone;
    QuoteCard::Card card;

    void show(QuoteCard::Side beside) const;
};

void Scene::show(QuoteCard::Side beside) const
{
    card.show(beside);
    const bool isPhone = beside != QuoteCard::Side::none;
    const Shape shape = isPhone ? phoneShape(size) : windowShape(size);
    const Motion morph{.duration = 1.3, .curve = glide};
    // Both forms are rounded rectangles, so their paths have matching points to move between.
    change(*outline, CAShapeLayer::pathKey, CGPath::roundedRect(shape.outline, shape.cornerRadius), morph);
    // The hidden screen moves too. Both must have the same form at any moment, or the fade would
    // show two different edges.
    for (const Machine& machine : {mac, phone}) {
        // Size and centre are animated separately, as a layer's frame is derived from them and
        // can't be animated itself.
        change(*machine.screen, CALayer::boundsKey, CGRect{{}, shape.screen.size}, morph);
        moveTo(*machine.screen, shape.screen.center(), morph);
        change(*machine.screen, CALayer::cornerRadiusKey, shape.screenCornerRadius, morph);
    }
    for (const auto& [machine, shows] : {std::pair(mac, !isPhone), {phone, isPhone}}) {
        // The fade fills the middle half of the morph, from 0.325 to 0.975 of its 1.3 seconds.
        fadeTo(*machine.screen, shows, {.duration = 0.65, .delay = 0.325, .curve = glide});
        // One name goes before the other comes: they stand in the same place.
        fadeTo(*machine.caption, shows, {.duration = 0.325, .delay = shows ? 0.65 : 0.325});
    }
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto [width, height] = context.area.size;
    const Shape shape = windowShape(context.area.size);
    const auto screen = [&](const CGImage& picture, ContentsGravity gravity, const CGColor& background) {
        auto layer = plainLayer(shape.screen, background, shape.screenCornerRadius);
        layer->setMasksToBounds(true);
        layer->setContents(picture);
        layer->setContentsGravity(gravity);
        layer->setFilters(ContentsFilter::linear, ContentsFilter::trilinear);
        return layer;
    };
    const auto caption = [&](const QString& text) {
        const double fontSize = std::min(0.06 * height, 26.0);
        return Labels{context.scale}.centered(
            text, Face::medium, fontSize, context.palette.secondary, {0, 0.03 * height, width, 1.25 * fontSize});
    };
    // front() must not be called on an empty list; the Mac's screen then gets an empty image.
    const CGImage desktop = context.extraPictures.empty() ? CGImage() : context.extraPictures.front();
    const Scene scene{
        .size = context.area.size,
        .outline = filled(CGPath::roundedRect(shape.outline, shape.cornerRadius), CGColor::rgb(0.1, 0.1, 0.12)),
        .mac = {screen(desktop, ContentsGravity::resizeAspectFill, CGColor::rgb(0.25, 0.35, 0.75)),
            caption("Mac OS X Leopard, October 2007")},
        .phone
        = {screen(context.picture, ContentsGravity::resizeAspect, CGColor::black()), caption("iPhone, June 2007")},
        .card = QuoteCard::make(context, {{}, context.area.size}),
    };
    scene.outline->setStroke(CGColor::rgb(0.72, 0.74, 0.8));
    scene.outline->setLineWidth(3);
    scene.phone.screen->setOpacity(0);
    scene.phone.caption->setOpacity(0);

    auto root = plainLayer(context.area);
    // The outline goes in first, so that the screens lie on top of it. The list needs its type
    // spelled out because the outline's pointer is of another type than the rest.
    for (const CALayerPtr& layer : std::initializer_list<CALayerPtr>{scene.outline, scene.mac.screen,
             scene.phone.screen, scene.mac.caption, scene.phone.caption, scene.card.layer})
        root->addSublayer(layer);
    return {
        .layer = root,
        .steps = 4,
        .go =
            [scene](int step, bool) {
                using enum QuoteCard::Side;
                // One entry for each of the four steps, so a new step needs a new entry here.
                // Between steps 1 and 2 the phone stays as it is and only the card turns.
                constexpr QuoteCard::Side faces[]{none, quote, notYet, none};
                scene.show(faces[step]);
            },
    };
}

}
