#pragma once

#include "Graphics/CGContext.h"
#include "Layers/CADrawnLayer.h"

#include <array>
#include <atomic>
#include <memory>

namespace Orvane {

using DrawnLayerPtr = std::shared_ptr<CADrawnLayer>;

/// A layer that shows what `draw` draws into its bounds, sharp at `scale` pixels a point. It is drawn once, and again
/// for another size; by `shown` also for every moment of a property that moves.
DrawnLayerPtr drawnLayer(const CGRect& frame, double scale, CADrawnLayer::Drawing draw);
DrawnLayerPtr drawnLayer(
    const CGRect& frame, double scale, std::function<void(CGContext& context, const CGRect& bounds)> draw);

/// How often the cards of a scene were drawn. Usable from any thread.
using DrawCounter = std::atomic<int>;

/// A numbered card: a tint that follows from its number, four rings and a title.
DrawnLayerPtr cardLayer(
    const CGRect& frame, double scale, int index, const QString& title, std::shared_ptr<DrawCounter> counter);

/// The curve of a timing function, with its handles, in a thin frame. The points are start, two controls and end in a
/// unit square.
DrawnLayerPtr curvePlotLayer(
    const CGRect& frame, double scale, const std::array<CGPoint, 4>& points, const CGColor& ink, const CGColor& accent);

}
