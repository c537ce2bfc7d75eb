#pragma once

#include "OrvaneModel/ClaimStatus.h"

#include <vector>

/// The experiment of the slide "Where is a property stored?": a border is set by hand on the layer of a view, and then
/// the view is updated, removed and given a new identity.
namespace Orvane::PropertyLivesPlan {

enum class Outcome {
    sameLayer,
    newLayer,
    writtenBack, // the framework put its own value over the one set by hand
};

struct Beat {
    QString heading; // numbered
    QString words;
    std::optional<Outcome> outcome; // none while the experiment is set up
    ClaimStatus status;
    bool operator==(const Beat&) const = default;
};

const std::vector<Beat>& beats();

inline constexpr int borderWidth = 7; // points, set by hand on the layer
inline constexpr double layerOpacity = 0.9; // set by hand on the layer
inline constexpr double viewOpacity = 0.5; // what the view's value asks for

// The ids of the graph's subgraphs, and how many nodes it had: with the view on screen, without it, and with it again.
inline constexpr std::array subgraphsBefore{7, 3, 5, 6, 4};
inline constexpr std::array subgraphsAway{3, 6, 4, 8};
inline constexpr std::array subgraphsReturned{3, 10, 9, 6, 4};
inline constexpr int nodesBefore = 96;
inline constexpr int nodesAway = 75;
inline constexpr int nodesReturned = 96;

}
