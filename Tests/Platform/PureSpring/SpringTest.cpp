/*
 * Checks the closed formulas of Spring against a numeric solution of the same equation of motion,
 * and then its limits, refused values, making from duration and bounce, and settling time. States
 * hold the displacement from the target and the velocity, so a spring that starts at 0 and heads
 * for 4 has a displacement of -4. The function stepped is the independent reference: it reads just
 * mass, stiffness and damping from the spring.
 */
#include "PureSpring/Spring.h"

#include <cmath>
#include <gtest/gtest.h>
#include <limits>
#include <numbers>

using namespace PureSpring;

namespace {

constexpr double pi = std::numbers::pi;
constexpr double infinity = std::numeric_limits<double>::infinity();
constexpr double none = std::numeric_limits<double>::quiet_NaN();

/// The same motion in small steps of the law m·a = −k·x − c·v (Runge-Kutta).
SpringState stepped(const Spring& spring, SpringState state, double time)
{
    // The result is a rate of change in the shape of a state: its displacement holds the velocity,
    // its velocity the acceleration.
    const auto slope = [&](SpringState s) {
        return SpringState{
            s.velocity, -(spring.stiffness() * s.displacement + spring.damping() * s.velocity) / spring.mass()};
    };
    const auto moved = [](SpringState s, SpringState by, double part) {
        return SpringState{s.displacement + by.displacement * part, s.velocity + by.velocity * part};
    };
    constexpr int steps = 20'000;
    const double h = time / steps;
    for (int i = 0; i < steps; ++i) {
        const SpringState a = slope(state);
        const SpringState b = slope(moved(state, a, h / 2));
        const SpringState c = slope(moved(state, b, h / 2));
        const SpringState d = slope(moved(state, c, h));
        // The four slopes are weighted 1/6, 1/3, 1/3 and 1/6. The longest time, 2.5, makes steps
        // of 0.000125, fine enough for the tolerances below.
        state = moved(moved(moved(moved(state, a, h / 6), b, h / 3), c, h / 3), d, h / 6);
    }
    return state;
}

}

TEST(Spring, movesAsTheLawOfTheSpringSays)
{
    const struct {
        const char* what;
        double mass, stiffness, damping;
    } springs[]{
        {"swings", 1, 100, 10},
        {"swings without end", 2, 30, 0},
        {"critical", 1, 25, 10},
        {"just below critical", 1, 25, 9.999},
        {"just above critical", 1, 25, 10.001},
        {"creeps", 0.5, 40, 60},
    };
    const SpringState start{1, -3};
    for (const auto& [what, mass, stiffness, damping] : springs) {
        const Spring spring = Spring::make(mass, stiffness, damping).value();
        // The exact answer changes its formula on the way; the early times lie on one side, the late ones on the other.
        for (double time : {0.01, 0.1, 0.11, 0.3, 1.0, 2.5}) {
            const SpringState expected = stepped(spring, start, time);
            const SpringState found = spring.state(start, time);
            EXPECT_NEAR(found.displacement, expected.displacement, 1e-9) << what << " at " << time;
            EXPECT_NEAR(found.velocity, expected.velocity, 1e-8) << what << " at " << time;
            // Target 4 and starting velocity 2, from position 0; adding the target turns the
            // displacement back into a position.
            EXPECT_NEAR(spring.position(4, 2, time), 4 + stepped(spring, {-4, 2}, time).displacement, 1e-9) << what;
            EXPECT_NEAR(spring.velocity(4, 2, time), stepped(spring, {-4, 2}, time).velocity, 1e-8) << what;
        }
    }
}

TEST(Spring, hasAnswersAtTheEndsOfTime)
{
    const Spring damped = Spring::make(1, 100, 10).value();
    const Spring undamped = Spring::make(1, 100, 0).value();
    // Up to time 0 nothing has moved yet, so the transition is the default one.
    EXPECT_EQ(damped.transition(0), SpringTransition());
    EXPECT_EQ(damped.transition(-infinity), SpringTransition());
    EXPECT_EQ(damped.transition(infinity), (SpringTransition{0, 0, 0, 0}));
    EXPECT_EQ(damped.transition(1e300), (SpringTransition{0, 0, 0, 0}));
    // Without damping the motion has no limit to tend to, so the answer is not a number rather
    // than a made-up rest.
    EXPECT_TRUE(std::isnan(undamped.transition(infinity).m11));
    EXPECT_TRUE(std::isnan(damped.transition(none).m22));
}

TEST(Spring, refusesWhatCannotSwing)
{
    EXPECT_TRUE(Spring::make(1, 1, 0));
    EXPECT_TRUE(Spring::make(1, 1, -0.0));
    // The last three consist of finite numbers, but what follows from them is not usable:
    // stiffness over mass would be 1e600 or 1e-600, and in the last the damping is far too great
    // for its ratio to be held in a double.
    const double refused[][3]{{0, 1, 1}, {-1, 1, 1}, {1, 0, 1}, {1, 1, -1}, {infinity, 1, 1}, {1, none, 1},
        {1, 1, infinity}, {1e-300, 1e300, 0}, {1e300, 1e-300, 0}, {1e-300, 1e-300, 1e300}};
    for (const auto& [mass, stiffness, damping] : refused)
        EXPECT_FALSE(Spring::make(mass, stiffness, damping)) << mass << ' ' << stiffness << ' ' << damping;
}

TEST(Spring, isMadeFromDurationAndBounce)
{
    const double nanosecond = 2 * pi / 1e-9;
    const struct {
        double duration, bounce, frequency, ratio;
    } cases[]{
        {1, 0, 2 * pi, 1},
        {0.5, 1, 4 * pi, 0},
        {1, 0.25, 2 * pi, 0.75},
        {1, 1.5, 2 * pi, 0},
        {1, -0.5, 2 * pi, 2},
        {1, -1, 2 * pi, 1e6},
        {1, -0.9999999, 2 * pi, 1e6},
        {1, none, 2 * pi, 1},
        {0, 0, nanosecond, 1},
        {-3, 0, nanosecond, 1},
        {none, 0, nanosecond, 1},
        {infinity, 0, nanosecond, 1},
    };
    for (const auto& [duration, bounce, frequency, ratio] : cases) {
        const Spring spring = Spring::fromDuration(duration, bounce);
        EXPECT_DOUBLE_EQ(spring.naturalFrequency(), frequency) << duration << ", " << bounce;
        EXPECT_DOUBLE_EQ(spring.dampingRatio(), ratio) << duration << ", " << bounce;
    }
    // The smallest positive double and one near the largest must still give numbers that make
    // accepts.
    for (double extreme : {5e-324, 1e308}) {
        const Spring spring = Spring::fromDuration(extreme, 0);
        EXPECT_TRUE(Spring::make(spring.mass(), spring.stiffness(), spring.damping())) << extreme;
    }
}

TEST(Spring, knowsWhenItHasSettled)
{
    // This spring has a period of 1 and never comes to rest, yet the answer has to be finite.
    EXPECT_DOUBLE_EQ(Spring::make(1, 4 * pi * pi, 0)->settlingDuration(), 4);
    for (const Spring& spring : {*Spring::make(1, 100, 10), *Spring::make(1, 25, 10), *Spring::make(1, 10, 40)}) {
        for (double velocity : {0.0, 12.0}) {
            const double settled = spring.settlingDuration(velocity, 0.001);
            const auto distance = [&](double time) {
                // Dividing by the natural frequency turns the velocity into a length, so that one
                // threshold serves both.
                return std::max(std::abs(1 - spring.position(1, velocity, time)),
                    std::abs(spring.velocity(1, velocity, time)) / spring.naturalFrequency());
            };
            for (double later = settled; later < 3 * settled; later += 0.01)
                ASSERT_LT(distance(later), 0.001) << spring.damping() << " at " << later;
            double before = 0;
            // In the last 2 percent before the answer the threshold must still be reached, which
            // keeps the settling time from being merely long enough. The greatest distance is
            // taken, as a swinging spring may come nearer for a moment.
            for (double time = 0.98 * settled; time < settled; time += 0.001 * settled)
                before = std::max(before, distance(time));
            EXPECT_GE(before, 0.001) << "it had settled earlier, damping " << spring.damping();
        }
    }
}
