/*
 * Turns changed layers into a tree of nodes that records how they are at one time. The walk goes
 * down from the root: a changed layer is laid out and displayed, its new animations get their
 * times, its children and mask follow, and then the new node replaces the old. An unchanged layer
 * hands back the node it has. Layers that were taken out wait in a shared list until the next
 * commit, which forgets those that do not show by then.
 */
#include "Layers/Commit/LayerCommit.h"

namespace Platform {

namespace {

/// What a transition starts from: `node` as it shows at `time`, without the transitions that are over, since they would
/// keep all that showed before them. Those still running show as well, but only `depth` of them within each other: who
/// leafs quickly would else see frames of ever more old sides.
LayerNodePtr oldSideOf(const LayerNodePtr& node, double time, int depth = 3)
{
    // A node that does not move has no animations in it or below, so it can be shared instead of
    // copied.
    if (!node || !node->moves)
        return node;
    const auto next = std::make_shared<LayerNode>(*node);
    next->animations.clear();
    for (const auto& animation : node->animations) {
        if (!std::holds_alternative<CATransition>(animation->animation)) {
            next->animations.push_back(animation);
        } else if (endOf(*animation) > time && depth > 0) {
            CommittedAnimation running = *animation;
            running.before = oldSideOf(animation->before, animation->beforeTime, depth - 1);
            next->animations.push_back(std::make_shared<const CommittedAnimation>(std::move(running)));
        }
    }
    for (LayerNodePtr& child : next->children)
        child = oldSideOf(child, time, depth);
    next->mask = oldSideOf(node->mask, time, depth);
    return next;
}

std::vector<std::weak_ptr<CALayer>>& layersThatLeft()
{
    static std::vector<std::weak_ptr<CALayer>> layers;
    return layers;
}

std::uint32_t seedBelow(std::uint32_t seed, std::size_t index)
{
    // Adding 1 keeps the first child of seed 0 from getting 0 as well: the children there get
    // 16777619, 33554438 and so on.
    return (seed ^ std::uint32_t(index + 1)) * 16777619;
}

}

const LayerNodePtr& LayerCommit::commit(CALayer& root)
{
    // A layer that was only moved shows again by now, so it keeps its seed and the time of its
    // first commit.
    for (const std::weak_ptr<CALayer>& left : std::exchange(layersThatLeft(), {})) {
        const CALayerPtr layer = left.lock();
        if (layer && !layer->isShown())
            forget(*layer);
    }
    return commit(root, 0);
}

const LayerNodePtr& LayerCommit::commit(CALayer& layer, std::uint32_t seed)
{
    CALayer::Commit& commit = *layer.m_commit;
    if (!commit.changed)
        return commit.node;
    // Layout and display run before the flag is cleared, so what they change still goes into this
    // node.
    if (layer.m_needsLayout)
        layer.layoutSublayers();
    layer.m_needsLayout = false;
    if (layer.needsDisplay())
        layer.displayIfNeeded();
    commit.changed = false; // from here on a change belongs to the next commit

    const LayerNodePtr last = commit.node;
    const auto node = std::make_shared<LayerNode>();
    node->kind = &layer.kind();
    node->identity = &layer;
    node->name = layer.name();
    node->values = layer.values();
    node->firstCommit = last ? last->firstCommit : m_time;
    // Taken from the last node, so that a layer keeps its seed when its place among its siblings
    // shifts.
    node->seed = last ? last->seed : seed;
    commitAnimations(commit, *node);

    node->moves = !node->animations.empty() || node->kind->nextChange;
    node->children.reserve(layer.sublayers().size());
    for (const CALayerPtr& child : layer.sublayers()) {
        node->children.push_back(this->commit(*child, seedBelow(node->seed, node->children.size())));
        node->moves |= node->children.back()->moves;
    }
    if (const CALayerPtr mask = layer.mask()) {
        // An index that no child reaches. With ~0 the added 1 would wrap to 0 and leave the
        // parent's seed unmixed.
        node->mask = this->commit(*mask, seedBelow(node->seed, ~std::size_t(1)));
        node->moves |= node->mask->moves;
    }
    node->record = layer.makeRecord(*node, last.get(), m_time);

    // Set only now, because commitAnimations needs the old node as the side from which a
    // transition starts.
    commit.node = node;
    return commit.node;
}

void LayerCommit::commitAnimations(CALayer::Commit& commit, LayerNode& node) const
{
    for (const auto& animation : commit.animations) {
        if (animation->added != CommittedAnimation::notYet)
            continue;
        animation->animation = settled(std::move(animation->animation), m_time, 0);
        animation->added = m_time;
        if (std::holds_alternative<CATransition>(animation->animation)) {
            animation->before = oldSideOf(commit.node, m_time);
            animation->beforeTime = m_time;
        }
    }
    if (m_live) {
        // One that ended at 4 goes with the first commit of this layer after 14; one with speed 0
        // has no end and stays.
        std::erase_if(commit.animations, [this](const auto& animation) {
            return animation->animation.timing().removedOnCompletion && endOf(*animation) + 10 < m_time;
        });
    }
    node.animations.assign(commit.animations.begin(), commit.animations.end());
}

void LayerCommit::begin(CALayer& root)
{
    ++root.m_commit->trees;
}

void LayerCommit::end(CALayer& root)
{
    --root.m_commit->trees;
    if (!root.isShown())
        forget(root);
}

void LayerCommit::leave(CALayer& layer)
{
    if (layer.m_commit->node)
        layersThatLeft().push_back(layer.weak_from_this());
}

/// A layer that no tree holds any more does not show. It begins anew when one takes it again.
void LayerCommit::forget(CALayer& layer)
{
    CALayer::Commit& commit = *layer.m_commit;
    if (!commit.node)
        return;
    commit.node = nullptr;
    // Without a node the next commit has to build one, even if nothing else has changed.
    commit.changed = true;
    for (const CALayerPtr& child : layer.sublayers())
        forget(*child);
    if (const CALayerPtr mask = layer.mask())
        forget(*mask);
}

}
