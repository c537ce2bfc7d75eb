/*
 * Shows an icon made of three drawings at different depths, which sways in perspective while a
 * band of light crosses its background. makeDemo draws the layers once and stacks them in a
 * transform layer, which preserves their depth. Its start function calls startMotion, which
 * animates transforms and gradient points, so the drawings are reused as they are.
 */
#include "OrvaneLayers/Technique/ParallaxIcon.h"

#include "Layers/CATransformLayer.h"
#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/DrawnLayers.h"

namespace Orvane::ParallaxIcon {

namespace {

// The band of the shine before it sweeps, left of the icon, in unit points.
constexpr CGPoint shineStart{-1, 0.4};
// The middle of the band lies at x -0.5 before the sweep and at 1.5 after it, outside the icon
// both times.
constexpr CGPoint shineEnd{0, 0.6};

void drawBackground(CGContext& context, const CGRect& bounds)
{
    context.drawLinearGradient(
        {{CGColor::rgb(0.12, 0.1, 0.45), CGColor::rgb(0.75, 0.25, 0.55)}}, {0, bounds.height()}, {bounds.width(), 0});
}

// Both sides of an ellipse derive from the height, which keeps the circles round in a wide icon.
// The rest stays clear and lets the background through.
void drawCircles(CGContext& context, const CGRect& bounds)
{
    const auto [width, height] = bounds.size;
    context.setFill(CGColor::rgb(1, 0.75, 0.3, 0.95));
    context.fillEllipse({0.12 * width, 0.3 * height, 0.62 * height, 0.62 * height});
    context.setFill(CGColor::rgb(0.3, 0.85, 0.75, 0.9));
    context.fillEllipse({0.52 * width, 0.12 * height, 0.38 * height, 0.38 * height});
}

void drawWord(CGContext& context, const CGRect& bounds)
{
    const auto [width, height] = bounds.size;
    context.setShadow({0, -6}, 10, CGColor::black(0.5));
    context.draw(Platform::StyledText("Layers", Platform::fontNamed(Face::bold, 0.3 * height), CGColor::white()),
        CGPoint{0.12 * width, 0.17 * height});
}

// Tilt and shine share one timing for the sideways motion, so the light keeps step with the turn.
// The animations of the tilt address separate parts of the transform and have their own keys, so
// they combine instead of replacing one another.
void startMotion(CALayer& tilt, CALayer& shine)
{
    // The two periods differ, so that the wobble takes long to repeat.
    const CAMediaTiming sideways = swaying(3.1);
    tilt.add(CABasicAnimation{"transform.rotation.y", -0.34, 0.34, {}, sideways}, "tiltY");
    tilt.add(CABasicAnimation{"transform.rotation.x", -0.2, 0.2, {}, swaying(4.3)}, "tiltX");
    springFrom(tilt, "transform.scale", 0.86, {.stiffness = 160, .damping = 12, .key = "focus"});

    constexpr CGPoint sweep{2, 0};
    shine.setOpacity(1);
    shine.add(CABasicAnimation{"startPoint", shineStart, shineStart + sweep, {}, sideways}, "startPoint");
    shine.add(CABasicAnimation{"endPoint", shineEnd, shineEnd + sweep, {}, sideways}, "endPoint");
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const double unit = designUnit(context);
    auto root = plainLayer(context.area);
    auto stage = addTo(*root, plainLayer(aboveCaption(context)));
    stage->setSublayerTransform(CATransform3D::perspective(700 * unit));
    auto tilt = addTo(*stage, std::make_shared<CATransformLayer>());
    tilt->setFrame(stage->bounds());

    const double height = 0.72 * stage->bounds().height();
    const CGRect icon = CGRect::around(stage->bounds().center(), {5 * height / 3, height});
    // Levels 0, 1 and 2 stand 0, 45 and 90 units forward. Perspective enlarges the nearest by
    // about 700/610, or 1.15, while its frame is inset by 20 and 12 units.
    for (int level = 0; const auto draw : {drawBackground, drawCircles, drawWord}) {
        const double nearness = unit * level++;
        addTo(*tilt, drawnLayer(icon.inset(10 * nearness, 6 * nearness), context.scale, draw))
            ->setTransform(CATransform3D::translation(0, 0, 45 * nearness));
    }

    CALayer& back = *tilt->sublayers().front();
    back.setCornerRadius(16 * unit);
    back.setMasksToBounds(true);
    // As a child of the background the shine is clipped to the rounded corners and passes behind
    // the circles and the word. It stays hidden until startMotion.
    auto shine = addTo(back,
        gradientLayer(
            back.bounds(), {{CGColor::white(0), CGColor::white(0.5), CGColor::white(0)}}, shineStart, shineEnd));
    shine->setOpacity(0);

    root->addSublayer(captionLine(
        context, {"A focused item: layers at different depths, tilted in perspective. Nothing is redrawn."}));
    return {.layer = root, .start = [=] { startMotion(*tilt, *shine); }};
}

}
