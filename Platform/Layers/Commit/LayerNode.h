#pragma once

#include "Layers/CAAnimation.h"

namespace Platform {

class FrameBuilder;
struct LayerNode;
using LayerNodePtr = std::shared_ptr<const LayerNode>;

/// One kind of layer: its name for display, and how a committed layer of it shows itself. `show` adds what lies between
/// the contents and the border, sublayers included (`FrameBuilder::addSublayers`); it may outlive the layer.
struct LayerKind {
    const char* name;
    void (*show)(const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder);
    /// Answers `nextChange` for all that lies between background and border, in kinds that move without animations or
    /// show their sublayers at other times. Null for the rest.
    double (*nextChange)(const LayerNode& node, double time, double lag) = nullptr;
    /// False for a layer whose sublayers keep their depth: it has no plane of its own, so no background, border, clip,
    /// mask or shadow either.
    bool isPlane = true;
};

/// An animation as committed: with its key, and its begin time settled.
struct CommittedAnimation {
    static constexpr double notYet = std::numeric_limits<double>::infinity();

    QString key;
    CAAnimation animation;
    double added = 0; ///< when it was committed first; `notYet` while it waits for that
    bool implicit = false; ///< made by a change of the property
    LayerNodePtr before{}; ///< for a transition: the subtree as it was, and
    double beforeTime = 0; ///< the moment at which it is seen
};

/// A layer as committed: it never changes, shares what did not change with the commit before, and needs no layer.
/// Together with a time it is all that a picture depends on.
struct LayerNode {
    const LayerKind* kind = nullptr;
    const void* identity = nullptr; ///< the same for every commit of one layer, for caches
    QString name{};
    LayerValues values{};
    std::vector<std::shared_ptr<const CommittedAnimation>> animations{};
    std::vector<LayerNodePtr> children{};
    LayerNodePtr mask{};
    double firstCommit = 0;
    /// Told from its place in the tree at its first commit: seeds what is random, so that it is the same every time.
    std::uint32_t seed = 0;
    /// What a kind of layer keeps from commit to commit (the log of an emitter, the bitmap of a drawn layer).
    std::shared_ptr<const void> record{};
    bool moves = false; ///< whether this node or one below has anything that changes with time

    /// Model and animations at `time`. Pure: the same at every visit of a moment.
    LayerValues shown(double time) const;
};

/// `animation` as it is committed at `time`: its begin and all durations settled. `duration` is for one without any.
CAAnimation settled(CAAnimation animation, double time, double duration);
/// Whether it changes `property` or a component of it.
bool concerns(const CAAnimation& animation, const LayerPropertyInfo& property);
/// How far through its duration an animation shows itself at `time`, from 0 to 1 and bent by its curve, if it does.
std::optional<double> partAt(const CAMediaTiming& timing, double time);
/// When the animation is over; infinity if never. What it is told to hold shows on.
double endOf(const CommittedAnimation& animation);

/// When what a subtree shows changes next by itself, from `time` on: `time` while something moves, infinity at rest.
/// `lag` is how far back copies of it show it as well.
double nextChange(const LayerNode& node, double time, double lag = 0);
/// The same for its sublayers only.
double nextChangeBelow(const LayerNode& node, double time, double lag = 0);

}
