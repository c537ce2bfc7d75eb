/*
 * Builds a lit orb on a stone plinth, with a portrait inside the orb and sparks rising round it.
 * The orb's square is worked out once from the face's size; the container's outline, the shadow,
 * the portrait and the emitter all follow from it, so a change of proportion carries through. The
 * returned piece holds a closure that plays the one-off animations, while the ambient ones are set
 * as the layers are made.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "VireruzuDaduRuvodu/Portraits/Portrait.h"

namespace VireruzuDaduRuvodu {

namespace {

// The glow's resting radius, which the reveal's keyframes also start from and return to.
constexpr double glowRadius = 24;

// The tighter limit wins, so the orb fits both ways: a face of 200 by 400 gives min(240, 180) =
// 180, at x = 10 and y = 115.6. The height is measured from zero, so the face must be a bounds
// rectangle that starts there.
CGRect orbIn(const CGRect& face)
{
    const double diameter = std::min(0.6 * face.height(), 0.9 * face.width());
    return {face.midX() - diameter / 2, 0.289 * face.height(), diameter, diameter};
}

// The 0.19, 0.62 and 0.289 here are shared with the drawing code by value only; change them
// together, or the outline and the picture part.
CGPath orbAndPlinth(const CGRect& face)
{
    return CGPath::ellipse(orbIn(face))
        .add(CGPath::rect({0.19 * face.width(), 0, 0.62 * face.width(), 0.289 * face.height()}));
}

/// A column of dark stone with a brass band. The orb's shadow lies on its top.
void addPlinth(CALayer& face, const Palette& palette, double orbDiameter)
{
    constexpr CGColor dark = rgb(0.06, 0.04, 0.08), mid = rgb(0.28, 0.24, 0.3), pale = rgb(0.55, 0.5, 0.55);
    const auto [w, h] = face.bounds().size;
    const double left = 0.19 * w, width = 0.62 * w;

    // The shaft runs from 0.0275 to 0.3 of the height, which are the middles of the base and top
    // ovals, so its straight ends are hidden where the ovals are widest.
    const auto shaft = gradientLayer({left, 0.0275 * h, width, 0.2725 * h},
        {{dark, mid, pale, mid, dark}, {0, 0.22, 0.42, 0.72, 1}}, {0, 0.5}, {1, 0.5});
    const auto band
        = Kit::across({palette.brassDark, palette.brassLight, palette.brassDark}, {left - 4, 0.18 * h, width + 8, 7});
    band->setCornerRadius(2);
    const auto top = Kit::shadedOval({pale, mid, dark}, {left, 0.256 * h, width, 0.088 * h});
    const auto shadow
        = Kit::contactShadow({w / 2 - 0.34 * orbDiameter, 0.2725 * h, 0.68 * orbDiameter, 0.0825 * h}, 0.75);
    Kit::addAll(face, {ellipseLayer({left, 0, width, 0.055 * h}, dark), shaft, band, top, shadow});
}

/// The shade and the lights that make a disc look like a ball of glass.
void addGlass(CALayer& orb, const CGColor& amber)
{
    constexpr CGColor clear = CGColor::clear();
    const CGRect box = orb.bounds();
    const double d = box.width();
    Kit::addAll(orb,
        {
            Kit::shadedBall(box, {{clear, clear, rgb(0.05, 0, 0.1, 0.6)}, {0, 0.6, 1}}),
            Kit::shadedBall(box, {{rgb(1, 0.65, 0.3, 0.55), clear}}, {0.74, 0.18}, {1, -0.08}),
            Kit::radialGlow({CGColor::white(0.42), clear}, {0.1 * d, 0.62 * d, 0.3 * d, 0.22 * d}),
            ellipseLayer({0.19 * d, 0.73 * d, 0.07 * d, 0.045 * d}, CGColor::white(0.85)),
            Kit::outline(CGPath::ellipse(box.inset(1)), amber.withAlpha(0.55), 1.5),
        });
}

CALayerPtr makeOrb(const CGRect& frame, const CGColor& amber, const CALayerPtr& portrait)
{
    const CGGradient fire{{rgb(1, 0.93, 0.7), amber, rgb(0.42, 0.1, 0.2), rgb(0.07, 0.02, 0.1)}, {0, 0.32, 0.74, 1}};
    const auto orb = Kit::shadedBall(frame, fire, {0.5, 0.55}, {1, 1.05});
    Kit::glow(*orb, amber, glowRadius, 0.8);
    orb->setShadowPath(CGPath::ellipse(orb->bounds())); // spares painting the portrait for the glow
    orb->addSublayer(portrait);
    // Must come after the portrait, so that the shade and the highlights lie over it.
    addGlass(*orb, amber);
    Kit::ambient(*orb, Kit::sway("shadowRadius", 12, 34, 2.2));
    Kit::ambient(*orb, Kit::sway("transform.scale", 0.985, 1.03, 2.2));
    return orb;
}

CALayerPtr makeSparks(const CGRect& frame, const CGRect& orb, const CGColor& amber)
{
    // In its 2.6 seconds a spark loses 0.35 * 2.6 = 0.91 of its alpha and shrinks from 0.22 to
    // about 0.06, so it is nearly gone before it is removed.
    const CAEmitterCell spark{
        .contents = softDot(16),
        .color = amber,
        .birthRate = 12,
        .lifetime = 2.6,
        .velocity = 26,
        .velocityRange = 10,
        .emissionLongitude = pi / 2,
        .emissionRange = pi / 3,
        .yAcceleration = 8,
        .scale = 0.22,
        .scaleSpeed = -0.06,
        .alphaSpeed = -0.35,
    };
    const auto sparks = emitterLayer(frame, {spark});
    sparks->setEmitter(EmitterShape::circle, orb.center(), orb.size * 0.8);
    return sparks;
}

}

/// A glowing orb on a plinth, with the portrait inside.
Piece Pieces::oracle(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container(orbAndPlinth);
    const CGRect place = orbIn(face->bounds());
    const double diameter = place.width();
    const Portrait portrait = makePortrait(slot.portrait, diameter);

    addPlinth(*face, slot.palette, diameter);
    const auto orb = addTo(*face, makeOrb(place, slot.palette.amber, portrait.layer));
    const auto sparks = addTo(*face, makeSparks(face->bounds(), place, slot.palette.amber));

    // The layer's birth rate multiplies the cell's, so the burst falls from 8 * 12 = 96 sparks a
    // second to the usual 12.
    const auto oracleReveal = [portrait, orb, sparks] {
        portrait.reveal();
        Kit::reveal(*orb, Kit::keyframes("shadowRadius", {glowRadius, 60, glowRadius}, {}, 1.4));
        Kit::reveal(*sparks, Kit::basic("birthRate", 8, 1, 1.5), "birth");
    };
    return {slot.item.id, outer, oracleReveal};
}

}
