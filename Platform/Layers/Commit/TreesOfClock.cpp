/*
 * Keeps one group of trees for each clock in use and commits the whole group with one time stamp
 * at the end of a turn of its clock.
 */
#include "Layers/Commit/TreesOfClock.h"

#include "Layers/LayerTree.h"

namespace Platform {

namespace {

std::vector<std::pair<const MediaClock*, std::weak_ptr<TreesOfClock>>> all;

}

std::shared_ptr<TreesOfClock> TreesOfClock::current()
{
    const std::shared_ptr<MediaClock>& clock = MediaClock::current();
    // Must come before the search: a group keeps its clock alive, so only an expired entry can
    // hold the address of a newer clock.
    std::erase_if(all, [](const auto& other) { return other.second.expired(); });
    const auto known = std::ranges::find(all, clock.get(), &decltype(all)::value_type::first);
    if (known != all.end())
        return known->second.lock();
    const auto made = std::make_shared<TreesOfClock>(clock);
    all.emplace_back(clock.get(), made);
    return made;
}

TreesOfClock::TreesOfClock(std::shared_ptr<MediaClock> clock)
    : m_clock(std::move(clock))
    , m_turnEnd(m_clock->addTurnEnd([this] { commit(); }))
{
}

TreesOfClock::~TreesOfClock()
{
    m_clock->removeTurnEnd(m_turnEnd);
}

void TreesOfClock::commit()
{
    const auto self = shared_from_this(); // a tree that hears of a change may be the last to go
    const double time = now();
    // Goes over a copy, as a commit may change the list, and skips trees that have left it
    // meanwhile.
    for (LayerTree* const tree : std::vector(trees)) {
        if (std::ranges::find(trees, tree) != trees.end())
            tree->commit(time);
    }
}

}
