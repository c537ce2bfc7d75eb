#pragma once

#include "Layers/CATextLayer.h"
#include "VireruzuDaduRuvodu/Palette.h"
#include "WrenlowsRoomModel/Item.h"

namespace VireruzuDaduRuvodu {

/// The caption that tells what the focused piece is. It is hidden until it is shown, and hidden again by its opacity.
class Card {
public:
    explicit Card(const Palette& palette);

    /// Springs in from the top or the bottom edge of the stage.
    void show(const WrenlowsRoomModel::Item& item, bool atTop);
    /// Puts `text` in the place of the item's detail.
    void setDetail(const QString& text);

    const CALayerPtr layer;
    const std::shared_ptr<CATextLayer> title;
    const std::shared_ptr<CATextLayer> detail;
    const std::shared_ptr<CATextLayer> source;

private:
    Palette m_palette;
};

}
