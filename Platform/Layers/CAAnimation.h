#pragma once

#include "Layers/LayerProperty.h"

#include <limits>

/// How far a motion has come at a part of its time: a cubic curve from (0, 0) to (1, 1).
struct CAMediaTimingFunction {
    CGPoint control1{0, 0};
    CGPoint control2{1, 1};

    static constexpr CAMediaTimingFunction linear() { return {}; }
    static constexpr CAMediaTimingFunction easeIn() { return {{0.42, 0}, {1, 1}}; }
    static constexpr CAMediaTimingFunction easeOut() { return {{0, 0}, {0.58, 1}}; }
    static constexpr CAMediaTimingFunction easeInEaseOut() { return {{0.42, 0}, {0.58, 1}}; }
    static constexpr CAMediaTimingFunction standard() { return {{0.25, 0.1}, {0.25, 1}}; }

    bool operator==(const CAMediaTimingFunction&) const = default;
    /// The curve's height at `time` (0…1); it may leave 0…1.
    double at(double time) const;
};

/// Which parts of its time an animation shows beyond its own: the first value before it begins, the last after its end.
enum class FillMode : std::uint8_t { removed, forwards, backwards, both };

struct CAMediaTiming {
    static constexpr double forever = std::numeric_limits<double>::infinity();

    double beginTime = 0; ///< on the media clock; 0 is the moment of the next commit
    double duration = 0; ///< 0: that of the transaction (0.25 s) or of the group; for a spring until it has settled
    double speed = 1; ///< 0 stands still at `timeOffset`
    double timeOffset = 0;
    double repeatCount = 0; ///< 0 means once
    double repeatDuration = 0;
    bool autoreverses = false;
    FillMode fillMode = FillMode::removed;
    bool removedOnCompletion = true;
    std::optional<CAMediaTimingFunction> timingFunction{}; ///< over one whole cycle; linear when none

    bool operator==(const CAMediaTiming&) const = default;
};

/// From one value to another. With neither end given it runs from or to what shows beneath it.
struct CABasicAnimation {
    KeyPath keyPath;
    LayerValue fromValue{};
    LayerValue toValue{};
    LayerValue byValue{};
    CAMediaTiming timing{};
};

/// The same on a damped spring. Without a duration it lasts until the spring has settled.
struct CASpringAnimation {
    KeyPath keyPath;
    LayerValue fromValue{};
    LayerValue toValue{};
    double mass = 1;
    double stiffness = 100;
    double damping = 10;
    double initialVelocity = 0;
    CAMediaTiming timing{};

    double settlingDuration() const;
};

/// Between the values, from one to the next without a way, or along a path at constant speed.
enum class CalculationMode : std::uint8_t { linear, discrete, paced };

/// Through several values, or along a path (of a point, with `rotatesAlong` also the layer's rotation).
struct CAKeyframeAnimation {
    KeyPath keyPath;
    std::vector<LayerValue> values{};
    std::vector<double> keyTimes{};
    std::vector<CAMediaTimingFunction> timingFunctions{}; ///< one for each interval
    CalculationMode calculationMode = CalculationMode::linear;
    std::optional<CGPath> path{};
    bool rotatesAlong = false;
    CAMediaTiming timing{};
};

/// What shows before and after a change of a layer's tree, blended.
struct CATransition {
    enum class Type : std::uint8_t { fade, push };
    enum class From : std::uint8_t { right, left, top, bottom };
    Type type = Type::fade;
    From subtype = From::right;
    CAMediaTiming timing{};
};

struct CAAnimation;

/// Several animations of one layer on one clock of their own. Children without a duration take the group's.
struct CAAnimationGroup {
    std::vector<CAAnimation> animations{};
    CAMediaTiming timing{};
};

using CAAnimationChoice
    = std::variant<CABasicAnimation, CASpringAnimation, CAKeyframeAnimation, CAAnimationGroup, CATransition>;

struct CAAnimation : CAAnimationChoice {
    using CAAnimationChoice::CAAnimationChoice;
    const CAMediaTiming& timing() const;
    CAMediaTiming& timing();
};
