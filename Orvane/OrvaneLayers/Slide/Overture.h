#pragma once

#include "Layers/CALayer.h"

#include <functional>
#include <vector>

namespace Orvane {

/// Where the dots of the overture end: the nodes of a graph, always the same for one size of the slide.
struct DotsToGraphLayout {
    struct Edge {
        int first;
        int second;
        auto operator<=>(const Edge&) const = default;
    };

    CGSize size;
    std::vector<CGPoint> nodes;
    std::vector<Edge> edges; ///< in order; first < second

    explicit DotsToGraphLayout(CGSize size);
    static std::vector<CGPoint> makeNodes(CGSize size);
    /// Each node and its two nearest ones.
    static std::vector<Edge> makeEdges(const std::vector<CGPoint>& nodes);
    bool operator==(const DotsToGraphLayout&) const = default;
};

/// The talk in nine seconds: 72 dots travel through an arrangement for each chapter until they are a graph.
namespace DotsToGraph {

struct Overture {
    CALayerPtr layer;
    std::function<void()> start;
};
Overture makeOverture(CGSize size, double scale);

}

}
