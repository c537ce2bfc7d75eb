/*
 * Collects the problems of an item list in three passes without stopping at the first, and an
 * empty result means that none was found. The set of ids filled by the first pass tells the second
 * which are missing.
 */
#include "WrenlowsRoomModel/Validation.h"

#include <set>

namespace WrenlowsRoomModel {

std::vector<Problem> Validation::problems(std::span<const Item> items)
{
    using enum Problem::Kind;
    std::vector<Problem> found;
    std::set<Item::ID> seen;
    for (const Item& item : items) {
        // An id that occurs three times is reported twice, once for each repeat.
        if (!seen.insert(item.id).second)
            found.push_back({duplicate, item.id});
        if (item.title.isEmpty() || item.detail.isEmpty() || item.source.isEmpty())
            found.push_back({emptyText, item.id});
        if (!item.region.isInsideRoom())
            found.push_back({outsideRoom, item.id});
    }
    for (const Item::ID id : Platform::allCases<Item::ID>()) {
        if (!seen.contains(id))
            found.push_back({missing, id});
    }
    for (std::size_t i = 0; i < items.size(); ++i) {
        for (const Item& later : items.subspan(i + 1)) {
            if (items[i].region.overlaps(later.region))
                found.push_back({overlap, items[i].id, later.id});
        }
    }
    return found;
}

}
