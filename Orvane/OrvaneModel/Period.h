#pragma once

#include "OrvaneModel/NamedCases.h"

namespace Orvane {

/// The six chapters of the talk, each an era of the platform's drawing and interface frameworks.
enum class Period { dots, curves, glass, layers, motion, graph };
constexpr auto caseNames(Period)
{
    return std::array{"dots", "curves", "glass", "layers", "motion", "graph"};
}

inline constexpr double graphStart = 2018.4220430107528; // 3 June 2018, in decimal years

/// A stretch of the time axis, in decimal years. Each period ends where the next one begins.
struct PeriodSpan {
    double start;
    double end;
    bool operator==(const PeriodSpan&) const = default;
};

QString title(Period period); // "Dots"
QString years(Period period); // "1984 to 1987", as the talk says it
QString summary(Period period); // one line: what the era brought, and its idea
PeriodSpan span(Period period);

}
