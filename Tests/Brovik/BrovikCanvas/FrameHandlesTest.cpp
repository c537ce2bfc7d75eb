/*
 * Checks the plain logic behind dragging a frame, with no window: which contact is followed, which
 * part of a frame a point hits, and what scaling, turn or move a drag gives. Most tests run a
 * table of cases through one function, so a new rule usually needs just a new row.
 */
#include "BrovikCanvas/FrameHandles.h"
#include "BrovikCanvas/ContactTracker.h"

#include <gmock/gmock.h>

using namespace BrovikKit::CanvasValues;
using enum FrameHandle;

// The calls give the contacts that changed and how many are down, and `began` also gives which of
// them are pencils. A second finger cancels the first, and nothing begins again until the count
// has come down to 0. A pencil takes over from a finger instead, and further fingers do not
// disturb it.
TEST(ContactTracker, followsOneFingerOrAPencil)
{
    using enum ContactAction;
    ContactTracker<int> tracker;
    EXPECT_EQ(tracker.began({1}, 1, {}), begin);
    EXPECT_EQ(tracker.moved({2, 1}), move);
    EXPECT_EQ(tracker.began({2}, 2, {}), cancel);
    EXPECT_EQ(tracker.moved({1}), ignore);
    EXPECT_EQ(tracker.ended({1}, false, 1), ignore);
    EXPECT_EQ(tracker.began({3}, 1, {}), ignore) << "not before all have left";
    EXPECT_EQ(tracker.ended({2, 3}, false, 0), ignore);
    EXPECT_EQ(tracker.began({4}, 1, {}), begin);
    EXPECT_EQ(tracker.began({5, 6}, 3, {6}), replace);
    EXPECT_EQ(tracker.began({7}, 4, {}), ignore);
    EXPECT_EQ(tracker.followed(), 6);
    EXPECT_EQ(tracker.ended({6}, false, 3), end);
    EXPECT_EQ(tracker.began({6}, 4, {6}), begin) << "a pencil counts among resting fingers";
    EXPECT_EQ(tracker.ended({4, 5, 6, 7}, true, 0), ContactAction::system);
    // Two fingers that land together begin nothing.
    EXPECT_EQ(tracker.began({8, 9}, 2, {}), ignore);
}

TEST(FrameHit, findsHandlesKnobEdgesAndBody)
{
    using enum FrameArea;
    // Sizes and points are on screen, measured from the frame's corner. A side of 28 has room for
    // a middle handle and one of 27 has not. Touch reaches farther than the mouse: (50, -39) turns
    // the frame for a finger and misses for a mouse.
    const struct {
        CGSize size;
        CGPoint point;
        FrameHit hit;
        Device device = Device::mouse;
    } cases[]{
        {{28, 28}, {21, 0}, topRight},
        {{28, 28}, {14, -7}, top},
        {{27, 28}, {13.5, -7}, rotate}, // too short for a handle, and near a corner
        {{100, 100}, {-3, 20}, left},
        {{100, 100}, {20, 106}, bottom},
        {{100, 100}, {-10, 20}, none},
        {{100, 100}, {-10, 15}, rotate},
        {{100, 100}, {50, -24}, rotate},
        {{100, 100}, {50, -39}, none},
        {{100, 100}, {50, -39}, rotate, Device::touch},
        {{100, 100}, {110, 50}, right, Device::pencil},
        {{100, 100}, {30, 30}, body},
        {{100, 8}, {30, 4}, body},
    };
    // The viewport puts the frame's corner at 0: 10 * 2 - 20 and 20 * 2 - 40. Halving the size
    // undoes the zoom of 2.
    const CAControls::Canvas::Viewport viewport{2, {-20, -40}};
    for (const auto& [size, point, hit, device] : cases)
        EXPECT_EQ(FrameHit::test(point, {{10, 20}, size * 0.5}, viewport, device), hit) << point.x << ", " << point.y;
}

TEST(FrameDrag, scalesAboutTheOtherSideOrTheCentre)
{
    // The rect is 100 wide, so 50 to the right gives 1.5 about the left side, or 2 about the
    // centre, where both sides move. With a kept aspect the factor farther from zero wins: 1.5 and
    // -2 give -2. Sizes stop at 0.001 and 1000.
    const std::tuple<FrameHandle, FrameConstraint, CGPoint, FrameScaling> cases[]{
        {right, {}, {50, 9}, {1.5, 1, {0, 50}}},
        {right, FrameConstraint::of(Modifier::option), {50, 0}, {2, 1, {50, 50}}},
        {right, {}, {-150, 0}, {-0.5, 1, {0, 50}}},
        {right, {.noFlip = true}, {-150, 0}, {0.001, 1, {0, 50}}},
        {left, {}, {100, 0}, {0.001, 1, {100, 50}}},
        {topLeft, {}, {-1e9, 50}, {1000, 0.5, {100, 100}}},
        {top, {.keepAspect = true}, {9, -100}, {2, 2, {50, 100}}},
        {bottomRight, FrameConstraint::of(Modifier::shift), {50, 10}, {1.5, 1.5, {}}},
        {bottomRight, {.keepAspect = true}, {50, -300}, {-2, -2, {}}},
    };
    for (int row = 0; const auto& [handle, constraint, way, scaling] : cases)
        EXPECT_EQ(FrameDrag::scaling(handle, constraint, {0, 0, 100, 100}, {}, way), scaling) << "row " << row++;
    // An empty rect has no size to divide by and stays as it is.
    EXPECT_TRUE(FrameDrag::scaling(topLeft, {.keepAspect = true}, {}, {}, {5, 5}).isIdentity());

    const FrameScaling flipped{-2, 3, {10, 10}}, upright{2, 3, {10, 10}};
    const CGRect rect(20, 20, 10, 10);
    // Flipped, x runs from -30 to -10, and upright from 30 to 50, so the offset is -60 across and
    // 0 down.
    const auto [dx, dy] = flipped.mirrorOffset(rect);
    EXPECT_EQ(upright.transform().apply(rect).offset(dx, dy), flipped.transform().apply(rect));
}

TEST(FrameDrag, turnsByTheShorterWayAndLocksMoves)
{
    const auto at = [](double degrees) { return FrameDrag::rotationTransform(degrees, {5, 5}).apply(CGPoint{6, 5}); };
    // From 170 to -170 degrees is 20, not -340. Half a turn is 180 from either side, 44 snaps to
    // 45, and a start at the centre has no angle and gives 0.
    const std::tuple<CGPoint, CGPoint, double, double> cases[]{{{6, 5}, {5, 6}, 0, 90}, {{6, 5}, {4, 5}, 0, 180},
        {{4, 5}, {6, 5}, 0, 180}, {at(170), at(-170), 0, 20}, {at(0), at(44), 15, 45}, {{5, 5}, at(44), 0, 0}};
    for (const auto& [from, to, snap, degrees] : cases)
        EXPECT_NEAR(FrameDrag::rotation({5, 5}, from, to, snap), degrees, 1e-9);
    // -3 snaps to zero, which must not come out as negative zero.
    EXPECT_FALSE(std::signbit(FrameDrag::rotation({5, 5}, at(0), at(-3), 15)));
    // On a tie the move stays horizontal.
    EXPECT_EQ(MoveDrag::constrained({3, -3}, true), CGPoint(3, 0));
    EXPECT_EQ(MoveDrag::constrained({2, -3}, true), CGPoint(0, -3));
}
