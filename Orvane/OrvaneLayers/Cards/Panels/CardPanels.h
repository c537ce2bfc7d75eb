#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The small pictures that move beside a column of cards. Each is one layer with the given frame, whose loops run from
/// the moment it is built, whether it shows or not. Nothing starts, steps or stops a panel.
namespace Orvane::CardPanels {

using Builder = CALayerPtr(const DemoContext& context, const CGRect& frame);

// TabletPanels.cpp
Builder tabletShadow; ///< a tablet lifts, and its shadow spreads
Builder frameBudget; ///< a hundred tiles, and the times of eight frames against their limit
Builder tabletKit; ///< six new pieces of UIKit pop in
Builder popoverPath; ///< a popover springs open while its outline is traced
Builder watchGlance; ///< a card slides over the face of a watch

// SpringPanels.cpp
Builder dragFollow; ///< a finger lets go of a card, which flies on
Builder springStretch; ///< a ball on an elastic string, and its curve
Builder touchRoute; ///< a touch sends a card off its route

// GraphStoryPanels.cpp
Builder filingScene; ///< a patent drops into a drawer and is stamped
Builder pictureGraph; ///< a graph pulses over the slide's picture

// LineagePanels.cpp
Builder lineageTrees; ///< a tree of layers beside a tree of views
Builder lineageTransaction; ///< three changes are collected, committed and played
Builder lineageSpring; ///< a ball springs from A to B
Builder lineageTimeline; ///< a dot runs through four years

// HarmonyPanels.cpp
Builder harmonyGoal; ///< a ball springs to its goal
Builder harmonyGraph; ///< a change spreads to all that depends on it
Builder harmonyPictures; ///< many layers become one picture
Builder harmonyWaves; ///< four waves fall into step

/// Between two nodes of a graph without cycles, by their numbers.
struct Edge {
    int from;
    int to;
};

/// The longest way, in edges, on which a change of node 0 reaches `node`; none where it never does.
std::optional<int> graphDepth(int node, std::span<const Edge> edges);

}
