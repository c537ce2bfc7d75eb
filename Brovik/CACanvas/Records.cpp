/*
 * Keeps two maps in step: records by id, and for each layer the ids that use it. Changes of layer
 * have to go through set, which updates both; modify touches the record alone.
 */
#include "CACanvas/Records.h"

namespace CAControls::Canvas {

const Record* Records::find(ID id) const
{
    const auto found = m_storage.find(id);
    return found == m_storage.end() ? nullptr : &found->second;
}

std::optional<ID> Records::idOf(const CALayer& layer) const
{
    const auto found = m_idsByLayer.find(&layer);
    return found == m_idsByLayer.end() ? std::nullopt : std::optional(found->second.front());
}

void Records::set(ID id, std::optional<Record> record)
{
    const Record* const old = find(id);
    // Both layers are held here before the storage changes, since the old record is then
    // overwritten or erased and the new one moved from.
    const CALayerPtr before = old ? old->layer : nullptr, after = record ? record->layer : nullptr;
    if (record)
        m_storage.insert_or_assign(id, std::move(*record));
    else
        m_storage.erase(id);
    // An unchanged layer is not registered again, so the id keeps its place among those that share
    // it.
    if (before && before != after)
        unregisterLayer(*before, id);
    if (after && before != after)
        registerLayer(*after, id);
}

void Records::markRendered(ID id, std::uint64_t key, double scale)
{
    modify(id, [&](Record& record) {
        record.renderedKey = key;
        record.renderedScale = scale;
    });
}

void Records::registerLayer(const CALayer& layer, ID id)
{
    m_idsByLayer[&layer].push_back(id);
}

void Records::unregisterLayer(const CALayer& layer, ID id)
{
    // An unknown layer gets an empty list here, which is removed again below.
    std::vector<ID>& ids = m_idsByLayer[&layer];
    if (const auto found = std::ranges::find(ids, id); found != ids.end())
        ids.erase(found);
    if (ids.empty())
        m_idsByLayer.erase(&layer);
}

}
