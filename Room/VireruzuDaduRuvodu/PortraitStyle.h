#pragma once

#include "Core/NamedCases.h"

namespace VireruzuDaduRuvodu {

/// Which portrait the oracle's orb shows.
enum class PortraitStyle { fineline, painted, sketchbook };

constexpr auto caseNames(PortraitStyle)
{
    return std::array{"fineline", "painted", "sketchbook"};
}

}
