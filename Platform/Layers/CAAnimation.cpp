#include "Layers/CAAnimation.h"

#include "Core/Fatal.h"
#include "PureSpring/Spring.h"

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
    const auto spring = PureSpring::Spring::make(mass, stiffness, damping);
    Platform::require(spring.has_value(), "A spring animation needs mass and stiffness above 0 and damping not below");
    return spring->settlingDuration(initialVelocity);
}

const AnimationTiming& CAAnimation::timing() const
{
    return std::visit([](const auto& kind) -> const AnimationTiming& { return kind.timing; },
        static_cast<const CAAnimationChoice&>(*this));
}

AnimationTiming& CAAnimation::timing()
{
    return const_cast<AnimationTiming&>(std::as_const(*this).timing());
}
