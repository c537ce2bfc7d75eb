/*
 * Fixes the open times of an animation when it is added, and tells when a tree of layers will next
 * look different. `settled` fills in begin and durations, on which `endOf` relies; `nextChange`
 * goes down the tree and takes the earliest time it finds, infinity if nothing is to come.
 */
#include "Layers/CALayer.h"
#include "Layers/LayerNode.h"

namespace {

constexpr double never = std::numeric_limits<double>::infinity();

/// Once there, and back again if it goes back.
double cycleLength(const AnimationTiming& timing)
{
    return timing.duration * (timing.autoreverses ? 2 : 1);
}

// A `repeatDuration` wins over a count: 10 seconds of a cycle of 4 are 2.5 cycles.
double cycleCount(const AnimationTiming& timing)
{
    if (timing.repeatDuration > 0)
        return timing.repeatDuration / cycleLength(timing);
    return timing.repeatCount > 0 ? timing.repeatCount : 1;
}

double endOf(const AnimationTiming& timing)
{
    if (timing.speed == 0)
        return never;
    // An empty cycle is caught first, since zero times an endless count is not a number. Beginning
    // at 10, a length of 6 with an offset of 1 at speed 2 ends at 12.5.
    const double length = cycleLength(timing) > 0 ? cycleLength(timing) * cycleCount(timing) : 0;
    return timing.beginTime + (length - timing.timeOffset) / timing.speed;
}

void settleDurations(CAAnimation& animation, double duration)
{
    const auto* spring = std::get_if<CASpringAnimation>(&animation);
    // A group gets its own duration before its children, as they inherit it.
    if (animation.timing().duration <= 0)
        animation.timing().duration = spring ? spring->settlingDuration() : duration;
    if (auto* group = std::get_if<CAAnimationGroup>(&animation)) {
        for (CAAnimation& child : group->animations)
            settleDurations(child, group->timing.duration);
    }
}

/// When what `animation` shows changes next by itself.
double nextChange(const CommittedAnimation& animation, double time, double lag)
{
    const AnimationTiming& timing = animation.animation.timing();
    // For `lag` after its end an animation still counts as changing.
    if (timing.speed == 0 || endOf(timing) + lag <= time)
        return never;
    return std::max(time, timing.beginTime);
}

}

CAAnimation settled(CAAnimation animation, double time, double duration)
{
    AnimationTiming& timing = animation.timing();
    if (timing.beginTime == 0)
        timing.beginTime = time;
    if (timing.removedOnCompletion) { // then nothing is held either
        const bool before = timing.fillMode == FillMode::backwards || timing.fillMode == FillMode::both;
        timing.fillMode = before ? FillMode::backwards : FillMode::removed;
    }
    settleDurations(animation, duration);
    return animation;
}

double endOf(const CommittedAnimation& animation)
{
    return endOf(animation.animation.timing());
}

double nextChange(const LayerNode& node, double time, double lag)
{
    if (!node.moves)
        return never;
    double next = never;
    for (const auto& animation : node.animations)
        next = std::min(next, nextChange(*animation, time, lag));
    // Nothing can come sooner than now, so the rest of the tree need not be asked.
    if (next <= time)
        return time;
    const LayerValues shown = node.shown(time);
    if (shown.get(CALayer::hiddenKey) || shown.get(CALayer::opacityKey) <= 0)
        return next; // what moves in there does not show
    if (node.mask)
        next = std::min(next, nextChange(*node.mask, time, lag));
    const auto below = node.kind->nextChange ? node.kind->nextChange : nextChangeBelow;
    return std::min(next, below(node, time, lag));
}

double nextChangeBelow(const LayerNode& node, double time, double lag)
{
    double next = never;
    for (const LayerNodePtr& child : node.children) {
        next = std::min(next, nextChange(*child, time, lag));
        if (next <= time)
            break;
    }
    return next;
}
