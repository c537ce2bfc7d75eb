/*
 * Scenes that check how animations run in time: curves, springs, fill modes, speed and cycles,
 * paths, keyframes and groups. Curves and springs go through plot, which lays the trail of a dot
 * over a line worked out separately, so a wrong value shows as a dot beside its line. Others build
 * a scene for film, which gets the moments to look at. The captions in motionSamples say what has
 * to be seen.
 */
#include "Core/MediaClock.h"
#include "PureSpring/Spring.h"
#include "Samples/Pieces.h"

#include <numbers>

using namespace Pieces;

namespace {

constexpr double forever = CAMediaTiming::forever;

/// A dot whose place draws a curve: it runs to the right evenly while `height` moves it from the bottom to the top. It
/// leaves a trail, which has to lie on `expected`.
template <class Animation>
void plot(CALayer& stage, const CGRect& area, Animation height, const CGPath& expected, double seconds)
{
    stage.addSublayer(outline(CGPath::rect(area), faint));
    stage.addSublayer(outline(expected, ink.withAlpha(0.5)));
    auto dot = disc({area.minX(), area.minY()}, 2.5, orange);
    CABasicAnimation run{.keyPath = "position.x", .fromValue = area.minX(), .toValue = area.maxX()};
    // The animation is a copy, so its path and ends can be set here for basic and spring
    // animations alike; the caller brings only what shapes the curve.
    height.keyPath = "position.y";
    height.fromValue = area.minY();
    height.toValue = area.maxY();
    // Both need the same duration and repeats, or the place across would no longer stand for the
    // time of the height.
    for (CAMediaTiming* timing : {&run.timing, &height.timing}) {
        timing->duration = seconds;
        timing->repeatCount = forever;
    }
    dot->add(run, "run");
    dot->add(height, "height");
    // Sixteen marks at a sixteenth of the duration cover one whole cycle.
    addTrail(stage, dot, 16, seconds / 16);
}

void curves(CALayer& stage)
{
    const CAMediaTimingFunction functions[]
        = {CAMediaTimingFunction::linear(), CAMediaTimingFunction::easeIn(), CAMediaTimingFunction::easeOut(),
            CAMediaTimingFunction::easeInEaseOut(), CAMediaTimingFunction::standard(), {{0.5, -0.5}, {0.5, 1.5}}};
    for (int i = 0; i < 6; ++i) {
        // Three columns 90 apart and two rows: the fifth curve, i = 4, has its corner at 102, 18.
        const CGRect area(12 + 90 * (i % 3), i < 3 ? 88 : 18, 76, 44);
        // Takes the unit square to the area, with time to the right and progress upwards. In the
        // first area {0.5, 1} becomes 50, 132.
        const auto at = [&](CGPoint p) {
            return CGPoint{area.minX() + p.x * area.width(), area.minY() + p.y * area.height()};
        };
        CGPath curve;
        // A timing function is a cubic curve from 0, 0 to 1, 1, so its two control points draw the
        // expected line directly. In the last one they lie at -0.5 and 1.5, which takes the dot
        // beyond both ends of its area.
        curve.moveTo(at({0, 0})).cubicTo(at(functions[i].control1), at(functions[i].control2), at({1, 1}));
        CABasicAnimation rise{.keyPath = "position.y"};
        rise.timing.timingFunction = functions[i];
        plot(stage, area, rise, curve, 2);
    }
}

void springs(CALayer& stage)
{
    double x = 12;
    for (const double damping : {4.0, 10.0, 20.0}) {
        const CGRect area(x, 25, 76, 60);
        CASpringAnimation spring{.keyPath = "position.y", .damping = damping};
        // The animation sets only its damping, so 1 and 100 have to agree with the mass and
        // stiffness it has by default. Critical damping is then 2 x √(1 x 100) = 20, the last of
        // the three.
        const auto formula = PureSpring::Spring::make(1, 100, damping);
        std::vector<CGPoint> points;
        // 81 points, 0.02 s apart, cover the 1.6 s that plot gets as the duration. A value of 0
        // lies on the bottom of the area and 1 on its top, just as the animation runs.
        for (int i = 0; i <= 80; ++i)
            points.push_back({area.minX() + area.width() * i / 80,
                area.minY() + area.height() * formula->position(1, 0, i / 80.0 * 1.6)});
        plot(stage, area, spring, CGPath::lines(points), 1.6);
        x += 90;
    }
}

/// Dots that run along a lane of their own, one for each timing.
void lanes(CALayer& scene, const std::vector<CAMediaTiming>& timings)
{
    double y = scene.bounds().maxY() - 14;
    const double end = scene.bounds().maxX() - 10;
    for (const CAMediaTiming& timing : timings) {
        // The dot's own place is the middle of the lane, so a dot seen there may be one that no
        // animation holds at that moment.
        auto dot = disc({(10 + end) / 2, y}, 5, blue);
        CABasicAnimation run{.keyPath = "position.x", .fromValue = 10, .toValue = end};
        run.timing = timing;
        dot->add(run, "run");
        scene.addSublayer(outline(CGPath::line({10, y}, {end, y}), faint));
        scene.addSublayer(dot);
        // Shares the height among the lanes: four of them in a scene 136 high lie 32 apart. With
        // no timings the loop does not run, so nothing is divided by zero.
        y -= (scene.bounds().height() - 8) / timings.size();
    }
}

void fills(CALayer& stage)
{
    // The animations run from 0.5 to 1.5 s, so the three moments fall before, in the middle and
    // after. The modes fill the lanes from the top in the order of the loop.
    film(stage, {0.4, 1, 1.6}, [](CALayer& scene) {
        std::vector<CAMediaTiming> timings;
        for (const FillMode mode : {FillMode::removed, FillMode::forwards, FillMode::backwards, FillMode::both}) {
            timings.push_back({.beginTime = CACurrentMediaTime() + 0.5,
                .duration = 1,
                .fillMode = mode,
                .removedOnCompletion = false});
        }
        lanes(scene, timings);
    });
}

void cycles(CALayer& stage)
{
    film(stage, {0.25, 0.75, 1.25, 1.75}, [](CALayer& scene) {
        // At 1.25 s the first two lanes are over and show the middle; the second ended at 0.5 s
        // already. The third is a quarter into its next cycle, and the fourth is on its way back,
        // at three quarters. With a speed of 0 the last one stays at its offset of 0.75.
        lanes(scene,
            {{.duration = 1}, {.duration = 1, .speed = 2}, {.duration = 1, .repeatCount = forever},
                {.duration = 1, .repeatCount = forever, .autoreverses = true},
                {.duration = 1, .speed = 0, .timeOffset = 0.75}});
    });
}

void alongPaths(CALayer& stage)
{
    CGPath way;
    // One line and one curve. The linear mode gives each of them half of the 2 s, whatever its
    // length; the paced mode shares the time by length.
    way.moveTo({0, 0}).lineTo({20, 60}).cubicTo({50, 110}, {100, 60}, {110, 0});
    double x = 12;
    for (const CalculationMode mode : {CalculationMode::linear, CalculationMode::paced}) {
        auto arrow = std::make_shared<CAShapeLayer>();
        // Drawn around the origin with its tip to the right, so the origin rides on the path and
        // the turn along the path points the tip ahead.
        arrow->setPath(CGPath::lines(std::array{CGPoint{-4, -3}, CGPoint{5, 0}, CGPoint{-4, 3}}, true));
        arrow->setFill(orange);
        const CGPath here = way.transformed(CGAffineTransform::translation(x, 30));
        CAKeyframeAnimation run{.keyPath = "position", .calculationMode = mode, .path = here, .rotatesAlong = true};
        run.timing = {.duration = 2, .repeatCount = forever};
        arrow->add(run, "run");
        stage.addSublayer(outline(here, faint));
        // 16 x 0.125 s is one whole run, and even gaps between the arrows mean an even speed.
        addTrail(stage, arrow, 16, 0.125);
        x += 140;
    }
}

void keyframes(CALayer& stage)
{
    film(stage, {0, 0.2, 0.4, 0.6, 0.8, 1}, [](CALayer& scene) {
        // The three dots share values and timing and differ only in how time is laid over the
        // values. The fill keeps the last value for the picture at 1 s, when the animation is
        // over.
        const auto add = [&](double x, CAKeyframeAnimation steps) {
            auto dot = disc({x, 10}, 5, blue);
            steps.values = {10, 60, 40, 120};
            steps.timing = {.duration = 1, .fillMode = FillMode::forwards, .removedOnCompletion = false};
            dot->add(steps, "steps");
            scene.addSublayer(dot);
        };
        // Without key times the values lie a third of a second apart, so at 0.2 s the dot is at 10
        // + 50 x 0.6 = 40.
        add(8, {.keyPath = "position.y"});
        // Here 60 is reached at 0.2 s already, and the way from 60 to 40 takes until 0.8 s.
        add(21, {.keyPath = "position.y", .keyTimes = {0, 0.2, 0.8, 1}});
        // Each of the four values stands for a quarter of a second with nothing in between: 10 at
        // 0.2 s, 60 at 0.4, 40 at 0.6 and 120 at 0.8.
        add(34, {.keyPath = "position.y", .calculationMode = CalculationMode::discrete});
    });
}

void groups(CALayer& stage)
{
    film(stage, {0.25, 0.75, 1.25, 1.75, 2.25}, [](CALayer& scene) {
        auto plate = box({5, 10, 30, 20}, green);
        // It has no duration of its own and takes the group's second. The plate's middle starts at
        // 20, so at 1.25 s, a quarter into the second cycle, it is at 42.5.
        CABasicAnimation rise{.keyPath = "position.y", .toValue = 110};
        CABasicAnimation blush{.keyPath = "backgroundColor", .toValue = red};
        // Half of the group's cycle. It has no fill of its own, so the plate is green again in the
        // second half and after the end.
        blush.timing.duration = 0.5;
        CAAnimationGroup both{.animations = {rise, blush}};
        // The fill belongs to the group and keeps the plate at 110 in the last picture, after both
        // cycles.
        both.timing = {.duration = 1, .repeatCount = 2, .fillMode = FillMode::forwards, .removedOnCompletion = false};
        plate->add(both, "both");
        scene.addSublayer(plate);
    });
}

}

std::vector<Sample> motionSamples()
{
    return {
        {"Curves of time", "All dots lie on their line: even, in, out, both, default, and one that overshoots.",
            curves},
        {"Springs", "All dots lie on the line of their formula: loose, default, critical.", springs},
        {"Before and after",
            "From 0.5 to 1.5 s all run alike. Lane 2 and 4 stay at the end, 3 and 4 wait at the start; "
            "else the middle shows.",
            fills},
        {"Speed and cycles", "Once; twice as fast; again and again; to and fro; standing still at three quarters.",
            cycles},
        {"Along a path", "Left: a second for the line, one for the curve. Right: at one speed. Arrows point ahead.",
            alongPaths},
        {"Through values", "Evenly; with a long middle part; in four jumps.", keyframes},
        {"Groups", "Two cycles of a second each: rising all the time, turning red in the first half. Then it stays up.",
            groups},
    };
}
