/*
 * Runs a logo through three animated steps: it spins in, a comet sets its letters on fire, and the
 * fire dies down with a shower of embers. From then on the board of answers has the stage.
 * makeDemo() builds all layers once and Scene animates them; the flames are a second layer on the
 * logo's frame, masked by the logo's shape and uncovered from the left by a clipping layer. Steps
 * shown without animation go through Scene::rest(), which sets the values that the animated steps
 * would have led to.
 */
#include "OrvaneLayers/History/OpenGLLogo.h"

#include "OrvaneLayers/History/OpenGLAnswerLines.h"
#include "OrvaneLayers/Kit/Emitters.h"
#include "OrvaneLayers/Kit/Kit.h"

#include <numbers>

namespace Orvane::OpenGLLogo {

namespace {

constexpr double pi = std::numbers::pi;
constexpr double fullFire = 3; ///< as many flames as usual, since only those within the letters show
constexpr double flight = 1.7; ///< seconds that the comet takes

/// The slide's picture, or the word in its place.
CALayerPtr makeLogo(const DemoContext& context, const CGRect& frame)
{
    auto logo = plainLayer(frame);
    if (context.picture) {
        logo->setContents(context.picture);
        logo->setContentsGravity(ContentsGravity::resizeAspect);
        logo->setFilters(ContentsFilter::linear, ContentsFilter::trilinear);
    } else {
        logo->addSublayer(Labels{context.scale}.centered(
            "OpenGL", Face::bold, 0.55 * frame.height(), CGColor::rgb(0.33, 0.53, 0.66), logo->bounds()));
    }
    return logo;
}

/// A glowing ball that drags a tail to its left.
CALayerPtr makeComet(CGPoint center, double thickness, double length)
{
    // The layer is only as large as the ball, so its position is the ball's centre and the tail
    // hangs out to the left. Moved along a path and turned with it, the ball leads and the tail
    // follows.
    auto comet = plainLayer(CGRect::around(center, {thickness, thickness}));
    const CGPoint middle = comet->bounds().center();
    auto tail = gradientLayer({middle.x - length, 0, length + middle.x, thickness},
        {{CGColor::rgb(1, 0.3, 0.05, 0), CGColor::rgb(1, 0.42, 0.08, 0.45), CGColor::rgb(1, 0.62, 0.18, 0.85),
             CGColor::rgb(1, 0.95, 0.65)},
            {0, 0.45, 0.8, 1}});
    // The gradient ends at the centre of the ball instead of the layer's edge. With a thickness of
    // 50 and a length of 300 the tail is 325 wide and the axis ends at 300 / 325, about 0.92.
    tail->setAxis({0, 0.5}, {length / (length + middle.x), 0.5});
    tail->setMask(filled(CGPath()
                             .moveTo({length, 0})
                             .quadTo({length / 2, 0.04 * thickness}, {0, thickness / 2})
                             .quadTo({length / 2, 0.96 * thickness}, {length, thickness})
                             .addArc({length, thickness / 2}, thickness / 2, pi / 2, -pi / 2, true),
        CGColor::black()));
    auto glow = gradientLayer(CGRect::around(middle, {1.7 * thickness, 1.7 * thickness}),
        {{CGColor::rgb(1, 1, 0.95), CGColor::rgb(1, 0.92, 0.55), CGColor::rgb(1, 0.55, 0.15, 0.85),
             CGColor::rgb(1, 0.35, 0.05, 0)},
            {0, 0.22, 0.55, 1}});
    glow->setRadial({0.5, 0.5}, {1, 1});
    comet->addSublayer(tail);
    comet->addSublayer(glow);
    // Stays so for good; only the animation in shoot() makes the comet visible, and only while it
    // runs.
    comet->setOpacity(0);
    return comet;
}

EmitterLayerPtr makeEmbers(const CGImage& particle, const CGRect& area, CGSize source, double scale)
{
    auto embers = std::make_shared<CAEmitterLayer>();
    embers->setFrame(area);
    embers->setEmitter(EmitterShape::rectangle, area.center(), source);
    embers->setRenderMode(EmitterRenderMode::additive);
    // Out until burn() lights it. This rate multiplies that of the cell.
    embers->setBirthRate(0);
    // At a scale of 1 an ember starts downward at about 35 and is slowed by 12 a second. In its
    // 2.2 seconds it loses about 0.99 of its opacity, so it has faded by the time it ends, and its
    // green falls from 0.62 to 0.07, which turns it red.
    embers->setCells({{
        .contents = particle,
        .color = CGColor::rgb(1, 0.62, 0.2),
        .birthRate = 45,
        .lifetime = 2.2,
        .lifetimeRange = 0.8,
        .velocity = 35 * scale,
        .velocityRange = 25 * scale,
        .emissionLongitude = -pi / 2,
        .emissionRange = 0.7,
        .yAcceleration = 12 * scale,
        .scale = 0.11 * scale,
        .scaleRange = 0.06 * scale,
        .greenSpeed = -0.25,
        .alphaSpeed = -0.45,
    }});
    return embers;
}

/// Lets an emitter that is out burn for a while.
void burn(CAEmitterLayer& emitter, double seconds)
{
    // From 1 to 1 looks idle, but the layer's own rate stays 0 underneath. When the animation ends
    // the emitter is out again without further work, and the particles already born live on to
    // their end.
    emitter.add(
        CABasicAnimation{
            .keyPath = CAEmitterLayer::birthRateKey, .fromValue = 1, .toValue = 1, .timing = {.duration = seconds}},
        "burn");
}

struct Scene {
    CALayerPtr logo;
    CALayerPtr flames; ///< of the letters' shape
    CALayerPtr reveal; ///< as far as the letters burn already
    EmitterLayerPtr fire;
    EmitterLayerPtr embers;
    EmitterLayerPtr trail;
    CALayerPtr comet;
    CGPath course; ///< of the comet

    void spinIn() const;
    void shoot() const;
    void dieDown() const;
    void rest(int step) const;
};

void Scene::spinIn() const
{
    // The final opacity is set first, since the animations below only describe the way to the
    // values the layer has.
    jump(*logo, CALayer::opacityKey, 1);
    // Three quarters of a turn, while the logo comes from afar. Under the perspective of 1000 a
    // depth of -900 shows it at 1000 / 1900, about half its size.
    springFrom(*logo, "transform.rotation.y", -1.5 * pi, {.stiffness = 60, .damping = 9});
    springFrom(*logo, "transform.translation.z", -900, {.stiffness = 60, .damping = 12});
    changeFrom(*logo, CALayer::opacityKey, 0, {.duration = 0.4});
}

void Scene::shoot() const
{
    const CAMediaTiming timing{.duration = flight, .timingFunction = CAMediaTimingFunction::easeIn()};
    comet->add(
        CAKeyframeAnimation{.keyPath = CALayer::positionKey, .path = course, .rotatesAlong = true, .timing = timing},
        "fly");
    // Fades in during the first 0.09 seconds and out from about 1.56, so the comet doesn't pop at
    // either end of its course.
    comet->add(CAKeyframeAnimation{.keyPath = CALayer::opacityKey,
                   .values = {0, 1, 1, 0},
                   .keyTimes = {0, 0.05, 0.92, 1},
                   .timing = {.duration = flight}},
        "glow");
    // The trail must have the same path and timing as the comet, or its sparks would come loose
    // from the ball.
    trail->add(
        CAKeyframeAnimation{.keyPath = CAEmitterLayer::emitterPositionKey, .path = course, .timing = timing}, "fly");
    burn(*trail, flight);

    const Motion spread{.duration = 1, .delay = 0.6, .curve = CAMediaTimingFunction::easeIn()};
    // The fire may start at full strength at once, because the clipping layer still has no width
    // and hides it. That layer then opens from 0.6 to 1.6 seconds, just ahead of the end of the
    // flight.
    jump(*fire, CAEmitterLayer::birthRateKey, fullFire);
    change(*reveal, "bounds.size.width", logo->bounds().width(), spread);
    fadeTo(*logo, 0.22, {.duration = 1, .delay = 0.6});
}

void Scene::dieDown() const
{
    change(*fire, CAEmitterLayer::birthRateKey, 0, {.duration = 2.4});
    // The fade ends at 2.9 seconds, after the last flames are born at 2.4, while the embers go on
    // until 3.2.
    for (const CALayerPtr& layer : {flames, logo})
        fadeTo(*layer, 0, {.duration = 2.6, .delay = 0.3, .curve = CAMediaTimingFunction::easeIn()});
    burn(*embers, 3.2);
}

/// Shows a step without any motion; the comet's flight goes on.
void Scene::rest(int step) const
{
    const bool burns = step == 2;
    const bool isGone = step > 2;
    embers->removeAllAnimations();
    // Both emitters burn only through an animation, so removing it puts them out.
    trail->removeAllAnimations();
    jump(*logo, "transform", CATransform3D());
    jump(*logo, CALayer::opacityKey, step == 1 ? 1 : burns ? 0.22 : 0);
    // Also 1 before the fire, when the clipping layer of no width hides the flames: shoot() opens
    // that layer but doesn't touch this opacity.
    jump(*flames, CALayer::opacityKey, isGone ? 0 : 1);
    jump(*fire, CAEmitterLayer::birthRateKey, burns ? fullFire : 0);
    jump(*reveal, "bounds.size.width", step < 2 ? 0 : logo->bounds().width());
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const CGRect area = root->bounds();
    const auto [width, height] = area.size;
    // The logo has a frame of 12 to 5 within 0.62 of the area either way. In 1600 × 900 the height
    // would allow 1339 and the width allows 992, so it becomes 992 × 413.
    const double logoWidth = std::min(0.62 * height * 12 / 5, 0.62 * width);
    const CGRect logoFrame = CGRect::around(area.center(), {logoWidth, logoWidth * 5 / 12});
    const double fireScale = std::max(0.7, height / 520);
    const CGImage particle = softDot(64);

    const double thickness = 0.1 * std::min(width, height);
    // The ball starts wholly outside at the left. The course ends 1.5 thicknesses beyond the right
    // edge, more than the 0.85 by which the glow reaches out from the centre.
    const CGPoint start{-0.3 * width - thickness / 2, 0.08 * height};
    const Scene scene{
        .logo = makeLogo(context, logoFrame),
        .flames = plainLayer(logoFrame),
        .reveal = plainLayer({0, 0, 0, logoFrame.height()}),
        .fire = FireEmitters::makeAreaFire(particle, logoFrame.size, fireScale),
        .embers = makeEmbers(particle, area, logoFrame.size, fireScale),
        .trail = FireEmitters::makePointFire(particle, area.size, fireScale),
        .comet = makeComet(start, thickness, 0.3 * width),
        .course = CGPath().moveTo(start).quadTo({0.35 * width, 0.7 * height}, {width + 1.5 * thickness, 0.95 * height}),
    };
    scene.logo->setOpacity(0);
    // Anchored at its corner, the layer grows to the right when its width changes; with the usual
    // anchor in the middle it would spread both ways.
    scene.reveal->setAnchorPoint({0, 0});
    scene.reveal->setPosition({0, 0});
    scene.reveal->setMasksToBounds(true);
    scene.reveal->addSublayer(scene.fire);
    scene.flames->addSublayer(scene.reveal);
    // A mask lies in the coordinates of the layer it masks, hence the bounds here and not
    // logoFrame.
    scene.flames->setMask(makeLogo(context, scene.flames->bounds()));

    // Perspective for the logo alone: the flames have to stay in its letters.
    auto depth = plainLayer(area);
    depth->setSublayerTransform(CATransform3D::perspective(1000));
    depth->addSublayer(scene.logo);
    const OpenGLAnswerLines::Board board = OpenGLAnswerLines::makeBoard(context);
    // From back to front: the flames have to lie over the logo they burn on, and the comet flies
    // over everything.
    for (const CALayerPtr& layer :
        std::initializer_list<CALayerPtr>{depth, board.layer, scene.flames, scene.embers, scene.trail, scene.comet})
        root->addSublayer(layer);

    // Ten steps: the logo's run from 0 to 3, the five answers from 4 to 8, and step 9 leaves the
    // stage empty.
    return {
        .layer = root,
        .steps = 10,
        .go =
            [scene, board](int step, bool animated) {
                board.go(step, true);
                if (!animated)
                    scene.rest(step);
                else if (step == 1)
                    scene.spinIn();
                else if (step == 2)
                    scene.shoot();
                else if (step == 3)
                    scene.dieDown();
            },
        .pageStep = 5, // the tree of layers
    };
}

}
