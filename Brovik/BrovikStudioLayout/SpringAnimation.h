#pragma once

#include "BrovikStudioTokens/Measures.h"
#include "Layers/CAAnimation.h"

namespace BrovikKit::Studio {

/// What the spring is in terms of physics, for a mass of 1.
double angularFrequency(const Spring& spring);
double stiffness(const Spring& spring);
double dampingCoefficient(const Spring& spring);

/// Moves a number from one value to another, for as long as the spring needs to come to rest.
CASpringAnimation animation(const Spring& spring, const KeyPath& keyPath, double from, double to);

}
