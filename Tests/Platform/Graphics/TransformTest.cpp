/*
 * Checks flat and three-dimensional transforms against points worked out by hand, against each
 * other and against Qt's QTransform. It fixes the order in which chained changes apply and the
 * sense of rotation and perspective.
 */
#include "Graphics/CATransform3D.h"

#include <gtest/gtest.h>
#include <numbers>

using std::numbers::pi;

namespace {

void expectNear(CGPoint actual, CGPoint expected)
{
    EXPECT_NEAR(actual.x, expected.x, 1e-9);
    EXPECT_NEAR(actual.y, expected.y, 1e-9);
}

}

TEST(Transforms, changesHappenBeforeAndThenHappensAfter)
{
    // The change written last happens first: (1, 0) is scaled to (2, 0), turned to (0, 2) and then
    // moved to (100, 2).
    const auto flat = CGAffineTransform::translation(100, 0).rotated(pi / 2).scaled(2, 1);
    const auto deep = CATransform3D::translation(100, 0).rotated(pi / 2).scaled(2, 1);
    for (const CGPoint p : {CGPoint{1, 0}, CGPoint{3, 5}}) {
        expectNear(flat.apply(p), {100 - p.y, 2 * p.x});
        expectNear(deep.apply(p), flat.apply(p));
        expectNear(flat.inverted().apply(flat.apply(p)), p);
        expectNear(deep.inverted().apply(deep.apply(p)), p);
        const QPointF byQt = QTransform(flat).map(QPointF(p));
        expectNear({byQt.x(), byQt.y()}, flat.apply(p));
    }
    // A scale of zero cannot be undone, and its inverse is the identity.
    EXPECT_EQ(CGAffineTransform::scale(0, 1).inverted(), CGAffineTransform());
    EXPECT_EQ(CATransform3D::scale(0, 1).inverted(), CATransform3D());
    const CGRect turned = CGAffineTransform::rotation(pi / 2).apply(CGRect(0, 0, 10, 20));
    EXPECT_NEAR(turned.minX(), -20, 1e-9);
    EXPECT_NEAR(turned.height(), 10, 1e-9);
}

TEST(Transforms, whatTurnsTowardTheEyeGrowsInPerspective)
{
    // About +y, the right half moves away from an eye on +z.
    const auto turn = CATransform3D::rotation(pi / 3, 0, 1, 0);
    EXPECT_FALSE(turn.isAffine());
    const auto seen = turn.then(CATransform3D::perspective(1000));
    const CGPoint right = seen.apply({100, 50});
    const CGPoint left = seen.apply({-100, 50});
    // Turning by 60 degrees alone brings x from 100 to 50; the right side also moves about 87 away
    // from the eye, so perspective shrinks it further, to about 46.
    EXPECT_LT(right.x, 50);
    EXPECT_LT(right.y, 50);
    EXPECT_GT(left.y, 50);
    const QPointF projected = seen.projected().map(QPointF(100, 50));
    expectNear({projected.x(), projected.y()}, right);
    expectNear(seen.inverted().then(seen).apply({7, 8}), {7, 8});
}
