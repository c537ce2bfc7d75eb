/*
 * Makes animation values and attaches them to layers, in two separate steps. The makers fill in
 * key path, values and timing, and touch no layer; `ambient` and `reveal` add the result under a
 * prefixed key. The prefixes keep a reveal apart from an ambient animation of the same key path,
 * so both can be on one layer.
 */
#include "VireruzuDaduRuvodu/Kit/Animations.h"

#include "LayerKit/Motion.h"

namespace VireruzuDaduRuvodu::Kit {

/// Fills backwards even without a delay: the copies that a replicator shows are behind in time.
static CAMediaTiming delayed(double delay, double duration)
{
    CAMediaTiming timing = Platform::LayerKit::delayed(delay, duration);
    timing.fillMode = FillMode::backwards;
    return timing;
}

// A kind without a key path is called "group", so two such animations on one layer need names of
// their own to have different keys.
static QString nameOf(const CAAnimationChoice& animation)
{
    const auto name = [](const auto& kind) {
        if constexpr (requires { kind.keyPath; })
            return kind.keyPath.text();
        else
            return QStringLiteral("group");
    };
    return std::visit(name, animation);
}

CABasicAnimation basic(const KeyPath& path, LayerValue from, LayerValue to, double duration, double delay)
{
    return {
        .keyPath = path, .fromValue = std::move(from), .toValue = std::move(to), .timing = delayed(delay, duration)};
}

CABasicAnimation sway(const KeyPath& path, LayerValue from, LayerValue to, double duration, double delay)
{
    // The way back doubles the time: a `duration` of 2.1 makes a full cycle of 4.2 seconds.
    CABasicAnimation animation = basic(path, std::move(from), std::move(to), duration, delay);
    animation.timing.autoreverses = true;
    animation.timing.timingFunction = CAMediaTimingFunction::easeInEaseOut();
    return animation;
}

CAKeyframeAnimation keyframes(
    const KeyPath& path, std::vector<LayerValue> values, std::vector<double> keyTimes, double duration, double delay)
{
    return {.keyPath = path,
        .values = std::move(values),
        .keyTimes = std::move(keyTimes),
        .timing = delayed(delay, duration)};
}

CAKeyframeAnimation easedKeyframes(
    const KeyPath& path, std::vector<LayerValue> values, std::vector<double> keyTimes, double duration, double delay)
{
    CAKeyframeAnimation animation = keyframes(path, std::move(values), std::move(keyTimes), duration, delay);
    // One function for each stretch between neighbours: four values take three. `values` must not
    // be empty, or the unsigned subtraction wraps around.
    animation.timingFunctions.assign(animation.values.size() - 1, CAMediaTimingFunction::easeInEaseOut());
    return animation;
}

CASpringAnimation spring(
    const KeyPath& path, LayerValue from, LayerValue to, double stiffness, double damping, double delay)
{
    return {.keyPath = path,
        .fromValue = std::move(from),
        .toValue = std::move(to),
        .stiffness = stiffness,
        .damping = damping,
        .timing = delayed(delay, 0)};
}

CAAnimation held(CAAnimation animation)
{
    // Both settings are needed: the fill mode extends the last value past the end, and the
    // animation has to stay on the layer for that to show.
    animation.timing().fillMode = FillMode::both;
    animation.timing().removedOnCompletion = false;
    return animation;
}

void ambient(CALayer& layer, CAAnimation animation, const QString& name)
{
    animation.timing().repeatCount = std::numeric_limits<double>::infinity();
    layer.add(animation, "ambient." + (name.isEmpty() ? nameOf(animation) : name));
}

void reveal(CALayer& layer, const CAAnimation& animation, const QString& name)
{
    layer.add(animation, "reveal." + (name.isEmpty() ? nameOf(animation) : name));
}

void squash(CALayer& layer, double delay, double strength)
{
    // At strength 1 this is 0.3: the height goes to 0.934, then 1.084, while the width goes to
    // 1.054, then 0.946.
    const double a = 0.3 * strength;
    // Both axes share key times and delay, so the layer widens just as it gets lower. Their key
    // paths differ, and so do their keys.
    const auto play = [&](const KeyPath& path, std::vector<LayerValue> values) {
        reveal(layer, keyframes(path, std::move(values), {0, 0.18, 0.42, 0.62, 0.8, 1}, 0.85, delay));
    };
    play("transform.scale.y", {1, 1 - 0.22 * a, 1 + 0.28 * a, 1 - 0.08 * a, 1 + 0.03 * a, 1});
    play("transform.scale.x", {1, 1 + 0.18 * a, 1 - 0.18 * a, 1 + 0.06 * a, 1 - 0.02 * a, 1});
}

}
