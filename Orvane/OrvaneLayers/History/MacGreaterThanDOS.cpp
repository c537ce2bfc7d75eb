/*
 * Builds a demonstration of two steps with two framed screens, their captions and a chevron.
 * makeDemo() lays everything out in the state of step 0, with the second screen transparent and
 * the chevron shrunk, and hands back a function that calls Scene::show() for each step. The scene
 * is copied into that function and holds pointers, so both work on the same layers. show() sets
 * targets for either state, which lets it run forward and back.
 */
#include "OrvaneLayers/History/MacGreaterThanDOS.h"

#include "Layers/CAGradientLayer.h"
#include "OrvaneLayers/Kit/CaptionLine.h"

namespace Orvane::MacGreaterThanDOS {

namespace {

// Nearly nothing rather than zero, which would leave a matrix without an inverse. The spring that
// opens the chevron starts from the same scale.
const CATransform3D closed = CATransform3D::scale(0.001, 0.001);

CGImage dosPrompt()
{
    return CGContext::latePicture({640, 400}, 1, [](CGContext& context) {
        context.setFill(CGColor::black());
        context.fill({{}, context.size()});
        // The baseline falls by 52 a line: 338, 286, 234 and 182.
        double y = 338;
        for (const char* line : {"C:\\>draw picture", "Bad command or file name", "", "C:\\>_"}) {
            context.draw({line, Platform::fontNamed(Face::code, 32), CGColor::gray(0.67)}, CGPoint{22, y});
            y -= 52;
        }
    });
}

/// A screen in a frame. Enlarged, its dots stay dots.
CALayerPtr screen(const CGImage& picture, CGPoint center, CGSize size, const CGColor& background)
{
    auto layer = plainLayer(CGRect::around(center, size), background, 8);
    // Without this the picture would stick out of the rounded corners.
    layer->setMasksToBounds(true);
    layer->setBorder(3, CGColor::rgb(0.28, 0.29, 0.34));
    layer->setContents(picture);
    layer->setContentsGravity(ContentsGravity::resizeAspect);
    layer->setFilters(ContentsFilter::nearest, ContentsFilter::trilinear);
    return layer;
}

/// A greater-than sign with colours that stream through it for ever.
CALayerPtr makeChevron(CGPoint center, CGSize size)
{
    const auto [width, height] = size;
    auto chevron = plainLayer(CGRect::around(center, size));
    const double arm = 0.39 * width;
    const CGPoint corners[]{
        {0, 0}, {arm, 0}, {width, height / 2}, {arm, height}, {0, height}, {width - arm, height / 2}};
    // The mask belongs to the layer that stands still, so the colours move while the shape stays.
    chevron->setMask(filled(CGPath::lines(corners, true), CGColor::white()));

    const CGColor blue = CGColor::rgb(0.35, 0.51, 1);
    const CGColor green = CGColor::rgb(0.27, 0.82, 0.71);
    const CGColor purple = CGColor::rgb(0.69, 0.49, 1);
    const CGColor yellow = CGColor::rgb(1, 0.8, 0.35);
    // The strip is twice as wide as the sign and holds the four colours twice. Its centre runs
    // from width to 0, so it covers 0 to 2 * width at first and -width to width at the end: the
    // sign is filled throughout, and the jump back to the start can't be seen.
    auto colors = std::make_shared<CAGradientLayer>();
    colors->setFrame({0, 0, 2 * width, height});
    colors->setColors({blue, green, purple, yellow, blue, green, purple, yellow, blue});
    colors->setAxis({0, 0.5}, {1, 0.5});
    // The colours come round again after one width.
    colors->add(
        CABasicAnimation{.keyPath = "position.x", .fromValue = width, .toValue = 0.0, .timing = looping(1.6)}, "flow");
    chevron->addSublayer(colors);
    return chevron;
}

struct Scene {
    CGSize size;
    CALayerPtr mac;
    CALayerPtr macCaption;
    CALayerPtr dos;
    CALayerPtr dosCaption;
    CALayerPtr chevron;

    void show(bool both) const;
};

void Scene::show(bool both) const
{
    // Alone, the first screen stands in the middle. With company it goes to 0.24 of the width, and
    // its caption takes the same motion to stay under it.
    const double macX = (both ? 0.24 : 0.5) * size.width;
    moveTo(*mac, {macX, mac->position().y}, {.duration = 0.9, .curve = glide});
    moveTo(*macCaption, {macX, macCaption->position().y}, {.duration = 0.9, .curve = glide});

    // The second screen waits for the first to make room, but leaves at once on the way back.
    const auto delay = [&](double seconds) { return both ? seconds : 0; };
    // Out of sight it rests a little further right, so it slides in by 0.06 of the width. Its
    // caption has its final place from the start and only fades.
    const double dosX = (both ? 0.76 : 0.82) * size.width;
    fadeTo(*dos, both, {.duration = 0.6, .delay = delay(0.45), .curve = glide});
    moveTo(*dos, {dosX, dos->position().y}, {.duration = 0.7, .delay = delay(0.45), .curve = glide});
    fadeTo(*dosCaption, both, {.duration = 0.6, .delay = delay(0.6), .curve = glide});

    if (!both) {
        change(*chevron, CALayer::transformKey, closed, {.duration = 0.3, .curve = glide, .key = "open"});
    } else if (!chevron->transform().isIdentity()) {
        // The transform tells whether the sign is open already, in which case a repeated step must
        // not make it spring again. The final value is set first, without motion, because the
        // spring only describes the way there.
        quietly([&] { chevron->setTransform({}); });
        springFrom(
            *chevron, "transform.scale", closed.m11, {.stiffness = 170, .damping = 11, .delay = 0.95, .key = "open"});
    }
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const auto [width, height] = context.area.size;
    // The limits keep the parts clear of each other. Screens 0.36 of the width wide, centred at
    // 0.24 and 0.76, end at 0.42 and begin again at 0.58; the sign between them takes at most 0.12
    // of that gap of 0.16.
    const double screenWidth = std::min(1.1 * height, 0.36 * width);
    const double macHeight = screenWidth / 1.5;
    const double chevronWidth = std::min(0.3 * height, 0.12 * width);

    const auto caption = [&](const QString& text, double x) {
        const double fontSize = captionSize(context);
        // Both captions are placed by the height of the first screen, so they share a line
        // although the second screen is slightly lower in height.
        const CGPoint center{x, 0.46 * height - macHeight / 2 - 0.6 * fontSize};
        return Labels{context.scale}.centered(
            text, Face::medium, fontSize, context.palette.secondary, CGRect::around(center, {0.45 * width, fontSize}));
    };
    const CGPoint middle{0.5 * width, 0.5 * height};
    const Scene scene{
        .size = context.area.size,
        .mac = screen(context.picture, middle, {screenWidth, macHeight}, CGColor::gray(0.85)),
        .macCaption = caption("The Macintosh, 1984", middle.x),
        .dos = screen(dosPrompt(), {0.82 * width, middle.y}, {screenWidth, screenWidth / 1.6}, CGColor::black()),
        .dosCaption = caption("A DOS prompt, recreated", 0.76 * width),
        .chevron = makeChevron(middle, {chevronWidth, 1.7 * chevronWidth}),
    };
    scene.dos->setOpacity(0);
    scene.dosCaption->setOpacity(0);
    scene.chevron->setTransform(closed);
    for (const CALayerPtr& layer : {scene.mac, scene.dos, scene.chevron, scene.macCaption, scene.dosCaption})
        root->addSublayer(layer);
    return {.layer = root, .steps = 2, .go = [scene](int step, bool) { scene.show(step > 0); }};
}

}
