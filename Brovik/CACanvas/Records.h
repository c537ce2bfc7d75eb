#pragma once

#include "CACanvas/Scene.h"
#include "Layers/CALayer.h"

#include <unordered_map>

namespace CAControls::Canvas {

/// What a surface remembers of an item.
struct Record {
    CALayerPtr layer{};
    Content content = Group{};
    double renderedScale = 0; ///< of the bitmap that shows
    std::optional<std::uint64_t> renderedKey{};

    // As the item says. A live edit changes the layer, and puts these back when it ends.
    CGPoint position{};
    CGAffineTransform transform{};
    bool isHidden = false;

    const Vector* vector() const { return std::get_if<Vector>(&content); }
};

/// Records by their ids, and the ids by their layers. Iterating gives pairs of id and record, in no order.
class Records {
public:
    const Record* find(ID id) const;
    /// Of several that share the layer, the one that had it first.
    std::optional<ID> idOf(const CALayer& layer) const;
    auto begin() const { return m_storage.begin(); }
    auto end() const { return m_storage.end(); }

    /// None removes the record.
    void set(ID id, std::optional<Record> record);
    /// Changes a record in place, if there is one. To give it another layer, use `set`.
    template <class Change> void modify(ID id, Change change)
    {
        if (const auto found = m_storage.find(id); found != m_storage.end())
            change(found->second);
    }
    void markRendered(ID id, std::uint64_t key, double scale);

    void registerLayer(const CALayer& layer, ID id);
    void unregisterLayer(const CALayer& layer, ID id);

private:
    std::unordered_map<ID, Record> m_storage;
    std::unordered_map<const CALayer*, std::vector<ID>> m_idsByLayer; ///< in the order in which they came; never empty
};

}
