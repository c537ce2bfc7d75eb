#pragma once

#include "Core/MediaClock.h"
#include "Core/Task.h"
#include "Layers/CATransaction.h"
#include "Layers/LayerTree.h"

#include <gmock/gmock.h>

/// A tree of one plain layer on a clock that is moved by hand.
class LayersOnTrial : public testing::Test {
protected:
    /// A layer under the root that already shows.
    CALayerPtr shownLayer()
    {
        const auto layer = std::make_shared<CALayer>();
        root->addSublayer(layer);
        CATransaction::flush();
        return layer;
    }
    double opacityOf(const CALayerPtr& layer) const { return layer->shownValue("opacity").valueOr(-1.0); }

    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope scope{clock};
    CALayerPtr root = std::make_shared<CALayer>();
    Platform::LayerTree tree{root, {400, 300}, 1};
};
