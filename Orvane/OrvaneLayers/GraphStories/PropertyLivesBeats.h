#pragma once

#include "Layers/CALayer.h"

/// The diagrams of the test with the border: from a view's value through its node to its layer.
namespace Orvane::PropertyLivesDemo {

inline constexpr int leaveAndReturnBeat = 2;
inline constexpr int appKitBeat = 5;

struct Layout {
    Layout(const CGRect& scene, double scale);

    /// One of the three columns of the diagram, from `y` upwards.
    CGRect cell(int index, double y, double height) const;

    double scale;
    double titleSize;
    double textSize;
    CGRect swiftUIPanel;
    CGRect sidePanel;
    CGRect diagram; ///< the SwiftUI panel without its side margins
    double rowHeight;
    double firstRowY; ///< "before"
    double secondRowY; ///< "after"
};

/// Fills `content` with the diagram of a beat. `pictures`, unless null, stand in for that of leaving and returning.
void showContent(const CALayerPtr& content, const Layout& layout, int beat, const CALayerPtr& pictures);

}
