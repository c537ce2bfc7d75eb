#include "BrovikStudioLayout/SpringAnimation.h"

#include <numbers>

namespace BrovikKit::Studio {

double angularFrequency(const Spring& spring)
{
    return 2 * std::numbers::pi / spring.response;
}

double stiffness(const Spring& spring)
{
    return std::pow(angularFrequency(spring), 2);
}

double dampingCoefficient(const Spring& spring)
{
    return 2 * spring.damping * angularFrequency(spring);
}

CASpringAnimation animation(const Spring& spring, const KeyPath& keyPath, double from, double to)
{
    CASpringAnimation animation{
        .keyPath = keyPath,
        .fromValue = from,
        .toValue = to,
        .stiffness = stiffness(spring),
        .damping = dampingCoefficient(spring),
    };
    animation.timing.duration = animation.settlingDuration();
    return animation;
}

}
