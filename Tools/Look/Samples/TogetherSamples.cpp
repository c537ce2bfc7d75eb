/*
 * Scenes that combine several abilities of the layers: clipping with shadow and perspective,
 * particles behind a mask, animated copies, and a transition in a turned layer. card() builds the
 * piece that cards() shows three times; the other scenes stand alone. togetherSamples() joins them
 * to their texts. What matters is mostly which layer carries which property, since clipping,
 * fading and turning act on everything inside.
 */
#include "Layers/CAEmitterLayer.h"
#include "Layers/CAReplicatorLayer.h"
#include "Layers/CATransaction.h"
#include "Samples/Pieces.h"

#include <numbers>

using namespace Pieces;

namespace {

/// A card with rounded corners, a picture that it clips, a border and a shadow of its own.
CALayerPtr card(CGPoint center)
{
    auto face = box({0, 0, 80, 100}, CGColor::hex(0xe4ecfb));
    face->setCornerRadius(14);
    face->setBorder(2, ink);
    face->set(CALayer::masksToBoundsKey, true);
    auto picture = box({0, 40, 80, 60}, {});
    picture->setContents(letterPicture(160));
    face->addSublayer(picture);
    face->addSublayer(label("A card", {10, 12, 60, 16}, 12));

    // Clipping would cut off the shadow too, so the work is split: `face` clips, and this layer
    // around it, of the same size and without a colour, carries the shadow of what it holds.
    auto holder = std::make_shared<CALayer>();
    holder->setBounds({0, 0, 80, 100});
    holder->setPosition(center);
    holder->setShadow(CGColor::black(), 0.5, 5, {0, -5});
    holder->addSublayer(face);
    return holder;
}

void cards(CALayer& stage)
{
    // The perspective applies to all cards, but it shows only in the turned one, since the others
    // lie flat at depth 0.
    stage.setSublayerTransform(CATransform3D::perspective(300));
    stage.addSublayer(card({45, 75}));
    auto faded = card({140, 75});
    // Set on the outer layer, so face, picture, border and shadow fade as one.
    faded->set(CALayer::opacityKey, 0.5);
    stage.addSublayer(faded);
    auto turned = card({230, 75});
    turned->setTransform(CATransform3D::rotation(-0.8, 0, 1, 0));
    stage.addSublayer(turned);
}

void letters(CALayer& stage)
{
    auto sky = box({0, 20, 280, 110}, CGColor::hex(0x142038));
    auto words = std::make_shared<CAShapeLayer>();
    words->setPath(Platform::lineOutline("LIGHT", Platform::fontNamed(Platform::Face::condensedHeavy, 110)));
    words->setPosition({14, 16});
    // The mask belongs to the sky and not to the particles, so both are seen only within the
    // letters. Its position counts from the sky's corner.
    sky->setMask(words);
    auto sparks = std::make_shared<CAEmitterLayer>();
    sparks->setEmitter(EmitterShape::rectangle, {140, 50}, {280, 110});
    // About 500 particles are alive at once: 250 a second for 2 seconds. In that time opacity
    // falls by 0.5 * 2 = 1, so they have faded out when they end, and each flies 40 points in any
    // direction.
    sparks->setCells({{.contents = letterPicture(16),
        .color = orange,
        .birthRate = 250,
        .lifetime = 2,
        .velocity = 20,
        .emissionRange = 2 * std::numbers::pi,
        .scale = 0.6,
        .spin = 2,
        .alphaSpeed = -0.5}});
    sky->addSublayer(sparks);
    stage.addSublayer(sky);
}

void mirrored(CALayer& stage)
{
    auto copies = std::make_shared<CAReplicatorLayer>();
    // The height of 0 matters: copies are mirrored about the middle of the layer, which is thus
    // the line y = 75 on the stage and y = 0 for what lies inside.
    copies->setFrame({0, 75, 280, 0});
    copies->setInstanceCount(2);
    copies->setInstanceTransform(CATransform3D::scale(1, -1));
    copies->setInstanceOffsets(0, 0, 0, -0.7);
    copies->addSublayer(
        label("Mirror", {60, -8, 160, 50}, 40, blue, Platform::TextAlignment::center, Platform::Face::bold));
    auto ball = disc({20, 40}, 10, orange);
    // The ball falls from 40 to 10, which is its radius, so it just touches the mirror line and
    // meets its reflection there. It speeds up on the way down, and played backwards the same
    // curve slows it on the way up.
    CABasicAnimation fall{.keyPath = "position.y", .toValue = 10};
    fall.timing = {.duration = 0.5,
        .repeatCount = CAMediaTiming::forever,
        .autoreverses = true,
        .timingFunction = CAMediaTimingFunction::easeIn()};
    ball->add(fall, "fall");
    copies->addSublayer(ball);
    stage.addSublayer(copies);
}

void pushInPlace(CALayer& stage)
{
    film(stage, {0.2, 0.4, 0.6, 0.8}, [](CALayer& scene) {
        auto page = box(CGRect::around(scene.bounds().center(), {50, 90}), {});
        page->set(CALayer::masksToBoundsKey, true);
        page->setTransform(CATransform3D::rotation(0.4));
        page->setBackgroundColor(blue);
        scene.addSublayer(page);
        // Commits the blue page first, so that the transition has an old look to push out.
        // Otherwise blue and orange would fall into the same commit and blue would never have been
        // shown.
        CATransaction::flush();
        page->add(
            CATransition{
                .type = CATransition::Type::push, .subtype = CATransition::From::top, .timing = {.duration = 1}},
            "push");
        // Set after the transition was added and in the same commit, so this is the change that it
        // animates.
        page->setBackgroundColor(orange);
    });
}

}

std::vector<Sample> togetherSamples()
{
    return {
        {"Cards", "Rounded, clipped, with one shadow below all: plain, fading as a whole, turned away in space.",
            cards},
        {"A window of letters", "Particles fly behind letters and are seen only through them.", letters},
        {"Mirrored", "Word and ball stand on their own pale reflection.", mirrored},
        {"A page turns in place", "The new colour comes from the upper end of the tilted page and stays inside it.",
            pushInPlace},
    };
}
