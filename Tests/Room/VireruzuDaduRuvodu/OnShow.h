#pragma once

#include "Core/MediaClock.h"
#include "Layers/LayerTree.h"

/// Shows a layer on a clock that is moved by hand. Make it before the layer, whose animations ask the time.
class OnShow {
public:
    void show(const CALayerPtr& layer, CGSize size)
    {
        const auto root = std::make_shared<CALayer>();
        root->setFrame({{}, size});
        root->addSublayer(layer);
        m_tree.emplace(root, size, 1);
        wait(0);
    }
    void wait(double seconds) { m_clock->advance(seconds); }
    QImage picture() { return m_tree->picture(); }

    /// The layers that carry an animation under `key`, from back to front.
    std::vector<CALayerPtr> animatedBy(const QString& key) const
    {
        std::vector<CALayerPtr> found;
        collect(m_tree->root(), key, found);
        return found;
    }

private:
    static void collect(const CALayerPtr& layer, const QString& key, std::vector<CALayerPtr>& found)
    {
        if (layer->animation(key))
            found.push_back(layer);
        for (const CALayerPtr& sublayer : layer->sublayers())
            collect(sublayer, key, found);
    }

    std::shared_ptr<Platform::HandClock> m_clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope m_scope{m_clock};
    std::optional<Platform::LayerTree> m_tree;
};

inline double shown(const CALayerPtr& layer, const KeyPath& path)
{
    return layer->shownValue(path).valueOr(-1.0);
}
