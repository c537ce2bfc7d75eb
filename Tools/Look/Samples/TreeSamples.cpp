/*
 * Scenes about the layer tree itself: how position, anchor, bounds and transform place a layer,
 * what decides the order of drawing, how depth works, and how opacity, corners and shadows act on
 * a layer with its children. Most loop over two or more cases and step x along the stage, so the
 * cases stand side by side. treeSamples() gives the order on the sheet and the text for each.
 * addFaces() serves space() alone.
 */
#include "Layers/CATransformLayer.h"
#include "Samples/Pieces.h"

#include <numbers>

using namespace Pieces;

namespace {

// Radians in one degree, so 20 * degrees is an angle for a transform.
constexpr double degrees = std::numbers::pi / 180;

void anchors(CALayer& stage)
{
    double x = 40;
    for (const CGPoint anchor : {CGPoint{0, 0}, CGPoint{0.5, 0.5}, CGPoint{1.5, 0.5}}) {
        auto plate = box({0, 0, 50, 40}, blue.withAlpha(0.5));
        plate->setAnchorPoint(anchor);
        // Comes after the frame and the anchor, since setting a frame works out a position of its
        // own. The third anchor, 1.5, lies 75 points from the left edge of a box 50 wide, so 25
        // outside it.
        plate->setPosition({x, 70});
        plate->setTransform(CATransform3D::rotation(20 * degrees));
        stage.addSublayer(plate);
        stage.addSublayer(cross({x, 70}));
        x += 105;
    }
}

void boundsOrigin(CALayer& stage)
{
    double x = 15;
    for (const CGPoint origin : {CGPoint{0, 0}, CGPoint{30, 20}}) {
        auto parent = box({x, 25, 110, 100}, faint.withAlpha(0.4));
        // Changes only the origin; the size stays, so the parent does not move. With the origin at
        // (30, 20) the child at (30, 20) lands in the corner.
        parent->setBounds({origin, {110, 100}});
        parent->addSublayer(box({30, 20, 40, 30}, green));
        stage.addSublayer(parent);
        x += 140;
    }
}

void upright(CALayer& stage)
{
    double x = 15;
    for (const bool isFlipped : {false, true}) {
        auto parent = box({x, 15, 115, 120}, faint.withAlpha(0.4));
        // Flips the coordinates for the children: y = 10 is then 10 points below the top. Pictures
        // and text must not turn over with it, which the letter and the label make visible.
        parent->set(CALayer::geometryFlippedKey, isFlipped);
        auto picture = box({10, 10, 40, 40}, {});
        picture->setContents(letterPicture(80));
        parent->addSublayer(picture);
        parent->addSublayer(label("y = 10", {55, 10, 55, 14}));
        auto turned = box({45, 65, 60, 12}, orange);
        turned->setTransform(CATransform3D::rotation(30 * degrees));
        parent->addSublayer(turned);
        stage.addSublayer(parent);
        x += 135;
    }
}

void sizeZero(CALayer& stage)
{
    double x = 70;
    for (const bool clips : {false, true}) {
        auto nothing = std::make_shared<CAShapeLayer>();
        nothing->setPosition({x, 75});
        nothing->setPath(CGPath::circle({}, 40));
        nothing->setFill(blue.withAlpha(0.3));
        nothing->addSublayer(box({-15, -15, 30, 30}, orange));
        if (clips) {
            nothing->setBounds({0, 0, 40, 40});
            // Puts the corner of the bounds on the position, which is the centre of the circle.
            // Only the quarter with positive x and y then lies within the 40 by 40 that are kept.
            nothing->setAnchorPoint({0, 0});
            nothing->set(CALayer::masksToBoundsKey, true);
        }
        stage.addSublayer(nothing);
        x += 120;
    }
}

void order(CALayer& stage)
{
    std::vector<CALayerPtr> cards;
    for (int i = 0; i < 4; ++i) {
        cards.push_back(box({30.0 + 45 * i, 30.0 + 15 * i, 80, 50}, std::array{blue, orange, green, red}[i]));
        cards.back()->addSublayer(label(QString::number(i + 1), {6, 30, 20, 16}, 13, CGColor::white()));
        stage.addSublayer(cards.back());
    }
    // Index 1 is the card labelled 2. Its height counts before its place among the siblings, so it
    // stays in front of card 1, which is added last.
    cards[1]->set(CALayer::zPositionKey, 1.0);
    // Adding a layer that is already there moves it to the end and makes no second one.
    stage.addSublayer(cards[0]);
}

/// A die of six faces around the origin.
void addFaces(CALayer& die, double side)
{
    const double half = std::numbers::pi / 2;
    const CATransform3D turns[] = {{}, CATransform3D::rotation(half, 0, 1, 0),
        CATransform3D::rotation(2 * half, 0, 1, 0), CATransform3D::rotation(-half, 0, 1, 0),
        CATransform3D::rotation(half, 1, 0, 0), CATransform3D::rotation(-half, 1, 0, 0)};
    const CGColor colors[] = {blue, orange, green, red, ink, faint};
    for (int i = 0; i < 6; ++i) {
        // Centred on the die's zero, so that every turn is about the middle of the die.
        auto face = box({-side / 2, -side / 2, side, side}, colors[i]);
        // The shift takes place along the face's own, already turned axis. Each face thus moves
        // outward by half a side, 30 for a side of 60, whichever way it looks.
        face->setTransform(turns[i].translated(0, 0, side / 2));
        face->addSublayer(label(QString::number(i + 1), {0, side / 2 - 12, side, 24}, 20, CGColor::white(),
            Platform::TextAlignment::center));
        die.addSublayer(face);
    }
}

void space(CALayer& stage)
{
    stage.setSublayerTransform(CATransform3D::perspective(400).rotated(25 * degrees, 1, 0, 0));
    double x = 75;
    // The only difference between the two: a plain layer flattens its children into its own plane,
    // a transform layer leaves them in space. The second is converted because a braced list needs
    // one type.
    for (const auto& die : {std::make_shared<CALayer>(), CALayerPtr(std::make_shared<CATransformLayer>())}) {
        die->setPosition({x, 75});
        die->setTransform(CATransform3D::rotation(35 * degrees, 0, 1, 0));
        addFaces(*die, 60);
        // A full turn added to the 35 degrees already set, so the end looks like the beginning and
        // the repeat does not show.
        CABasicAnimation turn{.keyPath = "transform.rotation.y", .byValue = 2 * std::numbers::pi};
        turn.timing = {.duration = 8, .repeatCount = CAMediaTiming::forever};
        die->add(turn, "turn");
        stage.addSublayer(die);
        x += 130;
    }
}

void depth(CALayer& stage)
{
    stage.setSublayerTransform(CATransform3D::perspective(300));
    for (int i = 0; i < 5; ++i) {
        auto plate = box(CGRect::around({50.0 + 45 * i, 75}, {40, 60}), blue.withAlpha(0.75));
        // Depth runs from -160 to 40. Seen from 300 points away, the first plate is drawn at 300 /
        // 460, about 0.65 of its size, and the last at 300 / 260, about 1.15. Distances from the
        // middle of the stage scale alike.
        plate->set(CALayer::zPositionKey, -160.0 + 50 * i);
        stage.addSublayer(plate);
    }
}

void groupOpacity(CALayer& stage)
{
    // A bar behind the discs, to show how much shines through them.
    stage.addSublayer(box({0, 65, 280, 20}, faint));
    double x = 70;
    for (const bool isGroup : {true, false}) {
        auto pair = std::make_shared<CALayer>();
        pair->setPosition({x, 75});
        // As a group the discs are drawn together first and then halved, so orange covers blue
        // where they overlap. Otherwise each is halved by itself, and there blue shows through
        // orange.
        pair->set(CALayer::allowsGroupOpacityKey, isGroup);
        pair->set(CALayer::opacityKey, 0.5);
        pair->addSublayer(disc({-18, 0}, 35, blue));
        pair->addSublayer(disc({18, 0}, 35, orange));
        stage.addSublayer(pair);
        x += 140;
    }
}

void cornersAndBorder(CALayer& stage)
{
    double x = 10;
    // 0 means no clipping, and leaves the masked corners at their default. The last value rounds
    // the lower left and the upper right corner.
    for (const int corners : {0, int(allCorners), minXMinY | maxXMaxY}) {
        auto card = box({x, 30, 76, 90}, CGColor::hex(0xe4ecfb));
        card->setCornerRadius(20);
        card->setBorder(4, ink);
        card->set(CALayer::masksToBoundsKey, corners != 0);
        if (corners)
            card->setMaskedCorners(corners);
        // Reaches to 86 in a card 76 wide, so 10 points stand out at the right unless the card
        // clips. It also covers the lower right corner, which tells a round one from a square one.
        card->addSublayer(box({38, 0, 48, 45}, orange));
        stage.addSublayer(card);
        x += 92;
    }
}

void shadows(CALayer& stage)
{
    const auto add = [&](const CALayerPtr& layer, double x) {
        layer->setPosition({x, 80});
        layer->setShadow(CGColor::black(), 0.6, 5, {0, -6});
        stage.addSublayer(layer);
    };
    // Has neither size nor colour of its own, so its shadow comes from the outline of its children
    // together.
    auto group = std::make_shared<CALayer>();
    group->addSublayer(disc({-12, 10}, 14, blue));
    group->addSublayer(box({-5, -25, 30, 25}, orange));
    add(group, 40);
    add(box({0, 0, 40, 40}, green), 110);
    auto withPath = box({0, 0, 40, 40}, green);
    // Given in the layer's own coordinates and wider than the box, so the shadow is a flat ellipse
    // under it, whatever the shape of the layer.
    withPath->setShadowPath(CGPath::ellipse({-5, -14, 50, 20}));
    add(withPath, 175);
    auto clipped = box({0, 0, 40, 40}, green);
    clipped->set(CALayer::masksToBoundsKey, true);
    add(clipped, 240);
}

void conversions(CALayer& stage)
{
    auto outer = box(CGRect::around({140, 75}, {160, 100}), faint.withAlpha(0.4));
    outer->setTransform(CATransform3D::rotation(-10 * degrees));
    // The size stays and the origin moves by 20, so `inner` appears 20 points farther left. The
    // conversion has to take that into account as well as both transforms.
    outer->setBounds({20, 0, 160, 100});
    auto inner = box({60, 25, 70, 40}, blue.withAlpha(0.4));
    inner->setTransform(CATransform3D::rotation(40 * degrees).scaled(1.2, 0.8));
    outer->addSublayer(inner);
    stage.addSublayer(outer);
    // The corners are those of `inner` in its own coordinates, 70 by 40. This must follow both
    // calls of addSublayer(), since the way up to the stage runs through the parents.
    for (const CGPoint corner : {CGPoint{0, 0}, CGPoint{70, 0}, CGPoint{70, 40}, CGPoint{0, 40}})
        stage.addSublayer(cross(inner->convertTo(corner, &stage)));
}

}

std::vector<Sample> treeSamples()
{
    // The rules quote what the scenes set up, such as (30, 20) or the order 3, 4, 1, 2, so a
    // change there needs one here.
    return {
        {"Anchor points",
            "Each cross is a position. The boxes hang from it by their corner, their middle, and a point "
            "outside to the right, and turn about it counter-clockwise.",
            anchors},
        {"Bounds with an origin",
            "The green box lies at (30, 20) in both: away from the corner at the left, in the "
            "corner at the right.",
            boundsOrigin},
        {"Upright",
            "Left y runs up, right it runs down. Picture and text stand upright in both; the bar rises left and "
            "falls right.",
            upright},
        {"Size zero still draws",
            "Left: a layer without a size shows all. Right: clipped to its bounds, a quarter of "
            "it is left.",
            sizeZero},
        {"Order", "From back to front: 3, 4, 1, 2. Card 1 was added once more, card 2 has the higher z.", order},
        {"Depth", "Nearer plates look larger and stand farther from the middle.", depth},
        {"Flat and in space", "Left: a die pressed flat. Right: a real one, its far faces hidden.", space},
        {"Opacity", "Left: one picture at a half; the discs hide each other. Right: each disc by itself.",
            groupOpacity},
        {"Corners and border",
            "The border is above the orange box. The first does not clip it, the second does, the "
            "third is round at two corners.",
            cornersAndBorder},
        {"Shadows", "Below their layers: of the whole group; of a box; of a path; none where the layer clips.",
            shadows},
        {"Points between layers", "The crosses sit on the corners of the blue box.", conversions},
    };
}
