#pragma once

#include "Graphics/CGContext.h"
#include "Layers/CALayer.h"

/// Shows what a function draws, in the layer's own coordinates. The picture is kept: it is drawn anew when the layer is
/// marked (`setNeedsDisplay`), or for each moment while a property moves that is made for `OnChange::redraw`.
class CADrawnLayer : public CALayer {
public:
    /// `shown` are the values to draw by; take bounds and own properties from there.
    /// While a property moves this runs on the threads that paint, several at once.
    using Drawing = std::function<void(CGContext& context, const LayerValues& shown)>;

    explicit CADrawnLayer(Drawing drawing);

    const Platform::LayerKind& kind() const override;

    /// Whether a new size marks the layer.
    void setNeedsDisplayOnBoundsChange(bool needs) { m_followsSize = needs; }
    void displayIfNeeded() override;

protected:
    void didChange(const LayerPropertyInfo& property) override;
    std::shared_ptr<const void> makeRecord(
        const Platform::LayerNode& node, const Platform::LayerNode* before, double time) override;

private:
    struct Record;
    std::shared_ptr<const Record> m_drawn;
    std::shared_ptr<const Drawing> m_drawing;
    CGSize m_lastSize;
    bool m_followsSize = false;
};
