#pragma once

#include "Views/LayerView.h"

namespace BrovikKit::Layers {

/// Shows one tree of layers at a time. The layer's frame is the caller's business.
class HostView : public Platform::LayerView {
public:
    explicit HostView(QWidget* parent = nullptr)
        : LayerView(std::make_shared<CALayer>(), parent)
    {
    }

    /// Puts `layer` in place of the one that was hosted before.
    void host(const CALayerPtr& layer)
    {
        if (m_hosted)
            m_hosted->removeFromSuperlayer();
        m_hosted = layer;
        root()->addSublayer(layer);
    }
    const CALayerPtr& hostedLayer() const { return m_hosted; }
    /// Which way y runs in the view's layers; up in this one.
    virtual bool growsDownward() const { return false; }

private:
    CALayerPtr m_hosted;
};

/// Adds `layer` above all others of the view.
inline void addSublayer(Platform::LayerView& view, const CALayerPtr& layer)
{
    view.root()->addSublayer(layer);
}

/// Has the layer jump to new values of these properties, where it would move there by itself.
inline void disableActions(CALayer& layer, const std::vector<KeyPath>& keys)
{
    layer.disableActions(keys);
}

}
