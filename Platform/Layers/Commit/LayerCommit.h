#pragma once

#include "Layers/CALayer.h"
#include "Layers/Commit/LayerNode.h"

/// What a layer keeps for its commits.
struct CALayer::Commit {
    /// In the order in which they were added. They do not change any more once they are committed.
    std::vector<std::shared_ptr<Platform::CommittedAnimation>> animations;
    std::vector<const LayerPropertyInfo*> jumping; ///< properties whose actions are disabled
    Platform::LayerNodePtr node; ///< as last committed; null while the layer does not show
    bool changed = true; ///< this layer or one below, since then
    int trees = 0; ///< how many trees have this layer as their root
};

namespace Platform {

/// One commit of a tree. Subtrees without a change keep their nodes and cost nothing.
class LayerCommit {
public:
    /// `live` trees let go of animations ten seconds after their end; copies of a replicator still show them until
    /// then.
    LayerCommit(double time, bool live)
        : m_time(time)
        , m_live(live)
    {
    }
    const LayerNodePtr& commit(CALayer& root);

    /// A tree begins or ceases to show `root`.
    static void begin(CALayer& root);
    static void end(CALayer& root);
    /// A layer was taken out. If no tree has taken it again by the next commit, it has ceased to show.
    static void leave(CALayer& layer);

private:
    const LayerNodePtr& commit(CALayer& layer, std::uint32_t seed);
    void commitAnimations(CALayer::Commit& commit, LayerNode& node) const;
    static void forget(CALayer& layer);

    double m_time;
    bool m_live;
};

}
