#include "Layers/CADrawnLayer.h"

#include "Layers/FrameBuilder.h"

/// A picture and what it was drawn by.
struct CADrawnLayer::Record {
    std::shared_ptr<const Drawing> drawing;
    LayerValues values;
    CGImage picture;

    static CGImage draw(const Drawing& drawing, const LayerValues& values)
    {
        const CGRect bounds = values.get(boundsKey);
        const double scale = values.get(contentsScaleKey);
        if (bounds.isEmpty() || scale <= 0)
            return {};
        return CGContext::picture(bounds.size, scale, [&](CGContext& context) {
            context.translate(-bounds.minX(), -bounds.minY());
            drawing(context, values);
        });
    }

    /// Whether a property that the picture depends on has moved away from it.
    bool isOutdated(const LayerValues& shown) const
    {
        const auto hasMoved = [&](const LayerValues::Entry& entry) {
            return entry.property->onChange == OnChange::redraw
                && shown.value(*entry.property) != values.value(*entry.property);
        };
        return std::ranges::any_of(shown.entries(), hasMoved) || std::ranges::any_of(values.entries(), hasMoved);
    }

    static void show(const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder)
    {
        const CGRect bounds = shown.get(boundsKey);
        const auto* record = static_cast<const Record*>(node.record.get());
        if (record && record->isOutdated(shown))
            builder.bitmap(draw(*record->drawing, shown), bounds, shown.get(contentsScaleKey));
        else if (record && record->values.get(boundsKey).size == bounds.size)
            builder.bitmap(record->picture, bounds, record->values.get(contentsScaleKey));
        else if (record) // drawn for another size
            builder.picture(record->picture, bounds);
        builder.addSublayers(node, shown, time);
    }
};

CADrawnLayer::CADrawnLayer(Drawing drawing)
    : m_drawing(std::make_shared<const Drawing>(std::move(drawing)))
{
}

const LayerKind& CADrawnLayer::kind() const
{
    static constexpr LayerKind kind{"CADrawnLayer", Record::show};
    return kind;
}

void CADrawnLayer::displayIfNeeded()
{
    if (needsDisplay())
        m_drawn = std::make_shared<const Record>(Record{m_drawing, values(), Record::draw(*m_drawing, values())});
    CALayer::displayIfNeeded();
}

void CADrawnLayer::didChange(const LayerPropertyInfo& property)
{
    const bool hasNewSize = &property == &boundsKey && std::exchange(m_lastSize, bounds().size) != bounds().size;
    const bool hasNewScale = &property == &contentsScaleKey && m_drawn;
    if ((hasNewSize && m_followsSize) || hasNewScale)
        setNeedsDisplay();
}

std::shared_ptr<const void> CADrawnLayer::makeRecord(const LayerNode&, const LayerNode*, double)
{
    return m_drawn;
}
