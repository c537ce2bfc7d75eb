/*
 * Checks the constants and duration of spring animations, and the line heights of the type scale.
 */
#include "BrovikStudioLayout/SpringAnimation.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Studio;

TEST(SpringAnimation, hasTheSpringsPhysicsAndLastsUntilItRests)
{
    // With a mass of 1, critical damping is twice the root of the stiffness. Gentle has exactly
    // that, quick 0.9 of it (45.24 of 50.27) and lively 0.6, so it overshoots most.
    const struct {
        Spring spring;
        double stiffness, damping;
    } cases[]{{Spring::quick, 631.65, 45.24}, {Spring::gentle, 194.96, 27.93}, {Spring::lively, 385.53, 23.56}};
    for (const auto& [spring, stiffness, damping] : cases) {
        const CASpringAnimation made = animation(spring, "transform.scale", 1, 0.97);
        EXPECT_NEAR(made.stiffness, stiffness, 0.01);
        EXPECT_NEAR(made.damping, damping, 0.01);
        EXPECT_EQ(made.timing.duration, made.settlingDuration());
        EXPECT_GT(made.timing.duration, spring.response);
    }
}

TEST(TypeScale, givesEvenLines)
{
    const std::pair<double, double> cases[]{{12, 16}, {13, 18}, {15, 20}, {20, 26}, {24, 30}};
    for (const auto& [size, height] : cases)
        EXPECT_EQ(TypeScale::lineHeight(size), height);
}
