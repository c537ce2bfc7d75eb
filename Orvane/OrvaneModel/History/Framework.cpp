/*
 * Maps a framework to its name in plain words and a period to the frameworks its chapter treats.
 * Both switches name each enumerator and have no default, so a compiler that warns about unhandled
 * cases can point out a new one.
 */
#include "OrvaneModel/History/Framework.h"

namespace Orvane {

QString displayName(Framework framework)
{
    switch (framework) {
    case Framework::coreGraphics:
        return "Core Graphics";
    case Framework::coreImage:
        return "Core Image";
    case Framework::coreAnimation:
        return "Core Animation";
    case Framework::coreText:
        return "Core Text";
    case Framework::swiftUI:
        return "SwiftUI";
    }
    return {};
}

std::vector<Framework> frameworksForPeriod(Period period)
{
    switch (period) {
    case Period::dots:
        // An empty list is a real answer here: this chapter has no framework of its own in the
        // enum.
        return {};
    case Period::curves:
        return {Framework::coreGraphics};
    case Period::glass:
        return {Framework::coreImage};
    case Period::layers:
        return {Framework::coreAnimation, Framework::coreText};
    case Period::motion:
        return {Framework::coreAnimation};
    case Period::graph:
        return {Framework::swiftUI};
    }
    return {};
}

}
