/*
 * Builds an envelope from a back, a letter, a pocket, a flap and a seal, and opens it on reveal.
 * These parts are sublayers of the envelope, so they bob and tilt with it; the address sits on the
 * letter, and the sparkles on the face. Pieces::mail gathers the layers that move in an Opening,
 * which is itself the reveal. Its call operator starts the animations together and puts them in
 * sequence by their delays, so a change to one delay or duration may need others to follow.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "WrenlowsRoomModel/Owner.h"

namespace VireruzuDaduRuvodu {

namespace {

namespace Owner = WrenlowsRoomModel::Owner;

constexpr double tilt = -0.07;
// Not 0, as a scale of 0 makes a matrix that cannot be inverted. The address rests at this scale,
// and its spring must start from it.
constexpr double tooSmallToSee = 0.001;

CALayerPtr makeAddress(CGSize sheet)
{
    const CGImage words = Kit::embossedText(Owner::mailAddress, fontNamed(Face::baskervilleBold, 0.2 * sheet.height),
        0.4, {0.3, 0.1, 0.12}, {1, 0.97, 0.85});
    auto address = pictureLayer(
        CGRect::around({0.5 * sheet.width, 0.78 * sheet.height}, {0.94 * sheet.width, 0.26 * sheet.height}), words,
        ContentsGravity::resizeAspect);
    address->setTransform(CATransform3D::scale(tooSmallToSee, tooSmallToSee));
    return address;
}

CALayerPtr makeLetter(const Palette& palette, CGSize envelope)
{
    const CGSize size{0.84 * envelope.width, 0.95 * envelope.height};
    // Anchored at its foot. It reaches from 0.04 to 0.99 of the envelope's height, so it does not
    // stick out while closed.
    auto letter = Kit::anchoredLayer(size, {0.5, 0}, {0.5 * envelope.width, 0.04 * envelope.height});
    letter->setBorder(0.8, palette.brassDark.withAlpha(0.6));
    addTo(*letter, Kit::downward({{1, 0.98, 0.9}, {0.9, 0.84, 0.68}}, letter->bounds()))->setCornerRadius(1);
    auto rules
        = addTo(*letter, replicatorLayer(letter->bounds(), 3, CATransform3D::translation(0, -0.1 * size.height)));
    rules->addSublayer(
        plainLayer({0.12 * size.width, 0.34 * size.height, 0.76 * size.width, 0.8}, CGColor{0.45, 0.35, 0.2, 0.45}));
    return letter;
}

/// The front of the envelope, with a V cut into its top edge.
CALayerPtr makePocket(const Palette& palette, CGSize envelope)
{
    const auto [width, height] = envelope;
    const CGPath edge = Kit::polygon({{0, 0}, {width, 0}, {width, height}, {0.5 * width, 0.5 * height}, {0, height}});
    const CGPath folds = CGPath::line({0, 0}, {0.45 * width, 0.5 * height})
                             .add(CGPath::line({width, 0}, {0.55 * width, 0.5 * height}));
    auto pocket = plainLayer({{}, envelope});
    Kit::addAll(*pocket,
        {Kit::shadedShape(edge, {{0.97, 0.92, 0.78}, {0.8, 0.7, 0.48}}, pocket->bounds()),
            Kit::outline(folds, {0.4, 0.3, 0.15, 0.35}, 0.8),
            Kit::outline(edge, palette.brassDark.withAlpha(0.8), 1.2)});
    return pocket;
}

/// Hinged on the envelope's top edge.
CALayerPtr makeFlap(const Palette& palette, CGSize envelope)
{
    const CGSize size{envelope.width, 0.55 * envelope.height};
    const CGPath edge = Kit::polygon({{0, size.height}, {size.width, size.height}, {0.5 * size.width, 0}});
    // With the anchor on the top edge, a vertical scale from 1 to -1 turns the flap up over the
    // hinge. Closed, its tip is at 0.45 of the envelope's height, below the notch of the pocket at
    // 0.5.
    auto flap = Kit::anchoredLayer(size, {0.5, 1}, {0.5 * envelope.width, envelope.height});
    Kit::addAll(*flap,
        {Kit::shadedShape(edge, {{1, 0.96, 0.84}, {0.84, 0.74, 0.52}}, flap->bounds()),
            Kit::outline(edge, palette.brassDark.withAlpha(0.85), 1.2)});
    return flap;
}

CALayerPtr makeSeal(CGSize envelope)
{
    const double side = 0.34 * envelope.height;
    // The centre is at 0.45 + 0.75 * 0.34 = 0.705 of the height, so the seal's lower edge, at
    // 0.535, stays above the tip of the flap.
    const CGPoint center{0.5 * envelope.width, 0.45 * envelope.height + 0.75 * side};
    auto seal = Kit::shadedBall(CGRect::around(center, {side, side}),
        {{{0.95, 0.3, 0.3}, {0.62, 0.06, 0.14}, {0.25, 0, 0.06}}}, {0.38, 0.64}, {1, 0});
    seal->setBorder(1.5, {0.45, 0.03, 0.1});
    Kit::glow(*seal, {1, 0.2, 0.25}, 5, 0.7);
    Kit::ambient(*seal, Kit::sway("shadowRadius", 3, 9, 1.9));
    const CGImage monogram = Kit::embossedText(
        Owner::monogram, fontNamed(Face::didotBold, 0.5 * side), 0, {0.3, 0, 0.07}, {1, 0.5, 0.5, 0.7});
    Kit::addAll(*seal,
        {pictureLayer(seal->bounds().inset(0.2 * side), monogram, ContentsGravity::resizeAspect),
            ellipseLayer({0.2 * side, 0.58 * side, 0.28 * side, 0.16 * side}, CGColor::white(0.45))});
    return seal;
}

CALayerPtr makeSparkles(const CGRect& area)
{
    auto sparkles = emitterLayer(area,
        {{.contents = Kit::sparkleImage(32),
            .color = {1, 0.88, 0.55},
            .birthRate = 30,
            .lifetime = 1.4,
            .velocity = 40,
            .velocityRange = 20,
            .emissionLongitude = pi,
            .emissionRange = pi / 2,
            .scale = 0.2,
            .scaleRange = 0.1,
            .spin = 1,
            .spinRange = 2,
            .alphaSpeed = -0.7}},
        0);
    sparkles->setEmitter(EmitterShape::line, {area.midX(), 0.62 * area.height()}, {0.7 * area.width(), 1});
    return sparkles;
}

/// All that moves when the letter is opened.
struct Opening {
    CALayerPtr seal, flap, envelope, letter, address, sparkles;

    /// The letter stays open until the reveal is stopped.
    void operator()() const
    {
        const auto play = [](const CALayerPtr& layer, const CAAnimation& animation, const QString& name = {}) {
            Kit::reveal(*layer, Kit::held(animation), name);
        };
        // Discrete, so the flap switches to -1 in one step, at 0.25 + 0.5 * 0.6 = 0.55 seconds.
        // That is when the letter starts to rise, and it would otherwise pass beneath the flap.
        CAKeyframeAnimation dropBehind = Kit::keyframes("zPosition", {0, -1}, {0, 0.5}, 0.6, 0.25);
        dropBehind.calculationMode = CalculationMode::discrete;
        // The layer's own position, which a running animation does not change, so a second opening
        // starts from the same place.
        const double y = letter->position().y;
        play(seal, Kit::keyframes("opacity", {1, 1, 0}, {0, 0.3, 1}, 0.6));
        play(seal, Kit::spring("transform.scale", 1, 1.6, 120, 12));
        play(flap, Kit::spring("transform.scale.y", 1, -1, 80, 9, 0.25));
        play(flap, dropBehind);
        play(envelope, Kit::spring("transform.rotation.z", tilt, 0, 80, 9, 0.25));
        // The foot of the letter settles at 0.04 + 1.25 = 1.29 envelope heights, clear of the
        // pocket.
        play(letter, Kit::spring("position.y", y, y + 1.25 * envelope->bounds().height(), 60, 8, 0.55));
        play(address, Kit::spring("transform.scale", tooSmallToSee, 1, 150, 7, 1));
        // Ends at 0, so that holding it leaves no sparkles being born.
        play(sparkles, Kit::keyframes("birthRate", {0, 1, 0}, {0, 0.3, 1}, 1.6, 1), "glints");
    }
};

}

/// A sealed envelope that bobs over a brass dish, with the owner's address on the letter inside.
Piece Pieces::mail(const Slot& slot)
{
    const Palette& palette = slot.palette;
    const auto [outer, face, width, height] = slot.container();
    const CGSize size{0.84 * width, 0.44 * height};
    auto envelope = Kit::anchoredLayer(size, {0.5, 0}, {0.5 * width, 0.07 * height});
    envelope->setTransform(CATransform3D::rotation(tilt));
    Kit::ambient(*envelope, Kit::sway("position.y", 0.07 * height, 0.085 * height, 2.6));

    auto letter = makeLetter(palette, size);
    const Opening opening{.seal = makeSeal(size),
        .flap = makeFlap(palette, size),
        .envelope = envelope,
        .letter = letter,
        .address = addTo(*letter, makeAddress(letter->bounds().size)),
        .sparkles = makeSparkles(face->bounds())};
    // Back to front: the letter lies between the back and the pocket, so it seems to slide out of
    // the envelope.
    Kit::addAll(*envelope,
        {plainLayer(envelope->bounds(), CGColor{0.62, 0.52, 0.34}, 2), letter, makePocket(palette, size), opening.flap,
            opening.seal});
    auto dish = Kit::shadedOval(
        {palette.brassLight, palette.brassDark, {0.18, 0.12, 0.05}}, {0.02 * width, 0, 0.96 * width, 0.14 * height});
    Kit::addAll(*face, {dish, envelope, opening.sparkles});
    return {slot.item.id, outer, opening};
}

}
