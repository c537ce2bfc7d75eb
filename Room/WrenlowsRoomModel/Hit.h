#pragma once

#include "WrenlowsRoomModel/Item.h"

#include <span>

namespace WrenlowsRoomModel::Hit {

/// The item under a point of the room's unit square; of several, the last.
inline std::optional<Item::ID> item(double x, double y, std::span<const Item> items)
{
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        if (item->region.contains(x, y))
            return item->id;
    }
    return {};
}

}
