#pragma once

#include "Graphics/CGAffineTransform.h"
#include "WrenlowsRoomModel/Region.h"

namespace VireruzuDaduRuvodu {

/// A low region is shown below the middle of the stage, with its caption above it; any other the other way round.
bool isLow(const WrenlowsRoomModel::Region& region);

/// The transform of the world that shows `region` from close by, and nothing beyond the world's edges.
CGAffineTransform cameraTransform(const WrenlowsRoomModel::Region& region);

}
