#pragma once

#include "Layers/CALayer.h"

/// The pictures of the two ways to say what is on screen, each a layer in the coordinates of the scene.
namespace Orvane::ParadigmDemo {

/// Objects are shown in the left panel, values in the right one.
struct Layout {
    Layout(const CGRect& scene, double scale);

    double scale;
    double titleSize;
    double labelSize;
    CGRect leftPanel, rightPanel;
    CGRect left, right; ///< the room inside the panels, below their titles
};

/// A view and its layer, which hold each other.
CALayerPtr oneViewGroup(const Layout& layout);
/// Four views and four layers in two trees of one shape.
CALayerPtr treeGroup(const Layout& layout);
/// Values that blink in turn, as they are made again.
CALayerPtr valueGroup(const Layout& layout);
CALayerPtr codeGroup(const Layout& layout);
/// From the views through the nodes of their graph to the layers.
CALayerPtr graphGroup(const Layout& layout);
CALayerPtr countGroup(const Layout& layout);

}
