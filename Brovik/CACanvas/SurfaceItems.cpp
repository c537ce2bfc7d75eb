/*
 * Brings the layer tree and the records in line with a new list of items, and fills bitmap layers
 * with pictures from the image provider. `apply` walks the items, reuses or replaces their layers
 * and only collects the moves in the tree. The moves are then made in one go, records of items
 * that are gone are dropped, and overlay and live edits are put on top. Pictures come last,
 * because the provider may call back into the surface. Copies for previews are built by the same
 * helpers but leave no records.
 */
#include "CACanvas/Surface.h"

namespace CAControls::Canvas {

namespace {

CALayerPtr makeLayer(const Content& content)
{
    if (std::holds_alternative<Vector>(content))
        return std::make_shared<Quiet::ShapeLayer>();
    return std::make_shared<Quiet::Layer>();
}

bool fits(const CALayer& layer, const Content& content)
{
    return std::holds_alternative<Vector>(content) == (dynamic_cast<const CAShapeLayer*>(&layer) != nullptr);
}

void style(CAShapeLayer& layer, const Vector& vector)
{
    layer.setPath(vector.path);
    layer.setFill(vector.fill);
    layer.setFillRule(vector.fillRule);
    layer.setStroke(vector.stroke);
    layer.setLine(
        {vector.lineWidth, vector.lineCap, vector.lineJoin, vector.miterLimit, vector.lineDash, vector.lineDashPhase});
}

}

/// Changes of the tree, made all at once: each parent is gone through one time, however many layers leave it, and an
/// item may become the child of its own child.
class Surface::Moves {
public:
    void remove(const CALayer& layer)
    {
        // A layer without a parent, such as a new one, has nothing to leave.
        if (CALayerPtr parent = layer.superlayer()) {
            m_leaving.insert(&layer);
            m_parents.insert(std::move(parent));
        }
    }
    void put(const CALayerPtr& layer, CALayer& container)
    {
        // A layer that keeps its container is not moved among its siblings either; its depth comes
        // from the item's `zOrder`, set in `dress`.
        if (layer->superlayer().get() == &container)
            return;
        remove(*layer);
        m_arriving.emplace_back(layer, &container);
    }
    void make() const
    {
        // Every removal comes before the first arrival, so no layer is ever put below its own
        // descendant. If A held B and B shall now hold A, B leaves A and A leaves the container;
        // then B is added to the container and A to B.
        for (const CALayerPtr& parent : m_parents)
            parent->removeSublayers([this](const CALayer& layer) { return m_leaving.contains(&layer); });
        for (const auto& [layer, container] : m_arriving)
            container->addSublayer(layer);
    }

private:
    std::unordered_set<const CALayer*> m_leaving;
    // Held strongly, because a parent may itself be leaving and must outlive the loop that takes
    // its children out.
    std::unordered_set<CALayerPtr> m_parents;
    std::vector<std::pair<CALayerPtr, CALayer*>> m_arriving;
};

void Surface::apply(const std::vector<Item>& items, const Overlay& overlay, const Viewport& newViewport)
{
    quietly([&] {
        setViewport(newViewport);
        IDs met(items.size());
        Moves moves;
        std::vector<ID> unrendered;
        synchronise(items, *itemContainer, met, moves, unrendered);
        // The ids are gathered first, so that `records` is not changed while it is gone through.
        std::vector<ID> gone;
        for (const auto& [id, record] : records) {
            if (!met.contains(id)) {
                gone.push_back(id);
                moves.remove(*record.layer);
            }
        }
        moves.make();
        // Only after the moves, which still need the layers' parents.
        for (const ID id : gone)
            records.set(id, std::nullopt);
        setOverlay(overlay);
        // `dress` has just written the document's position, transform and visibility over any live
        // ones, so these are set again.
        applyLive();
        for (const ID id : unrendered) // last, for the provider may apply another scene
            render(id);
    });
}

void Surface::synchronise(
    const std::vector<Item>& items, CALayer& container, IDs& met, Moves& moves, std::vector<ID>& unrendered)
{
    for (const Item& item : items) {
        // The first item with an id wins; a later one is passed over together with its children.
        if (!met.insert(item.id).second)
            continue;
        const CALayerPtr layer = layerFor(item, moves);
        dress(*layer, item);
        const auto* const bitmap = std::get_if<Bitmap>(&item.content);
        // The record keeps the document's own values, from which live edits start and to which
        // they return.
        records.modify(item.id, [&](Record& record) {
            record.content = item.content;
            record.position = item.position;
            record.transform = item.transform;
            record.isHidden = item.isHidden;
        });
        // Bitmaps share their layer class with the other contents that are not vectors, so a
        // reused layer may still hold an old picture. A bitmap with a new key keeps its old
        // picture until `render` has the next one.
        if (!bitmap)
            layer->setContents({});
        else if (!layer->contents() || records.find(item.id)->renderedKey != bitmap->key)
            unrendered.push_back(item.id);
        moves.put(layer, container);
        synchronise(item.children, *layer, met, moves, unrendered);
    }
}

CALayerPtr Surface::layerFor(const Item& item, Moves& moves)
{
    const CALayerPtr old = layerForID(item.id);
    if (old && fits(*old, item.content))
        return old;
    // The layer is of the wrong kind for the new content. Its children need no care here: `put`
    // finds them under the old layer and moves them to the new one. The fresh record also forgets
    // which picture was rendered.
    if (old)
        moves.remove(*old);
    const CALayerPtr layer = makeLayer(item.content);
    records.set(item.id, Record{.layer = layer});
    return layer;
}

/// All but a bitmap's picture, and the children.
void Surface::dress(CALayer& layer, const Item& item) const
{
    layer.setBounds(item.bounds);
    layer.setAnchorPoint(item.anchorPoint);
    layer.setPosition(item.position);
    layer.setTransform(item.transform);
    layer.setZPosition(double(item.zOrder));
    layer.setOpacity(item.opacity);
    layer.setHidden(item.isHidden);
    layer.setContentsScale(std::holds_alternative<Bitmap>(item.content) ? bitmapScale() : displayScale);
    if (const auto* const vector = std::get_if<Vector>(&item.content))
        style(static_cast<CAShapeLayer&>(layer), *vector);
}

CALayerPtr Surface::detachedCopy(const Item& item) const
{
    const CALayerPtr layer = makeLayer(item.content);
    dress(*layer, item);
    // With no record to come back to, the picture is fetched at once; without a provider the copy
    // stays blank.
    if (const auto* const bitmap = std::get_if<Bitmap>(&item.content); bitmap && imageProvider)
        layer->setContents(imageProvider(bitmap->key, bitmapScale()));
    for (const Item& child : item.children)
        layer->addSublayer(detachedCopy(child));
    return layer;
}

CALayerPtr Surface::layerForID(ID id) const
{
    const Record* const record = records.find(id);
    return record ? record->layer : nullptr;
}

/// The provider may call back, and change or remove any item.
void Surface::render(ID id)
{
    // Looks the record up anew on each call, since a pointer to it might not outlast the provider.
    const auto keyNow = [&] {
        const Record* const record = records.find(id);
        const auto* const bitmap = record ? std::get_if<Bitmap>(&record->content) : nullptr;
        return bitmap ? std::optional(bitmap->key) : std::nullopt;
    };
    const std::optional<std::uint64_t> key = keyNow();
    // Read before the provider runs, so that the record notes the scale the picture was made for.
    const double scale = bitmapScale();
    const CGImage picture = key && imageProvider ? imageProvider(*key, scale) : CGImage();
    // If key 7 was asked for and the provider meanwhile applied a scene with key 8, the late
    // picture is dropped; that scene has rendered its own. The same check covers an item that was
    // removed.
    if (picture && keyNow() == key) {
        layerForID(id)->setContents(picture);
        records.markRendered(id, *key, scale);
    }
}

void Surface::rerenderBitmaps()
{
    quietly([this] {
        // Collected before any rendering, because `render` may lead to changes in `records`.
        std::vector<ID> bitmaps;
        for (const auto& [id, record] : records) {
            if (std::holds_alternative<Bitmap>(record.content)) {
                record.layer->setContentsScale(bitmapScale());
                bitmaps.push_back(id);
            }
        }
        for (const ID id : bitmaps)
            render(id);
    });
}

bool Surface::hasBitmaps() const
{
    return std::ranges::any_of(
        records, [](const auto& entry) { return std::holds_alternative<Bitmap>(entry.second.content); });
}

}
