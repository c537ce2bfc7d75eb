#pragma once

#include "Layers/CALayer.h"
#include "VireruzuDaduRuvodu/Palette.h"
#include "WrenlowsRoomModel/Room.h"

namespace VireruzuDaduRuvodu {

inline constexpr CGRect worldBounds{0, 0, WrenlowsRoomModel::Room::width, WrenlowsRoomModel::Room::height};

/// The room without its pieces: ceiling, walls, floor, rug and candles.
CALayerPtr makeShell(const Palette& palette);

}
