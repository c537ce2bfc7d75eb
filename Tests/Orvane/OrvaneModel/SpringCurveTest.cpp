/*
 * Checks a damped spring's position against its formula, its odd inputs, and the time from which
 * it stays within a tolerance.
 */
#include "OrvaneModel/Scenes/SpringCurve.h"

#include <cmath>
#include <gtest/gtest.h>
#include <limits>

using namespace Orvane;

TEST(SpringCurve, followsTheClosedForm)
{
    const SpringCurve critical(1, 1, 2, 0.5); // x(t) = e^-t · (1 + t - 0.5 t)
    EXPECT_EQ(critical.value(-1), 1);
    EXPECT_EQ(critical.value(std::nan("")), 1);
    EXPECT_NEAR(critical.value(2), std::exp(-2) * 2, 1e-12);
    EXPECT_TRUE(std::isnan(SpringCurve(1, std::numeric_limits<double>::infinity(), 2, 0).value(1)));
    EXPECT_DEATH(SpringCurve(0, 1, 1, 0), "needs a spring");
}

TEST(SpringCurve, settlesAfterTheLastSampleOutside)
{
    const SpringCurve bouncy(1, 180, 6, 0);
    // Damping 6 with mass 1 shrinks the swing about as e^-3t, which falls to 0.001 near 2.3
    // seconds.
    const double time = bouncy.settleTime(0.001, 1 / 240.0, 20);
    EXPECT_GT(time, 2);
    EXPECT_LT(time, 2.4);
    for (double later = time; later < 20; later += 1 / 240.0)
        ASSERT_LE(std::abs(bouncy.value(later)), 0.001);
    // One step is the least result.
    EXPECT_EQ(bouncy.settleTime(0.001, 0.25, 0), 0.25);
    EXPECT_EQ(bouncy.settleTime(1, 0.25, 20), 0.25);
}
