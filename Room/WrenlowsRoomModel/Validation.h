#pragma once

#include "WrenlowsRoomModel/Item.h"

#include <span>
#include <vector>

namespace WrenlowsRoomModel {

/// What is wrong with a list of items.
struct Problem {
    enum class Kind { duplicate, missing, emptyText, outsideRoom, overlap };

    Kind kind;
    Item::ID item;
    std::optional<Item::ID> other{}; ///< the later one of an overlap

    bool operator==(const Problem&) const = default;
};

namespace Validation {

/// The faults of single items, then the items that are missing, then the overlaps.
std::vector<Problem> problems(std::span<const Item> items);

}

}
