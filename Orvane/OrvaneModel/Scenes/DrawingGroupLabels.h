#pragma once

#include <array>

namespace Orvane {

/// The labels that the slide on drawingGroup flattens into one picture.
inline constexpr std::array drawingGroupLabels{"Core Graphics", "Core Text", "Core Image", "Core Animation", "SwiftUI",
    "Dots", "Curves", "Glass", "Layers", "Motion"};

}
