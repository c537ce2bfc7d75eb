#pragma once

#include "Layers/CALayer.h"
#include "OrvaneLayers/Factory/Palette.h"
#include "OrvaneModel/Factory/Line.h"

namespace Orvane::FactoryLayers {

/// What a card says about where its station runs.
QString processorLabel(const FactoryModel::Station& station);

/// The title above, the processor below, and a border in the processor's colour.
CALayerPtr makeStationCard(
    const FactoryModel::Station& station, const Palette& palette, const CGRect& frame, double scale, double textScale);

}
