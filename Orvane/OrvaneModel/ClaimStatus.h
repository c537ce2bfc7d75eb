#pragma once

#include "OrvaneModel/NamedCases.h"

namespace Orvane {

/// How a claim of the talk is known.
enum class ClaimStatus { documented, patent, measured, reading };
constexpr auto caseNames(ClaimStatus)
{
    return std::array{"documented", "patent", "measured", "reading"};
}

inline QString label(ClaimStatus status)
{
    return rawValue(status).toUpper();
}

}
