#pragma once

#include "WrenlowsRoomModel/Item.h"

#include <vector>

namespace WrenlowsRoomModel::Catalogue {

/// All that is in the room, in the order in which the keys step through it.
const std::vector<Item>& items();

}
