/*
 * Moves layer properties from one value to another. The layer's own value is set to the target at
 * once, and an animation plays over it from a starting value; when it ends, the layer already has
 * the right value. The order matters: the shown value is read before the new one is set, and
 * `changeFrom` and `springFrom` take their target from the layer, so it must be set before they
 * are called. The timing helpers build the loops, delays and holds for these and for callers.
 */
#include "LayerKit/Motion.h"

#include "Core/MediaClock.h"

namespace Platform::LayerKit {

namespace {

QString keyOf(const KeyPath& path, const QString& key)
{
    // By default a path has one key, so a new motion takes the place of the last one there. A key
    // of its own lets a motion run beside others on the same path.
    return key.isEmpty() ? path.text() : key;
}

/// Whether a value at one path says anything about that at the other.
bool overlap(const KeyPath& a, const KeyPath& b)
{
    using enum KeyPath::Part;
    const auto holds = [](KeyPath::Part outer, KeyPath::Part inner) {
        // Relies on the parts of the scale standing next to each other in the enumeration, from
        // `scaleX` to `scaleZ`.
        return outer == inner || outer == whole || (outer == scale && scaleX <= inner && inner <= scaleZ)
            || (outer == translation && (inner == translationX || inner == translationY));
    };
    // Asked both ways, as either path may be the wider: the whole scale overlaps `scaleX`, but
    // `scaleX` and `scaleY` do not overlap. Properties are compared by address, so there must be
    // one object for each.
    return &a.property() == &b.property() && (holds(a.part(), b.part()) || holds(b.part(), a.part()));
}

bool moves(const CAAnimation& animation, const KeyPath& path)
{
    return std::visit(
        [&]<class Kind>(const Kind& kind) {
            // A group moves what its children move, however deep they are nested; a transition has
            // no path to compare.
            if constexpr (std::is_same_v<Kind, CAAnimationGroup>)
                return std::ranges::any_of(kind.animations, [&](const auto& child) { return moves(child, path); });
            else if constexpr (std::is_same_v<Kind, CATransition>)
                return false;
            else
                return overlap(kind.keyPath, path);
        },
        static_cast<const CAAnimationChoice&>(animation));
}

bool isFinite(const CAMediaTiming& timing)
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

// The arguments are taken by value because the coroutine outlives the call. The weak pointer does
// not keep the layer alive during the wait.
Task runLater(std::weak_ptr<CALayer> weak, double seconds, std::function<void(CALayer&)> work)
{
    const bool awake = co_await sleep(seconds);
    // The work is dropped if the sleep reports false or the layer is gone; otherwise `layer` holds
    // on to it until the work is done.
    if (const auto layer = weak.lock(); awake && layer)
        work(*layer);
}

}

void change(CALayer& layer, const KeyPath& path, const LayerValue& value, const Motion& motion)
{
    if (motion.duration <= 0 && motion.delay <= 0)
        return jump(layer, path, value);
    // A layer already set to this value is left alone, and so is a motion still on its way there.
    if (!motion.always && layer.value(path) == value)
        return;
    // Taken before the value is set, so that a change in mid-motion goes on from what is on
    // screen.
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
    constexpr double instant = 1e-6; // a duration of 0 would mean that of the transaction
    CAMediaTiming timing = delayed(motion.delay, std::max(motion.duration, instant));
    timing.timingFunction = motion.curve;
    layer.add(CABasicAnimation{.keyPath = path, .fromValue = from, .toValue = layer.value(path), .timing = timing},
        keyOf(path, motion.key));
}

void jump(CALayer& layer, const KeyPath& path, const LayerValue& value)
{
    for (const QString& key : layer.animationKeys()) {
        const CAAnimation& animation = *layer.animation(key);
        // A finite motion left running would hide the new value until it ended. Endless loops are
        // kept, as they are not on their way to a value.
        if (moves(animation, path) && isFinite(animation.timing()))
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
    // Added before the value is set, because the shown value is read here and must still be the
    // old one.
    layer.add(swinging(path, layer.shownValue(path), value, spring), keyOf(path, spring.key));
    quietly([&] { layer.setValue(path, value); });
}

CAMediaTiming looping(double duration, bool autoreverses)
{
    // With `autoreverses` the duration is that of one way: 2 seconds there and 2 back make a round
    // of 4.
    return {.duration = duration, .repeatCount = CAMediaTiming::forever, .autoreverses = autoreverses};
}

CAMediaTiming swaying(double duration)
{
    CAMediaTiming timing = looping(duration, true);
    timing.timingFunction = CAMediaTimingFunction::easeInEaseOut();
    return timing;
}

CAMediaTiming delayed(double delay, double duration)
{
    if (delay <= 0)
        return {.duration = duration};
    // The start is a point on the media clock. Filling backwards shows the first value during the
    // wait; without it the layer would show its target before the motion began.
    return {.beginTime = CACurrentMediaTime() + delay, .duration = duration, .fillMode = FillMode::backwards};
}

CAMediaTiming holding(CAMediaTiming timing)
{
    // Keeps a backwards fill that `delayed` has set, so a delayed motion can both wait at its
    // first value and stay at its last.
    const bool fillsBackwards = timing.fillMode == FillMode::backwards || timing.fillMode == FillMode::both;
    timing.fillMode = fillsBackwards ? FillMode::both : FillMode::forwards;
    // The end value can only stay if the animation does, so it remains on the layer until it is
    // removed.
    timing.removedOnCompletion = false;
    return timing;
}

CAKeyframeAnimation easedLoop(const KeyPath& path, std::vector<LayerValue> values, double duration,
    std::vector<double> keyTimes, double beginTime)
{
    CAKeyframeAnimation loop{
        .keyPath = path, .values = std::move(values), .keyTimes = std::move(keyTimes), .timing = looping(duration)};
    // Easing applies between neighbouring values, so 4 values need 3 curves. The maximum keeps an
    // empty list from wrapping below zero and gives no curves.
    loop.timingFunctions.assign(
        std::max<std::size_t>(loop.values.size(), 1) - 1, CAMediaTimingFunction::easeInEaseOut());
    loop.timing.beginTime = beginTime;
    loop.timing.fillMode = FillMode::backwards;
    return loop;
}

CAAnimationGroup springLoop(
    const KeyPath& path, const LayerValue& from, const LayerValue& to, double period, const SpringMotion& spring)
{
    CASpringAnimation swing = swinging(path, from, to, spring);
    // Replaces the timing from `swinging`, whose start is on the media clock: inside a group it
    // counts from the start of the round, so the delay returns with each one. With a period of 3,
    // a delay of 0.5 and a swing of 1, the last value is held from 1.5 to 3. A period shorter than
    // delay and swing together cuts the swing off.
    swing.timing = {.beginTime = spring.delay, .duration = swing.settlingDuration(), .fillMode = FillMode::both};
    return {.animations = {swing}, .timing = looping(period)};
}

Task after(const CALayerPtr& layer, double seconds, std::function<void(CALayer&)> work)
{
    return runLater(layer, seconds, std::move(work));
}

}
