#pragma once

#include "Core/Task.h"
#include "Layers/CALayer.h"
#include "Layers/CATransaction.h"

namespace Platform::LayerKit {

/// Changes layers without any motion of their own.
template <class Change> void quietly(Change&& change)
{
    const CATransaction quiet{{.disableActions = true}};
    change();
}

/// Sets off quickly and takes its time to come to rest: for large things that change their place.
inline constexpr CAMediaTimingFunction glide{{0.3, 0}, {0.2, 1}};

struct Motion {
    double duration = 0.35; ///< 0 jumps
    double delay = 0;
    std::optional<CAMediaTimingFunction> curve{}; ///< linear when none
    QString key{}; ///< of the animation; the key path's text when empty
    bool always = false; ///< also when the model has the value already
};

/// Gives `path` its new value, moving there from what shows now.
void change(CALayer& layer, const KeyPath& path, const LayerValue& value, const Motion& motion = {});
void fadeTo(CALayer& layer, double opacity, const Motion& motion = {});
void moveTo(CALayer& layer, CGPoint position, const Motion& motion = {});
/// Lets `path` come from `from` to the value that it has.
void changeFrom(CALayer& layer, const KeyPath& path, const LayerValue& from, const Motion& motion = {});

/// Gives `path` its new value at once, and ends what still moves it there. Loops go on.
void jump(CALayer& layer, const KeyPath& path, const LayerValue& value);

struct SpringMotion {
    double mass = 1;
    double stiffness = 100;
    double damping = 10;
    double initialVelocity = 0;
    double delay = 0;
    QString key{};
};

/// Lets `path` swing from `from` to the value that it has, for as long as the spring takes to settle.
void springFrom(CALayer& layer, const KeyPath& path, const LayerValue& from, const SpringMotion& spring = {});
/// Gives `path` its new value and lets it swing there from what shows now.
void springTo(CALayer& layer, const KeyPath& path, const LayerValue& value, const SpringMotion& spring = {});

/// The timing of something that repeats for ever.
CAMediaTiming looping(double duration, bool autoreverses = false);
/// The same to and fro, softly at both ends; `duration` is that of one way.
CAMediaTiming swaying(double duration);
/// The timing of something that begins after `delay` seconds and shows its first value until then.
CAMediaTiming delayed(double delay, double duration);
/// The same timing, with its last value staying after the end.
CAMediaTiming holding(CAMediaTiming timing);

/// Through `values` for ever, softly from each to the next; at even times without `keyTimes`. With a `beginTime` (on
/// the media clock) it shows the first value until then.
CAKeyframeAnimation easedLoop(const KeyPath& path, std::vector<LayerValue> values, double duration,
    std::vector<double> keyTimes = {}, double beginTime = 0);
/// A spring that sets off anew every `period` seconds, `spring.delay` into each, and rests at its ends in between.
CAAnimationGroup springLoop(
    const KeyPath& path, const LayerValue& from, const LayerValue& to, double period, const SpringMotion& spring = {});

/// Runs `work` on `layer` after `seconds`, unless the layer has gone by then. Pictures made off screen see it too.
Task after(const CALayerPtr& layer, double seconds, std::function<void(CALayer&)> work);

}
