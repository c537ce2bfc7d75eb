/*
 * Tells where a damped spring is at a given time by formula, not by stepping through the motion.
 * For this, transition picks one of three ways to reckon two basic motions and makes a matrix of
 * them, which state applies to a start. Both position and velocity go through state, with the
 * distance from the target as displacement. To find when a motion settles, settlingDuration
 * samples state from a late time backwards.
 */
#include "PureSpring/Spring.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace PureSpring {

namespace {

constexpr double pi = std::numbers::pi;
constexpr double creeping = 1'000'000; // the damping ratio of a spring that hardly moves

// A bounce of 0.25 gives 0.75, −0.5 gives 2, and 1 or more gives 0. Towards −1 the quotient would
// grow without limit, so it stops at `creeping`, as does anything below.
double dampingRatioOf(double bounce)
{
    if (std::isnan(bounce))
        return 1;
    if (bounce >= 0)
        return std::max(0.0, 1 - bounce);
    return 1 + bounce > 1 / creeping ? 1 / (1 + bounce) : creeping;
}

/// The two basic motions of a damped spring, decay included: a cosine and a sine (per frequency), which turn into
/// their hyperbolic sisters when damping wins.
struct Basis {
    double cosine;
    double sine;
};

/// Both as power series in x = t²·D. Also right where D is 0 and the closed forms have no value.
Basis nearCritical(double time, double decay, double x)
{
    double term = 1;
    double cosine = 1;
    double sine = 1;
    // The terms are xⁿ/(2n)! and xⁿ/(2n+1)!: x/2 and x/6, then x²/24 and x²/120. For |x| below 1,
    // twelve are more than a double can resolve.
    for (int n = 1; n <= 12; ++n) {
        term *= x / ((2 * n - 1) * 2 * n);
        cosine += term;
        sine += term / (2 * n + 1);
    }
    const double fading = std::exp(-decay * time);
    return {fading * cosine, time * fading * sine};
}

// The product of decay − root and decay + root is frequency², which gives the slow rate by
// division: decay 5 and frequency 3 make root 4, and rates of 9/9 = 1 and 9. Each exponential
// holds its decay already, so nothing grows large on the way.
Basis overdamped(double time, double decay, double frequency, double discriminant)
{
    const double root = std::sqrt(discriminant);
    // decay − root, without the loss of digits of that difference
    const double slowRate = frequency * frequency / (decay + root);
    const double slow = std::exp(-slowRate * time);
    const double fast = std::exp(-(decay + root) * time);
    return {(slow + fast) / 2, (slow - fast) / (2 * root)};
}

Basis swinging(double time, double decay, double discriminant)
{
    const double fading = std::exp(-decay * time);
    // By now frequency · time might be infinite, and its cosine not a number.
    if (fading == 0)
        return {0, 0};
    const double frequency = std::sqrt(-discriminant);
    return {fading * std::cos(frequency * time), fading * std::sin(frequency * time) / frequency};
}

}

std::optional<Spring> Spring::make(double mass, double stiffness, double damping)
{
    // The quotients are checked too: two valid numbers may still overflow, or give a stiffness /
    // mass of 0, and with it a frequency of 0 to divide by.
    const bool valid = std::isfinite(mass) && std::isfinite(stiffness) && std::isfinite(damping) && mass > 0
        && stiffness > 0 && damping >= 0 && std::isfinite(damping / (2 * mass)) && std::isfinite(stiffness / mass)
        && stiffness / mass > 0;
    return valid ? std::optional(Spring(mass, stiffness, damping)) : std::nullopt;
}

Spring Spring::fromDuration(double duration, double bounce)
{
    using Limits = std::numeric_limits<double>;
    const double frequency = 2 * pi / (std::isfinite(duration) && duration > 0 ? duration : 1e-9);
    // Beyond these the stiffness is no longer a number above 0.
    const double kept = std::clamp(frequency, std::sqrt(Limits::min()), std::sqrt(Limits::max()));
    // Half a second without bounce gives a frequency of 4π ≈ 12.57, a stiffness of about 157.9 and
    // a damping of about 25.1.
    return {1, kept * kept, 2 * dampingRatioOf(bounce) * kept};
}

double Spring::naturalFrequency() const
{
    return std::sqrt(m_stiffness / m_mass);
}

double Spring::dampingRatio() const
{
    return m_damping / (2 * std::sqrt(m_mass * m_stiffness));
}

SpringTransition Spring::transition(double time) const
{
    constexpr double none = std::numeric_limits<double>::quiet_NaN();
    if (std::isnan(time))
        return {none, none, none, none};
    if (time <= 0)
        return {};
    const double decay = decayRate();
    // Damping brings everything to rest in the end; without it the swinging has no limit to name.
    if (std::isinf(time))
        return decay > 0 ? SpringTransition{0, 0, 0, 0} : SpringTransition{none, none, none, none};

    const double frequency = naturalFrequency();
    // As a product, since the difference of two squares loses digits when they are close.
    const double discriminant = (decay - frequency) * (decay + frequency);
    const double x = discriminant == 0 ? 0 : time * discriminant * time;
    // Near 0 the closed forms would divide by a vanishing root. With decay 6 and frequency 10 the
    // discriminant is −64, so the series serves until 0.125 s and swinging after that.
    const Basis basis = std::abs(x) < 1 ? nearCritical(time, decay, x)
        : discriminant > 0              ? overdamped(time, decay, frequency, discriminant)
                                        : swinging(time, decay, discriminant);
    // The second row is the derivative of the first. At time 0 the basis is 1 and 0, which gives
    // the identity.
    return {
        .m11 = basis.cosine + decay * basis.sine,
        .m12 = basis.sine,
        .m21 = -frequency * frequency * basis.sine,
        .m22 = basis.cosine - decay * basis.sine,
    };
}

SpringState Spring::state(const SpringState& start, double time) const
{
    const SpringTransition t = transition(time);
    return {
        t.m11 * start.displacement + t.m12 * start.velocity,
        t.m21 * start.displacement + t.m22 * start.velocity,
    };
}

double Spring::position(double target, double initialVelocity, double time) const
{
    // Rest is at `target`, so a start at 0 is a displacement of −target.
    return target + state({-target, initialVelocity}, time).displacement;
}

double Spring::velocity(double target, double initialVelocity, double time) const
{
    return state({-target, initialVelocity}, time).velocity;
}

double Spring::settlingDuration(double initialVelocity, double tolerance) const
{
    const double frequency = naturalFrequency();
    const double ratio = dampingRatio();
    if (!(ratio > 0))
        return 8 * pi / frequency;
    // The rate of the part that fades last. Ratio 1.25 and frequency 10 give 10 / (1.25 + 0.75) =
    // 5.
    const double slowestDecay = ratio < 1 ? ratio * frequency : frequency / (ratio + std::sqrt(ratio * ratio - 1));
    constexpr int steps = 4000;
    // `tolerance` must be above 0 for its logarithm. At 0.0001 and no velocity this is about 21.2
    // times the slowest part's decay time.
    const double horizon = (std::abs(initialVelocity) + 12 - std::log(tolerance)) / slowestDecay;
    const double step = horizon / steps;
    // The motion as a distance still to go: it starts at 1, and the velocity takes from it.
    const auto isUnsettled = [&](double time) {
        const SpringState rest = state({1, -initialVelocity}, time);
        return std::abs(rest.displacement) >= tolerance || std::abs(rest.velocity) / frequency >= tolerance;
    };
    // Backwards, because a swinging spring passes through the tolerance before it stays there. The
    // answer is the sample after the last unsettled one, so it is as coarse as one step.
    int last = steps;
    while (last > 0 && !isUnsettled(last * step))
        --last;
    return step + last * step;
}

}
