#pragma once

#include "OrvaneModel/ClaimStatus.h"

#include <vector>

namespace Orvane {

/// One claim about the two ways of making user interfaces.
struct ParadigmBeat {
    QString heading; // numbered
    QString words;
    ClaimStatus status;
    bool operator==(const ParadigmBeat&) const = default;
};

/// The claims of the slide "Two ways to say what is on screen.", and the counts that they quote.
namespace ParadigmPlan {

// One measured SwiftUI tree, with a view of its own kind in it.
inline constexpr int treeViewCount = 12;
inline constexpr int graphNodeCount = 105;
inline constexpr int graphEdgeCount = 150;
inline constexpr int subgraphCount = 2;
inline constexpr int displayListNodeCount = 16;
inline constexpr int displayListItemCount = 4;
inline constexpr int treeLayerCount = 4;

// Another one, beside the same picture made with AppKit.
inline constexpr int swiftUIViewCount = 15;
inline constexpr int swiftUILayerCount = 6;
inline constexpr int appKitViewCount = 6;
inline constexpr int appKitLayerCount = 6;

const std::vector<ParadigmBeat>& beats();

}

}
