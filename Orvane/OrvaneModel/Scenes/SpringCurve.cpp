/*
 * Describes a spring's way from 1 to 0 and finds when it has come to rest. value builds the spring
 * anew and asks it for one moment; settleTime samples value over a grid.
 */
#include "OrvaneModel/Scenes/SpringCurve.h"

#include "Core/Fatal.h"
#include "PureSpring/Spring.h"

#include <cmath>
#include <limits>

namespace Orvane {

SpringCurve::SpringCurve(double mass, double stiffness, double damping, double initialVelocity)
    : m_mass(mass)
    , m_stiffness(stiffness)
    , m_damping(damping)
    , m_initialVelocity(initialVelocity)
{
    Platform::require(mass > 0 && stiffness > 0 && damping >= 0, "a spring curve needs a spring");
}

double SpringCurve::value(double time) const
{
    // Written as a negation so that a time that is not a number also gives the start value.
    if (!(time > 0))
        return 1;
    const auto spring = PureSpring::Spring::make(m_mass, m_stiffness, m_damping);
    // The displacement shrinks toward 0, so a speed toward the end enters with a minus sign.
    return spring ? spring->state({1, -m_initialVelocity}, time).displacement
                  : std::numeric_limits<double>::quiet_NaN();
}

double SpringCurve::settleTime(double epsilon, double step, double limit) const
{
    double lastUnsettled = 0;
    // The loop runs to the limit without stopping early, because a swinging spring can leave
    // epsilon again. With steps of 0.01 and the last point outside at 0.42, the answer is 0.43.
    // The step must be above 0, or the time would not advance.
    for (double time = 0; time < limit; time += step) {
        if (std::abs(value(time)) > epsilon)
            lastUnsettled = time;
    }
    return lastUnsettled + step;
}

}
