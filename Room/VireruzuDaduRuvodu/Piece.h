#pragma once

#include "Layers/CALayer.h"
#include "WrenlowsRoomModel/Item.h"

#include <functional>

namespace VireruzuDaduRuvodu {

using WrenlowsRoomModel::Item;

/// The drawing of one item. It has no state but its layers: a copy is the same piece.
struct Piece {
    Item::ID id;
    CALayerPtr layer;
    /// Plays what the piece does when it takes the focus, from the beginning. See `Kit::reveal`.
    std::function<void()> reveal;

    /// Ends what `reveal` began. The ambient motion goes on.
    void stopReveal() const;
};

}
