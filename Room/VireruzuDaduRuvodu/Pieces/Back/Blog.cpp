/*
 * Draws the blog as a framed page, with a QR plate and sparkles that wait unseen above it. The
 * builder stacks page, plate and sparkles in that order and starts their ambient motion at once.
 * The reveal then writes the lines, springs the plate up and turns the sparkles on. The layers'
 * own values stay the hidden ones, so plate and sparkles vanish again when the reveal's animations
 * are removed.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "WrenlowsRoomModel/Owner.h"

namespace VireruzuDaduRuvodu {

namespace {

namespace Owner = WrenlowsRoomModel::Owner;

constexpr CGColor gold = rgb(1, 0.84, 0.4);
// The plate's resting scale and the start of its spring; both must agree, or the plate would jump
// as the reveal begins.
constexpr double hiddenScale = 0.25;

/// A framed page with the blog's name, a caret and lines of text. Returns the lines.
CALayerPtr addPage(CALayer& face, const Palette& palette)
{
    const auto [w, h] = face.bounds().size;
    addTo(face, plainLayer(face.bounds(), palette.wood, 4))->setBorder(2, palette.woodDark);
    face.addSublayer(plainLayer(face.bounds().inset(6), palette.paper));
    face.addSublayer(Kit::label(
        Owner::blogHost, fontNamed(Face::baskervilleBold, 0.17 * h), palette.ink, {6, 0.75 * h - 6, w - 12, 0.25 * h}));

    CGPath text;
    for (int line = 0; line < 5; ++line) {
        const double y = (0.62 - 0.11 * line) * h;
        // The right end steps back by 0, 10, 20, 0 and 10 points, like ragged text.
        text.moveTo({14, y}).lineTo({w - 14 - 10 * (line % 3), y});
    }
    // All lines are one path, so a single `strokeEnd` animation writes them one after the other.
    const auto lines = addTo(face, stroked(text, palette.steel, {.width = 3}));

    const auto caret = addTo(face, plainLayer({0.82 * w, 0.8 * h - 6, 3, 0.16 * h}, palette.red));
    Kit::ambient(*caret, Kit::easedKeyframes("opacity", {1, 1, 0, 0, 1}, {0, 0.45, 0.5, 0.95, 1}, 1.1));
    return lines;
}

CALayerPtr makeScanBar(double side)
{
    // Reaches 0.35 of a side past the plate at both ends, where the glass cuts it off.
    const auto bar = Kit::across({gold.withAlpha(0), gold, rgb(1, 0.97, 0.8), gold, gold.withAlpha(0)},
        CGRect::around({0.5 * side, 0.08 * side}, {1.7 * side, 5}));
    bar->setName("qr.scan");
    bar->setCornerRadius(2.5);
    Kit::glow(*bar, gold, 9);
    Kit::ambient(*bar, Kit::sway("position.y", 0.06 * side, 0.94 * side, 2.2));
    return bar;
}

CALayerPtr makeRay(double side)
{
    // Long enough to cross the whole plate even when tilted and swaying.
    const auto ray = Kit::downward({gold.withAlpha(0), gold.withAlpha(0.4), gold.withAlpha(0)},
        CGRect::around({side / 2, side / 2}, {2.4 * side, 0.26 * side}));
    ray->setName("qr.ray");
    ray->setTransform(CATransform3D::rotation(-0.62));
    Kit::ambient(*ray, Kit::sway("opacity", 0.45, 1, 1.4));
    Kit::ambient(*ray, Kit::sway("position.x", 0.42 * side, 0.58 * side, 3.1));
    return ray;
}

/// The blog's address as a QR code. It is hidden until the reveal.
CALayerPtr makePlate(const Palette& palette, CGPoint center, double side)
{
    const auto plate = plainLayer(CGRect::around(center, {side, side}), Kit::qrPaper, 4);
    plate->setName("qr.plate");
    plate->setBorder(2.5, palette.trim);
    // Opacity and scale rest at their hidden values; only held animations show the plate.
    plate->setOpacity(0);
    plate->setTransform(CATransform3D::scale(hiddenScale, hiddenScale));
    Kit::glow(*plate, palette.amber, 16, 0.9);
    Kit::ambient(*plate, Kit::sway("shadowRadius", 8, 26, 1.6));

    // The clear paper lets the plate's colour and the moving lights show between the modules.
    const CGImage ink = Kit::qrImage(Owner::blogAddress, 8, CGColor::clear());
    const auto code = pictureLayer(plate->bounds().inset(0.06 * side), ink);
    code->setFilters(ContentsFilter::nearest, ContentsFilter::nearest);
    // The clipping needs a layer of its own: on the plate it would cut off the glow, which lies
    // outside the bounds.
    const auto glass = plainLayer(plate->bounds(), {}, 4);
    glass->setMasksToBounds(true);
    glass->addSublayer(Kit::sheen({side, side}, 3.2, 0));
    // The lights pass beneath the ink: over it they would wipe out more than a scanner can make up for.
    Kit::addAll(*plate, {glass, makeScanBar(side), makeRay(side), code});
    return plate;
}

/// They stream from the edge of the plate once their birth rate is raised.
CALayerPtr makeSparkles(const CGRect& frame, double plateSide)
{
    const CAEmitterCell spark{
        .contents = Kit::sparkleImage(32),
        .color = rgb(1, 0.88, 0.55),
        .birthRate = 46,
        .lifetime = 1.6,
        .lifetimeRange = 0.6,
        .velocity = 26,
        .velocityRange = 14,
        .emissionRange = 2 * pi,
        .scale = 0.2,
        .scaleRange = 0.12,
        .scaleSpeed = -0.05,
        .spin = 1.2,
        .spinRange = 2,
        .alphaSpeed = -0.55,
    };
    // Fades from 0.9 to 0.02 within its lifetime, as 0.4 × 2.2 is 0.88, so it does not pop out of
    // sight.
    const CAEmitterCell glow{
        .contents = softDot(16),
        .color = rgb(1, 0.8, 0.4, 0.9),
        .birthRate = 30,
        .lifetime = 2.2,
        .velocity = 14,
        .velocityRange = 8,
        .emissionLongitude = pi / 2,
        .emissionRange = pi,
        .scale = 0.14,
        .alphaSpeed = -0.4,
    };
    // The layer's birth rate of 0 multiplies those of the cells, so nothing is born yet. At 1 the
    // cells give 46 and 30 particles a second.
    const auto sparkles = emitterLayer(frame, {spark, glow}, 0);
    sparkles->setEmitter(EmitterShape::rectangle, frame.center(), CGSize{1.04, 1.04} * plateSide, EmitterMode::outline);
    return sparkles;
}

// `strokeEnd` needs no hold, since it ends at the layer's resting value of 1. The others end away
// from theirs and would fall back without one. The plate plays two animations at once, so each has
// its own key.
void blogReveal(CALayer& lines, CALayer& plate, CALayer& sparkles)
{
    Kit::reveal(lines, Kit::basic("strokeEnd", 0, 1, 1.2));
    Kit::reveal(plate, Kit::held(Kit::spring("transform.scale", hiddenScale, 1, 90, 9)), "qr");
    Kit::reveal(plate, Kit::held(Kit::basic("opacity", 0, 1, 0.35)), "qrOpacity");
    Kit::reveal(sparkles, Kit::held(Kit::basic("birthRate", 0, 1, 0.3)), "sparkles");
}

}

Piece Pieces::blog(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container();
    // Larger than the face: at a height of 100 the plate stands out by 27.5 above and below, so
    // the face must not clip.
    const double plateSide = 1.55 * h;
    const auto lines = addPage(*face, slot.palette);
    const auto plate = addTo(*face, makePlate(slot.palette, {w / 2, h / 2}, plateSide));
    const auto sparkles = addTo(*face, makeSparkles(face->bounds(), plateSide));
    return {slot.item.id, outer, [=] { blogReveal(*lines, *plate, *sparkles); }};
}

}
