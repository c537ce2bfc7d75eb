/*
 * Checks that a transform can be taken apart into scale, rotation, translation and perspective,
 * put together again, read by key path and mixed. Expected matrices are built with the
 * CATransform3D functions and compared entry by entry through difference. Angles are written in
 * degrees and multiplied by degree where radians are needed.
 */
#include "Layers/Commit/TransformParts.h"
#include "Layers/CALayer.h"

#include <gtest/gtest.h>
#include <numbers>
#include <random>

using namespace Platform;

namespace {

constexpr double degree = std::numbers::pi / 180;

// Takes the greatest gap between entries of the same place, walking the sixteen numbers as an
// array that begins at m11.
double difference(const CATransform3D& a, const CATransform3D& b)
{
    double most = 0;
    for (int i = 0; i < 16; ++i)
        most = std::max(most, std::abs((&a.m11)[i] - (&b.m11)[i]));
    return most;
}

}

TEST(TransformParts, joinToTheTransformThatWasTakenApart)
{
    // The fixed seed gives the same thousand matrices on each run. Their entries are arbitrary, so
    // they include shears and perspective and not just tidy products of turns and scales.
    std::mt19937 random(1);
    std::uniform_real_distribution<double> number(-2, 2);
    for (int i = 0; i < 1000; ++i) {
        CATransform3D transform;
        for (int k = 0; k < 16; ++k)
            (&transform.m11)[k] = number(random);
        EXPECT_LT(difference(TransformParts(transform).joined(), transform), 1e-8);
    }
}

TEST(TransformParts, composeAsScaleThenRotationsThenTranslationThenPerspective)
{
    TransformParts parts;
    parts.scale = {2, 3, 4};
    parts.rotation = {20 * degree, 100 * degree, -50 * degree};
    parts.translation = {5, 6, 7};
    // This is the entry that perspective(900) fills; the divisor is the distance and the sign is
    // negative.
    parts.perspective[2] = -1 / 900.0;
    const CATransform3D expected = CATransform3D::scale(2, 3, 4)
                                       .then(CATransform3D::rotation(20 * degree, 1, 0, 0))
                                       .then(CATransform3D::rotation(100 * degree, 0, 1, 0))
                                       .then(CATransform3D::rotation(-50 * degree, 0, 0, 1))
                                       .then(CATransform3D::translation(5, 6, 7))
                                       .then(CATransform3D::perspective(900));
    EXPECT_LT(difference(parts.joined(), expected), 1e-12);
    EXPECT_LT(difference(TransformParts(expected).joined(), expected), 1e-12);
}

TEST(TransformParts, ofATransformAreThoseItWasMadeOf)
{
    struct Case {
        CATransform3D transform;
        const char* path;
        double value;
    };
    // A mirrored x axis has to read as a negative scale with no turn, not as a half turn. With x
    // scaled to 0, the 30 degrees can still be told from the y axis; with both at 0, the angle is
    // 0.
    const Case cases[]{
        {CATransform3D::scale(0.8, 0.8), "transform.scale", 0.8},
        {CATransform3D::scale(1, -1), "transform.scale.y", -1},
        {CATransform3D::scale(-1, 1), "transform.rotation.z", 0},
        {CATransform3D::scale(0, 0), "transform.rotation.z", 0},
        {CATransform3D::rotation(30 * degree).scaled(2, 2), "transform.rotation.z", 30 * degree},
        {CATransform3D::rotation(30 * degree).scaled(0, 2), "transform.rotation.z", 30 * degree},
        {CATransform3D::rotation(120 * degree, 0, 1, 0), "transform.rotation.y", 120 * degree},
        {CATransform3D::rotation(-150 * degree, 1, 0, 0), "transform.rotation.x", -150 * degree},
        {CATransform3D::translation(3, 4, 5).rotated(1), "transform.translation.z", 5},
    };
    for (const auto& [transform, path, value] : cases) {
        LayerValues values;
        values.set(CALayer::transformKey, transform);
        // The fallback of -99 is far from each expected value, so a path that yields nothing fails
        // too.
        EXPECT_NEAR(values.value(KeyPath(path)).valueOr(-99.0), value, 1e-9) << path;
    }
}

TEST(TransformParts, mixByTheShorterWayRoundAndBeyondTheEnds)
{
    struct Case {
        double from, to, part, expected;
    };
    // From -170 to 170 the short way is 20 degrees back across -180, so the middle is -180 and not
    // 0. A part of 1.5 goes on past the end: 60 degrees become 90.
    const Case cases[]{{0, 90, 0.5, 45}, {-170, 170, 0.5, -180}, {0, 60, 1.5, 90}, {10, 10, 0.5, 10}};
    for (const auto& [from, to, part, expected] : cases) {
        const TransformParts a(CATransform3D::rotation(from * degree).scaled(1, 1));
        const TransformParts b(CATransform3D::rotation(to * degree).scaled(3, 1));
        // The x scale runs from 1 to 3, which gives 2 at the middle and 4 at a part of 1.5.
        const CATransform3D mixed = CATransform3D::rotation(expected * degree).scaled(1 + 2 * part, 1);
        EXPECT_LT(difference(a.mixed(b, part).joined(), mixed), 1e-9) << from << " to " << to;
    }
}
