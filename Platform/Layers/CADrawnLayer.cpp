/*
 * Paints with a function and keeps the picture together with the values it was drawn by.
 * `displayIfNeeded` draws a marked layer and puts a new, unchanging record in `m_drawn`;
 * `makeRecord` hands that record to the node, and `Record::show` decides from it for each moment
 * whether the kept picture still serves. `didChange` only marks the layer, so a change costs no
 * drawing until the next display.
 */
#include "Layers/CADrawnLayer.h"

#include "Layers/Frames/FrameBuilder.h"

using namespace Platform;

/// A picture and what it was drawn by.
struct CADrawnLayer::Record {
    // Shared, since the closure of a late picture holds it too and may outlive the layer.
    std::shared_ptr<const Drawing> drawing;
    LayerValues values;
    bool isFlipped; ///< the layer's y runs down
    CGImage picture{};

    /// The picture, to be drawn when it is first looked at.
    CGImage drawnBy(const LayerValues& shown) const
    {
        const CGRect bounds = shown.get(boundsKey);
        // Everything is captured by value, because the function may run long after this call has
        // returned.
        const auto draw = [drawing = drawing, shown, origin = bounds.origin](CGContext& context) {
            context.translate(-origin.x, -origin.y);
            (*drawing)(context, shown);
        };
        return CGContext::latePicture(bounds.size, shown.get(contentsScaleKey), draw, isFlipped);
    }

    /// Whether a property that the picture depends on has moved away from it.
    bool isOutdated(const LayerValues& shown) const
    {
        // Both sets are gone through below, so that a property listed in only one of them is
        // compared as well.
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
            builder.bitmap(record->drawnBy(shown), bounds, shown.get(contentsScaleKey));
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
    if (needsDisplay()) {
        bool isFlipped = get(geometryFlippedKey);
        // Each flip above turns y round again, so two of them cancel out and three count as one.
        for (CALayerPtr above = superlayer(); above; above = above->superlayer())
            isFlipped = isFlipped != above->get(geometryFlippedKey);
        Record drawn{m_drawing, values(), isFlipped};
        drawn.picture = drawn.drawnBy(values());
        // Asking for the pixels makes the late picture draw itself here, before the record is
        // shared.
        drawn.picture.pixels();
        m_drawn = std::make_shared<const Record>(std::move(drawn));
    }
    // Comes last, since the base clears the mark that was tested above.
    CALayer::displayIfNeeded();
}

void CADrawnLayer::didChange(const LayerPropertyInfo& property)
{
    // The last size is noted even while the layer does not follow it. Moving only the origin of
    // the bounds marks nothing.
    const bool hasNewSize = &property == &boundsKey && std::exchange(m_lastSize, bounds().size) != bounds().size;
    const bool hasNewScale = &property == &contentsScaleKey && m_drawn;
    if ((hasNewSize && m_followsSize) || hasNewScale)
        setNeedsDisplay();
}

std::shared_ptr<const void> CADrawnLayer::makeRecord(const LayerNode&, const LayerNode*, double)
{
    return m_drawn;
}
