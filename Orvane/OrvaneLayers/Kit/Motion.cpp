/*
 * Moves layer properties by setting the layer's own value at once and adding an animation that
 * travels there from another value. `change` reads what is shown, sets the new value and leaves
 * the rest to `changeFrom`; the fades and moves go through it. Springs follow the same pattern
 * with their own timing. `jump` sets a value with no travel and first clears what would hide it.
 */
#include "OrvaneLayers/Kit/Motion.h"

#include "Core/MediaClock.h"

namespace Orvane {

namespace {

QString keyOf(const KeyPath& path, const QString& key)
{
    // Motions of one path share a key unless they are given their own, so a new one takes the
    // place of the one still running.
    return key.isEmpty() ? path.text() : key;
}

bool moves(const CAAnimation& animation, const LayerPropertyInfo& property)
{
    return std::visit(
        [&]<class Kind>(const Kind& kind) {
            // Groups are searched down to their innermost children. A transition has no key path,
            // so it never counts as moving a property.
            if constexpr (std::is_same_v<Kind, CAAnimationGroup>)
                return std::ranges::any_of(kind.animations, [&](const auto& child) { return moves(child, property); });
            else if constexpr (std::is_same_v<Kind, CATransition>)
                return false;
            else
                return &kind.keyPath.property() == &property;
        },
        static_cast<const CAAnimationChoice&>(animation));
}

bool isFinite(const AnimationTiming& timing)
{
    return std::isfinite(timing.repeatCount) && std::isfinite(timing.repeatDuration);
}

CASpringAnimation swinging(
    const KeyPath& path, const LayerValue& from, const LayerValue& to, const SpringMotion& spring)
{
    return {
        .keyPath = path,
        .fromValue = from,
        .toValue = to,
        .mass = spring.mass,
        .stiffness = spring.stiffness,
        .damping = spring.damping,
        .initialVelocity = spring.initialVelocity,
        .timing = delayed(spring.delay, 0),
    };
}

Platform::Task runLater(std::weak_ptr<CALayer> weak, double seconds, std::function<void(CALayer&)> work)
{
    // The coroutine takes its parameters by value because the caller's are gone when it resumes.
    // The layer is locked only after the wait, so a waiting task does not keep a scene alive.
    const bool awake = co_await Platform::sleep(seconds);
    if (const auto layer = weak.lock(); awake && layer)
        work(*layer);
}

}

void change(CALayer& layer, const KeyPath& path, const LayerValue& value, const Motion& motion)
{
    // A delay without a duration does not end here: it becomes an animation of zero length that
    // holds the old value until the delay is over.
    if (motion.duration <= 0 && motion.delay <= 0)
        return jump(layer, path, value);
    // A layer already set to this value may still be on its way there, and starting again would
    // disturb that. `always` asks for the restart.
    if (!motion.always && layer.value(path) == value)
        return;
    // Must be read before the new value is set. A layer at 0.6 on its way to 1 that is told to
    // fade to 0 then starts from 0.6 and does not leap.
    const LayerValue from = layer.shownValue(path);
    quietly([&] { layer.setValue(path, value); });
    changeFrom(layer, path, from, motion);
}

void fadeTo(CALayer& layer, double opacity, const Motion& motion)
{
    change(layer, CALayer::opacityKey, opacity, motion);
}

void moveTo(CALayer& layer, CGPoint position, const Motion& motion)
{
    change(layer, CALayer::positionKey, position, motion);
}

void changeFrom(CALayer& layer, const KeyPath& path, const LayerValue& from, const Motion& motion)
{
    AnimationTiming timing = delayed(motion.delay, motion.duration);
    timing.timingFunction = motion.curve;
    // The goal is read from the layer, so the caller must have set the final value before this
    // runs.
    layer.add(CABasicAnimation{.keyPath = path, .fromValue = from, .toValue = layer.value(path), .timing = timing},
        keyOf(path, motion.key));
}

void jump(CALayer& layer, const KeyPath& path, const LayerValue& value)
{
    // A running animation would go on covering the new value, under whatever key it was added.
    // Those that repeat forever, such as the ones timed by `looping`, stay.
    for (const QString& key : layer.animationKeys()) {
        const CAAnimation& animation = *layer.animation(key);
        if (moves(animation, path.property()) && isFinite(animation.timing()))
            layer.removeAnimation(key);
    }
    quietly([&] { layer.setValue(path, value); });
}

void springFrom(CALayer& layer, const KeyPath& path, const LayerValue& from, const SpringMotion& spring)
{
    layer.add(swinging(path, from, layer.value(path), spring), keyOf(path, spring.key));
}

void springTo(CALayer& layer, const KeyPath& path, const LayerValue& value, const SpringMotion& spring)
{
    // The shown value is read here, before the next line sets the goal. `springFrom` differs in
    // that it takes the goal from the layer.
    layer.add(swinging(path, layer.shownValue(path), value, spring), keyOf(path, spring.key));
    quietly([&] { layer.setValue(path, value); });
}

AnimationTiming looping(double duration, bool autoreverses)
{
    return {.duration = duration, .repeatCount = AnimationTiming::forever, .autoreverses = autoreverses};
}

AnimationTiming swaying(double duration)
{
    AnimationTiming timing = looping(duration, true);
    timing.timingFunction = CAMediaTimingFunction::easeInEaseOut();
    return timing;
}

AnimationTiming delayed(double delay, double duration)
{
    // A delayed animation fills backwards, so the layer shows the start value while it waits.
    // Without that it would show the goal first and then leap back.
    if (delay <= 0)
        return {.duration = duration};
    return {.beginTime = CACurrentMediaTime() + delay, .duration = duration, .fillMode = FillMode::backwards};
}

Platform::Task after(const CALayerPtr& layer, double seconds, std::function<void(CALayer&)> work)
{
    return runLater(layer, seconds, std::move(work));
}

bool isOnScreen(const CALayerPtr& root)
{
    // Being attached to any superlayer is enough; whether that one is itself shown is not asked. A
    // null root gives false.
    return root && root->superlayer();
}

}
