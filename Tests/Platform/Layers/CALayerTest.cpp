/*
 * Builds small layer trees and checks their geometry and their structure. One test sets frames and
 * reads back the bounds, one moves layers between parents and masks, and one converts points and
 * rectangles through flipped, scaled, scrolled and perspective layers. The expected numbers can be
 * followed by hand from the frames.
 */
#include "Layers/CALayer.h"

#include <gmock/gmock.h>
#include <numbers>

using namespace Platform;

using testing::ElementsAre;

namespace {

CALayerPtr layerNamed(const char* name, const CGRect& frame = {})
{
    const auto layer = std::make_shared<CALayer>();
    layer->setName(name);
    layer->setFrame(frame);
    return layer;
}

}

TEST(CALayer, takesItsFrameFromBoundsPositionAnchorAndTransform)
{
    struct Case {
        const char* name;
        CGPoint anchor;
        CATransform3D transform;
        CGRect frame;
        CGRect bounds; ///< that such a frame asks for
    };
    const double quarter = std::numbers::pi / 2;
    const Case cases[]{
        {"plain", {0.5, 0.5}, {}, {10, 20, 100, 50}, {3, 4, 100, 50}},
        {"anchor outside", {2, -1}, {}, {10, 20, 100, 50}, {3, 4, 100, 50}},
        {"scaled", {0, 0}, CATransform3D::scale(2, 5), {10, 20, 100, 50}, {3, 4, 50, 10}},
        {"turned", {0, 1}, CATransform3D::rotation(quarter), {10, 20, 100, 50}, {3, 4, 50, 100}},
        {"moved", {0.5, 0.5}, CATransform3D::translation(7, 0), {10, 20, 100, 50}, {3, 4, 100, 50}},
    };
    // Setting a frame works backwards through the transform to the size of the bounds, and leaves
    // the bounds' origin and the anchor alone. Scaled by (2, 5), a frame of 100 × 50 needs bounds
    // of 50 × 10; a quarter turn swaps the sides to 50 × 100.
    for (const auto& [name, anchor, transform, frame, bounds] : cases) {
        CALayer layer;
        layer.setBounds({3, 4, 1, 1});
        layer.setAnchorPoint(anchor);
        layer.setTransform(transform);
        layer.setFrame(frame);
        // Turning by a quarter leaves tiny rounding errors, so these are compared with a
        // tolerance, while origin and anchor below must match exactly.
        const double differences[]{layer.bounds().width() - bounds.width(), layer.bounds().height() - bounds.height(),
            layer.frame().minX() - frame.minX(), layer.frame().minY() - frame.minY(),
            layer.frame().width() - frame.width(), layer.frame().height() - frame.height()};
        EXPECT_THAT(differences, testing::Each(testing::DoubleNear(0, 1e-9))) << name;
        EXPECT_EQ(layer.bounds().origin, bounds.origin) << name;
        EXPECT_EQ(layer.anchorPoint(), anchor) << name;
    }
}

TEST(CALayer, keepsSublayersInTheOrderInWhichTheyWereAdded)
{
    const CALayerPtr root = layerNamed("root"), a = layerNamed("a"), b = layerNamed("b"), c = layerNamed("c");
    for (const CALayerPtr& layer : {a, b, c, a}) // a second time moves to the end
        root->addSublayer(layer);
    EXPECT_THAT(root->sublayers(), ElementsAre(b, c, a));
    root->insertBelow(a, c);
    EXPECT_THAT(root->sublayers(), ElementsAre(b, a, c));
    root->insertAbove(b, c);
    EXPECT_THAT(root->sublayers(), ElementsAre(a, c, b));
    // A layer has one parent at a time, so joining c takes a out of root. named() still finds it,
    // as it also searches below the direct children.
    c->addSublayer(a);
    EXPECT_THAT(root->sublayers(), ElementsAre(c, b));
    EXPECT_EQ(root->named("a"), a);
    // The death test runs in a process of its own, so the tree used below stays as it is.
    EXPECT_DEATH(a->addSublayer(root), "cannot hold itself");

    // Being a mask and being a sublayer exclude each other: c leaves root on becoming b's mask,
    // and b loses the mask once c is added to root again.
    b->setMask(c);
    EXPECT_THAT(root->sublayers(), ElementsAre(b));
    root->addSublayer(c);
    EXPECT_EQ(b->mask(), nullptr);
    root->removeAllSublayers();
    EXPECT_EQ(c->superlayer(), nullptr);
}

TEST(CALayer, convertsPointsBetweenLayersOfATree)
{
    const CALayerPtr root = layerNamed("root", {0, 0, 100, 100});
    const CALayerPtr flipped = layerNamed("flipped", {0, 0, 100, 80});
    const CALayerPtr large = layerNamed("large", {20, 10, 40, 40});
    const CALayerPtr scrolled = layerNamed("scrolled", {10, 10, 10, 10});
    root->addSublayer(flipped);
    flipped->addSublayer(large);
    root->addSublayer(scrolled);
    flipped->setGeometryFlipped(true);
    // Set after the frame, the scale grows the layer around its centre (40, 30), so in its parent
    // it now covers (0, -10) to (80, 70).
    large->setTransform(CATransform3D::scale(2, 2));
    // Moving the bounds' origin scrolls the content: the layer's top left corner is now its point
    // (100, 0).
    scrolled->setBounds({100, 0, 10, 10});

    struct Case {
        CALayerPtr from;
        CGPoint point;
        CALayerPtr to;
        CGPoint expected;
    };
    const Case cases[]{
        {large, {20, 20}, flipped, {40, 30}}, // its centre
        {large, {0, 0}, flipped, {0, -10}},
        {large, {20, 20}, root, {40, 50}},
        {large, {20, 20}, nullptr, {40, 50}},
        {large, {20, 20}, scrolled, {130, 40}},
    };
    // The centre of `large` is (40, 30) in `flipped`, 80 - 30 = 50 up in root, and (40 - 10 + 100,
    // 50 - 10) = (130, 40) in `scrolled`. No target means the space of the tree, here the same as
    // root's. Each case is also converted back.
    for (const auto& [from, point, to, expected] : cases) {
        EXPECT_EQ(from->convertTo(point, to.get()), expected) << (to ? to->name().toStdString() : "tree");
        EXPECT_EQ(from->convertFrom(expected, to.get()), point) << (to ? to->name().toStdString() : "tree");
    }
    EXPECT_EQ(large->convertTo(large->bounds(), root.get()), CGRect(0, 10, 80, 80));

    // A point in the middle of a perspective stays there; one that leans toward the eye moves outward.
    root->setSublayerTransform(CATransform3D::perspective(100));
    scrolled->setFrame({40, 40, 20, 20});
    scrolled->setZPosition(50);
    // At height 50 under an eye at 100 everything doubles in size, here around the shared centre
    // (50, 50): 20 × 20 becomes 40 × 40.
    EXPECT_EQ(scrolled->convertTo(CGRect(100, 0, 20, 20), root.get()), CGRect(30, 30, 40, 40));
}
