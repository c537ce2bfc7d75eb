#include "Layers/CAAnimation.h"

#include "Core/Fatal.h"
#include "PureSpring/Spring.h"

using namespace Platform;

namespace {

/// One coordinate of the curve from 0 to 1, and its slope.
struct Cubic {
    double control1;
    double control2;

    double at(double t) const
    {
        const double rest = 1 - t;
        return 3 * rest * rest * t * control1 + 3 * rest * t * t * control2 + t * t * t;
    }
    double slopeAt(double t) const
    {
        const double rest = 1 - t;
        return 3 * (rest * rest * control1 + 2 * rest * t * (control2 - control1) + t * t * (1 - control2));
    }
};

/// Where a rising curve reaches `height`: Newton's steps, halving the interval where they would leave it.
double solve(const Cubic& curve, double height)
{
    double low = 0;
    double high = 1;
    double t = height;
    for (int step = 0; step < 60; ++step) {
        const double excess = curve.at(t) - height;
        if (std::abs(excess) < 1e-13)
            break;
        (excess > 0 ? high : low) = t;
        t -= excess / curve.slopeAt(t);
        if (!(low < t && t < high))
            t = (low + high) / 2;
    }
    return t;
}

}

double CAMediaTimingFunction::at(double time) const
{
    if (time <= 0 || time >= 1)
        return time <= 0 ? 0 : 1;
    return Cubic{control1.y, control2.y}.at(solve({control1.x, control2.x}, time));
}

double CASpringAnimation::settlingDuration() const
{
    // A scene asks for the same spring hundreds of times in a row, and the answer takes a search.
    thread_local std::array<double, 4> lastConstants{};
    thread_local std::optional<double> lastAnswer;
    const std::array constants{mass, stiffness, damping, initialVelocity};
    if (std::exchange(lastConstants, constants) == constants && lastAnswer)
        return *lastAnswer;
    const auto spring = PureSpring::Spring::make(mass, stiffness, damping);
    require(spring.has_value(), "A spring animation needs mass and stiffness above 0 and damping not below");
    return lastAnswer.emplace(spring->settlingDuration(initialVelocity));
}

const CAMediaTiming& CAAnimation::timing() const
{
    return std::visit([](const auto& kind) -> const CAMediaTiming& { return kind.timing; },
        static_cast<const CAAnimationChoice&>(*this));
}

CAMediaTiming& CAAnimation::timing()
{
    return const_cast<CAMediaTiming&>(std::as_const(*this).timing());
}
