/*
 * Builds the pieces that portraits of different styles share: a round disc, a flowered backdrop, a
 * finish laid over the picture, and the small motions of eyes and head. Positions are given in
 * parts of the side and multiplied out here, while stroke widths are in points. The backdrop goes
 * in before the figure and the finish after it, since later sublayers cover earlier ones.
 */
#include "VireruzuDaduRuvodu/Portraits/Common.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"

namespace VireruzuDaduRuvodu {

namespace {

/// Stem, three petals and two leaves, with the blossom at the origin.
void addFlower(CALayer& parent, CGPoint blossom, double size)
{
    const auto toPlace = CGAffineTransform::translation(blossom.x, blossom.y).scaled(size, size);
    const CGPath stem = CGPath().moveTo({0, -0.3}).cubicTo({0.03, -0.2}, {-0.03, -0.1}, {0, 0});
    addStrokeLayer(parent, stem.transformed(toPlace), rgb(0.84, 0.58, 0.44), 0.02 * size);

    CGPath petal;
    petal.moveTo({0, 0.13}).cubicTo({0.08, 0.07}, {0.06, -0.01}, {0, -0.02});
    petal.cubicTo({-0.06, -0.01}, {-0.08, 0.07}, {0, 0.13});
    // The upright petal comes last so that it overlaps the two leaning ones.
    for (const double angle : {0.9, -0.9, 0.0}) {
        parent.addSublayer(
            Kit::outline(petal.transformed(toPlace.rotated(angle)), rgb(0.52, 0.2, 0.12), 0.8, rgb(0.8, 0.34, 0.2)));
    }

    const CGPath leaf = CGPath::ellipse(CGRect::around({}, {0.14, 0.05}));
    for (const double hand : {-1, 1}) {
        const CGPath placed = leaf.transformed(toPlace.translated(0.1 * hand, -0.12).rotated(-0.6 * hand));
        parent.addSublayer(Kit::outline(placed, rgb(0.18, 0.3, 0.22), 0.8, rgb(0.3, 0.46, 0.32)));
    }
}

}

CALayerPtr makePortraitDisc(double side)
{
    const CGRect square{0, 0, side, side};
    return maskedBy(CGPath::ellipse(square.inset(2)), plainLayer(square));
}

void addPortraitBackdrop(CALayer& layer, double side)
{
    layer.addSublayer(Kit::downward({rgb(0.7, 0.68, 0.5), rgb(0.52, 0.51, 0.34)}, layer.bounds()));
    addFlower(layer, CGPoint{0.1, 0.7} * side, side);
    addFlower(layer, CGPoint{0.9, 0.7} * side, side);
    addFlower(layer, CGPoint{0.12, 0.3} * side, 0.8 * side);
    addFlower(layer, CGPoint{0.88, 0.3} * side, 0.8 * side);
}

void addPortraitFinish(CALayer& layer, double side, double darkness, double grain)
{
    // The umber appears twice with no opacity, so the middle stays clear and the darkening begins
    // past the second stop.
    const CGColor umber = rgb(0.15, 0.08, 0.04, 0);
    layer.addSublayer(Kit::radialGlow({umber, umber, umber.withAlpha(darkness)}, layer.bounds()));
    if (const CGImage texture = Kit::wallTexture(int(side), int(side)))
        addTo(layer, pictureLayer(layer.bounds(), texture))->setOpacity(grain);
}

void addStrokeLayer(CALayer& parent, const CGPath& path, const CGColor& color, double width)
{
    parent.addSublayer(Kit::outline(path, color, width));
}

void addFlowerSprig(CALayer& parent, CGPoint place, double scale, double side, bool isMirrored)
{
    // The sprig has an empty frame at the origin, so its transform acts in the parent's
    // coordinates. At side 200, a blossom at 0.12 moves from x 24 to 176.
    const auto sprig = addTo(parent, plainLayer({}));
    addFlower(*sprig, place * side, scale * side);
    if (isMirrored)
        sprig->setTransform(portraitMirror(side));
}

CGAffineTransform portraitMirror(double side)
{
    return {.a = -1, .tx = side};
}

void addGlance(CALayer& eye, double right, double left, double delay)
{
    // `left` is passed as a positive distance and negated here. The eye starts and ends at 0, so
    // the cycle repeats without a jump.
    Kit::ambient(eye,
        Kit::easedKeyframes(
            "transform.translation.x", {0, 0, right, right, 0, -left, 0}, {0, 0.2, 0.3, 0.5, 0.6, 0.8, 1}, 11, delay));
}

void addBob(CALayer& head)
{
    Kit::ambient(head, Kit::sway("transform.translation.y", -1.2, 1.2, 4.4));
}

void lookAhead(CALayer& eye)
{
    Kit::reveal(eye, Kit::held(Kit::basic("transform.translation.x", 0, 0, 0.5)), "look");
}

void leanIn(CALayer& head, double scale)
{
    // This changes the scale while addBob changes the vertical translation, so the two can run on
    // one layer.
    Kit::reveal(head, Kit::held(Kit::spring("transform.scale", 1, scale, 40, 6)), "lean");
}

}
