#pragma once

#include "OrvaneModel/Period.h"

#include <vector>

namespace Orvane {

/// The drawing frameworks that the talk is about.
enum class Framework { coreGraphics, coreImage, coreAnimation, coreText, swiftUI };
constexpr auto caseNames(Framework)
{
    return std::array{"coreGraphics", "coreImage", "coreAnimation", "coreText", "swiftUI"};
}

QString displayName(Framework framework); // "Core Graphics"
/// The frameworks that a chapter is about.
std::vector<Framework> frameworksForPeriod(Period period);

}
