#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The slide that looks at itself: the layers that draw the talk at this moment, as a tree of boxes.
namespace Orvane::LayerTreeReveal {

/// A layer that the walk reached.
struct LayerNode {
    QString kind;
    QString name;
    int depth = 0;
    std::optional<int> parent{}; ///< its index in the list
    int folded = 0; ///< how many layers lie inside one that is not opened
    bool operator==(const LayerNode&) const = default;
};

/// `root` and six levels below it, each layer before its sublayers. The presenter's notes and `drawing`, the layer
/// that shows the result, are not opened.
std::vector<LayerNode> walk(const CALayer& root, const CALayer& drawing);
/// The row of each node: leaves get one each, from 0 on, and the others stand midway between their children.
std::vector<double> layout(const std::vector<LayerNode>& nodes);
/// How many layers there are, and how many of the commonest kinds.
QString summary(const std::vector<LayerNode>& nodes);

DemoLayer makeDemo(const DemoContext& context);

}
