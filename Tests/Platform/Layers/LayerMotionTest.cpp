/*
 * Checks the arithmetic of animations on nodes built by hand, without a tree or a running clock.
 * `committed` makes a node such as a commit at time 100 would leave, and `shown` asks it for one
 * value some seconds later; each question carries its own time. Most tests are tables whose
 * expected values can be worked out from the timing. Where an animation must be seen to have no
 * effect, the model holds a value that the animation would not give.
 */
#include "Layers/CAShapeLayer.h"
#include "Layers/Commit/LayerNode.h"
#include "PureSpring/Spring.h"

#include <gtest/gtest.h>
#include <numbers>

using namespace Platform;

namespace {

constexpr double pi = std::numbers::pi;
constexpr double start = 100; // when everything here is committed
constexpr double infinity = std::numeric_limits<double>::infinity();
const CAMediaTimingFunction easeIn = CAMediaTimingFunction::easeIn();

/// A layer with these animations, committed at `start` in their order.
LayerNode committed(const std::vector<CAAnimation>& animations, const LayerValues& model = {})
{
    LayerNode node;
    node.kind = &CALayer().kind();
    node.values = model;
    node.moves = true;
    for (const CAAnimation& animation : animations) {
        // `settled` fills in what an animation leaves open: `start` as its begin time and 0.25
        // seconds as its duration.
        node.animations.push_back(std::make_shared<const CommittedAnimation>(
            CommittedAnimation{.animation = settled(animation, start, 0.25), .added = start}));
    }
    return node;
}

double shown(const std::vector<CAAnimation>& animations, const char* path, double after, const LayerValues& model = {})
{
    // A path without a value gives -1, so that it cannot pass for a shown 0.
    return committed(animations, model).shown(start + after).value(KeyPath(path)).valueOr(-1.0);
}

/// zPosition is a plain number that nothing limits.
LayerValues depth(double model)
{
    LayerValues values;
    values.set(CALayer::zPositionKey, model);
    return values;
}

CABasicAnimation rise(const CAMediaTiming& timing)
{
    return {.keyPath = "zPosition", .fromValue = 0, .toValue = 10, .timing = timing};
}

}

TEST(LayerMotion, followsItsTiming)
{
    // Lies outside the 0 to 10 of `rise`, so 99 means that the animation does not count at that
    // moment.
    constexpr double model = 99;
    // An animation's own time is the seconds since its begin times `speed`, plus `timeOffset`, cut
    // into cycles of `duration`. "From the middle" at 1.5 gives 2.5, which is 0.5 into the second
    // cycle: 10 * 0.5 / 2 = 2.5. With a speed of 0 only the offset is left, so "frozen" stays at
    // 2.5 and does not end.
    const struct {
        const char* what;
        CAMediaTiming timing;
        std::vector<std::pair<double, double>> moments; ///< seconds after the commit, value
    } cases[]{
        {"once", {.duration = 2}, {{0, 0}, {0.5, 2.5}, {2, model}}},
        {"no duration", {}, {{0.125, 5}, {0.25, model}}},
        {"later", {.beginTime = start + 1, .duration = 2}, {{0.5, model}, {1, 0}, {2, 5}, {3, model}}},
        {"later, filled before", {.beginTime = start + 1, .duration = 2, .fillMode = FillMode::backwards},
            {{0.5, 0}, {2, 5}, {3, model}}},
        {"held", {.duration = 2, .fillMode = FillMode::forwards, .removedOnCompletion = false}, {{2, 10}, {99, 10}}},
        {"removed in spite of its fill", {.duration = 2, .fillMode = FillMode::both}, {{2, model}}},
        {"fast", {.duration = 2, .speed = 2}, {{0.5, 5}, {1, model}}},
        {"from the middle", {.duration = 2, .timeOffset = 1, .repeatCount = CAMediaTiming::forever},
            {{0, 5}, {0.5, 7.5}, {1.5, 2.5}}},
        {"frozen", {.duration = 2, .speed = 0, .timeOffset = 0.5}, {{0, 2.5}, {77, 2.5}}},
        {"again and again", {.duration = 2, .repeatCount = CAMediaTiming::forever}, {{2, 0}, {2001, 5}}},
        {"one and a half times, held",
            {.duration = 2, .repeatCount = 1.5, .fillMode = FillMode::both, .removedOnCompletion = false},
            {{2.5, 2.5}, {3, 5}, {9, 5}}},
        {"for a time", {.duration = 0.3, .repeatDuration = 2.4}, {{0.45, 5}, {2.25, 5}, {2.4, model}}},
        {"there and back", {.duration = 2, .autoreverses = true}, {{1, 5}, {2, 10}, {3, 5}, {4, model}}},
        {"there and back, held",
            {.duration = 2, .autoreverses = true, .fillMode = FillMode::both, .removedOnCompletion = false}, {{5, 0}}},
        {"on a curve, there and back", {.duration = 2, .autoreverses = true, .timingFunction = easeIn},
            {{0.5, 10 * easeIn.at(0.25)}, {3.5, 10 * easeIn.at(0.25)}}},
    };
    // At its very end an animation that is removed has already given way to the model; a forward
    // fill counts only with `removedOnCompletion = false`. The way back retraces the curve, so 3.5
    // seconds gives the same value as 0.5.
    for (const auto& [what, timing, moments] : cases) {
        for (const auto& [after, value] : moments)
            EXPECT_NEAR(shown({rise(timing)}, "zPosition", after, depth(model)), value, 1e-9) << what << ", " << after;
    }
}

TEST(LayerMotion, bendsTimeByACubicCurve)
{
    // (time, height) from the curve's own parameter, without solving anything
    for (const auto& curve : {easeIn, CAMediaTimingFunction::standard(), CAMediaTimingFunction{{0.34, 1.45}, {0.64, 1}},
             CAMediaTimingFunction{{1, 0}, {0, 1}}}) {
        // The third curve rises above 1 on its way, so heights must not be cut off there. In the
        // last one time almost stands still around t = 0.5 while the height climbs, which is hard
        // on a solver that divides by the slope.
        for (double t = 0; t <= 1; t += 0.01) {
            const auto along = [t](double a, double b) {
                return 3 * (1 - t) * (1 - t) * t * a + 3 * (1 - t) * t * t * b + t * t * t;
            };
            EXPECT_NEAR(
                curve.at(along(curve.control1.x, curve.control2.x)), along(curve.control1.y, curve.control2.y), 1e-6);
        }
    }
}

TEST(LayerMotion, showsTheLatestOfSeveralAnimations)
{
    const CAMediaTiming held{.duration = 1, .fillMode = FillMode::both, .removedOnCompletion = false};
    // Shows ten times the seconds passed. The younger one covers it from 2 to 4, and at 5 it shows
    // 50, having run on underneath.
    const CABasicAnimation older{.keyPath = "zPosition", .fromValue = 0, .toValue = 100, .timing{.duration = 10}};
    const CABasicAnimation younger = rise({.beginTime = start + 2, .duration = 2});
    for (const auto& [after, value] : {std::pair{1.0, 10.0}, {3.0, 5.0}, {5.0, 50.0}, {10.0, 7.0}})
        EXPECT_NEAR(shown({older, younger}, "zPosition", after, depth(7)), value, 1e-9) << after;
    EXPECT_EQ(shown({older, rise(held)}, "zPosition", 5), 10) << "a held one covers what runs beneath";
    EXPECT_EQ(shown({rise(held), older}, "zPosition", 5), 50);

    LayerValues model;
    model.set(CALayer::positionKey, CGPoint{3, 4});
    const CABasicAnimation across{.keyPath = "position.x", .fromValue = 0, .toValue = 1, .timing = held};
    const CABasicAnimation moved{.keyPath = "position", .toValue = CGPoint{20, 20}, .timing = held};
    EXPECT_EQ(shown({across}, "position.x", 2, model), 1);
    EXPECT_EQ(shown({across}, "position.y", 2, model), 4) << "the other component keeps the model's value";
    // A component on top of the whole position replaces only itself, whereas the whole on top of a
    // component covers it.
    EXPECT_EQ(shown({moved, across}, "position.y", 2, model), 20);
    EXPECT_EQ(shown({across, moved}, "position.x", 2, model), 20);
}

TEST(LayerMotion, countsMissingEndsFromWhatLiesBeneath)
{
    const CAMediaTiming timing{.duration = 2};
    const struct {
        const char* what;
        // The fields are key path, from, to, by and timing, with {} for one left out.
        CABasicAnimation animation;
        double first, middle;
    } cases[]{
        {"to", {"zPosition", {}, 10, {}, timing}, 4, 7},
        {"from", {"zPosition", 10, {}, {}, timing}, 10, 7},
        {"by", {"zPosition", {}, {}, 10, timing}, 4, 9},
        {"from, by", {"zPosition", 1, {}, 10, timing}, 1, 6},
        {"to, by", {"zPosition", {}, 1, 10, timing}, -9, -4},
    };
    // The model's 4 takes the place of a missing end. "by" alone runs from 4 to 14 and has 9 in
    // the middle; "to, by" counts back from its end, 1 - 10 = -9, and has -4 in the middle.
    for (const auto& [what, animation, first, middle] : cases) {
        EXPECT_NEAR(shown({animation}, "zPosition", 0, depth(4)), first, 1e-9) << what;
        EXPECT_NEAR(shown({animation}, "zPosition", 1, depth(4)), middle, 1e-9) << what;
    }
    const CABasicAnimation beneath = rise({.duration = 10});
    // What lies beneath is asked anew at each moment: after a second it is 1, and half of the 10
    // comes on top. Its value at the start would give 5, the model's 9.
    EXPECT_NEAR(shown({beneath, cases[2].animation}, "zPosition", 1, depth(4)), 1 + 5, 1e-9);
}

TEST(LayerMotion, passesThroughKeyframes)
{
    const std::vector<LayerValue> values{0, 10, 20, 0};
    using Mode = CalculationMode;
    // Without times, four values make three intervals of a third each when interpolated, but four
    // slices of a quarter each when discrete. So 0.5 is halfway between 10 and 20 in the one and
    // the start of 20 in the other.
    const struct {
        const char* what;
        std::vector<double> times;
        Mode mode;
        std::vector<CAMediaTimingFunction> curves;
        std::vector<std::pair<double, double>> moments;
    } cases[]{
        {"even", {}, Mode::linear, {}, {{0, 0}, {0.5, 15}, {1.0 / 3, 10}, {0.999999, 0}}},
        {"at times", {0, 0.2, 0.8, 1}, Mode::linear, {}, {{0.1, 5}, {0.5, 15}, {0.9, 10}}},
        {"a jump", {0, 0.5, 0.5, 1}, Mode::linear, {}, {{0.25, 5}, {0.499999, 10}, {0.5, 20}, {0.75, 10}}},
        {"with rests at both ends", {0.2, 0.4, 0.6, 0.8}, Mode::linear, {}, {{0.1, 0}, {0.3, 5}, {0.9, 0}}},
        {"in slices", {}, Mode::discrete, {}, {{0.24, 0}, {0.25, 10}, {0.74, 20}, {0.76, 0}}},
        {"held from time to time", {0, 0.1, 0.2, 0.9}, Mode::discrete, {},
            {{0.09, 0}, {0.15, 10}, {0.8, 20}, {0.95, 0}}},
        {"curves", {}, Mode::linear, {easeIn, {}, {}}, {{1.0 / 6, 10 * easeIn.at(0.5)}, {0.5, 15}}},
    };
    // Of two equal times the later value counts from that very moment. Before the first time and
    // after the last the outer values rest. Each curve bends one interval, and an empty one leaves
    // it straight.
    for (const auto& [what, times, mode, curves, moments] : cases) {
        const CAKeyframeAnimation animation{.keyPath = "zPosition",
            .values = values,
            .keyTimes = times,
            .timingFunctions = curves,
            .calculationMode = mode,
            .timing{.duration = 1}};
        for (const auto& [after, value] : moments)
            EXPECT_NEAR(shown({animation}, "zPosition", after), value, 1e-3) << what << ", " << after;
    }
}

TEST(LayerMotion, followsAPath)
{
    // Right, a pause, then up ten times as far.
    const CGPath path = CGPath::lines(std::vector<CGPoint>{{0, 0}, {10, 0}, {10, 0}, {10, 100}});
    // Three elements in 3 seconds get a second each, even the one without length, which keeps the
    // direction of the one before. At constant speed only length counts: 60 of 110 are covered
    // after 3 * 60 / 110 seconds, 10 to the right and 50 up.
    const struct {
        const char* what;
        CalculationMode mode;
        // Parts of the duration, not seconds: 1.8 of 3 seconds is 0.6, the middle between 0.2 and
        // 1, so the point is halfway up.
        std::vector<double> times;
        std::vector<std::array<double, 4>> moments; ///< seconds, x, y, direction
    } cases[]{
        {"an interval for each element", CalculationMode::linear, {},
            {{0, 0, 0, 0}, {0.5, 5, 0, 0}, {1.5, 10, 0, 0}, {2.5, 10, 50, pi / 2}, {2.999999, 10, 100, pi / 2}}},
        {"at times", CalculationMode::linear, {0, 0.1, 0.2, 1}, {{0.15, 5, 0, 0}, {1.8, 10, 50, pi / 2}}},
        {"at constant speed", CalculationMode::paced, {}, {{3 * 5 / 110.0, 5, 0, 0}, {3 * 60 / 110.0, 10, 50, pi / 2}}},
    };
    for (const auto& [what, mode, times, moments] : cases) {
        const CAKeyframeAnimation animation{.keyPath = "position",
            .keyTimes = times,
            .calculationMode = mode,
            .path = path,
            .rotatesAlong = true,
            .timing{.duration = 3}};
        for (const auto& [after, x, y, angle] : moments) {
            const LayerValues values = committed({animation}).shown(start + after);
            EXPECT_NEAR(values.get(CALayer::positionKey).distance({x, y}), 0, 1e-3) << what << ", " << after;
            EXPECT_NEAR(values.value(KeyPath("transform.rotation.z")).valueOr(-9.0), angle, 1e-3)
                << what << ", " << after;
        }
    }
}

TEST(LayerMotion, givesAGroupAClockOfItsOwn)
{
    // Has no duration and takes the group's 4 seconds, so after 0.5 it shows 1.25.
    const CABasicAnimation whole{.keyPath = "zPosition", .fromValue = 0, .toValue = 10};
    // Keeps its own pace and is cut off by the end of the group, when it has come to 5.
    const CABasicAnimation tooLong{.keyPath = "cornerRadius", .fromValue = 0, .toValue = 10, .timing{.duration = 8}};
    const CABasicAnimation shorter{.keyPath = "borderWidth", .fromValue = 0, .toValue = 10, .timing{.duration = 1}};
    const CABasicAnimation late{.keyPath = "shadowRadius",
        .fromValue = 0,
        .toValue = 10,
        .timing{.beginTime = 3.3, .duration = 0.7}}; // ends with the group, but for rounding
    LayerValues model = depth(99);
    for (const auto* property : {&CALayer::cornerRadiusKey, &CALayer::borderWidthKey, &CALayer::shadowRadiusKey})
        model.set(*property, 99.0);

    const struct {
        const char* what;
        CAMediaTiming timing;
        double after;
        std::array<double, 4> values;
    } cases[]{
        {"running", {.duration = 4}, 0.5, {1.25, 0.625, 5, 99}},
        {"a short one is over", {.duration = 4}, 2, {5, 2.5, 99, 99}},
        {"second cycle", {.duration = 4, .repeatCount = 2}, 4.5, {1.25, 0.625, 5, 99}},
        {"over", {.duration = 4}, 4, {99, 99, 99, 99}},
        {"held", {.duration = 4, .fillMode = FillMode::forwards, .removedOnCompletion = false}, 9, {10, 5, 99, 10}},
        {"waiting", {.beginTime = start + 5, .duration = 4, .fillMode = FillMode::backwards}, 1, {0, 0, 0, 99}},
        {"on a curve", {.duration = 4, .timingFunction = easeIn}, 2, {10 * easeIn.at(0.5), 5 * easeIn.at(0.5), 99, 99}},
    };
    // The members follow the group's clock. "Held" stops it at 4: the short one has given way to
    // the model, while the late one still shows 10, although 4 - 3.3 may come out a hair above
    // 0.7. "Waiting" stops it at 0, before the late one begins. A curve bends the clock itself: 4
    // * easeIn.at(0.5) of 8 seconds make 5 * easeIn.at(0.5).
    for (const auto& [what, timing, after, values] : cases) {
        const CAAnimationGroup group{.animations{whole, tooLong, shorter, late}, .timing = timing};
        EXPECT_NEAR(shown({group}, "zPosition", after, model), values[0], 1e-6) << what;
        EXPECT_NEAR(shown({group}, "cornerRadius", after, model), values[1], 1e-6) << what;
        EXPECT_NEAR(shown({group}, "borderWidth", after, model), values[2], 1e-6) << what;
        EXPECT_NEAR(shown({group}, "shadowRadius", after, model), values[3], 1e-6) << what;
    }
}

TEST(LayerMotion, runsSpringsByTheirFormula)
{
    // Gives no duration, so it runs until the spring has settled and not for the 0.25 seconds that
    // other animations get here.
    CASpringAnimation animation{.keyPath = "zPosition",
        .fromValue = 100,
        .toValue = 300,
        .stiffness = 230,
        .damping = 15,
        .initialVelocity = 4,
        .timing{.fillMode = FillMode::both, .removedOnCompletion = false}};
    const PureSpring::Spring spring = PureSpring::Spring::make(1, 230, 15).value();
    // The formula goes from 0 to 1 and is stretched over the distance of 200, so a velocity of 4
    // means four such distances a second.
    for (double after : {0.0, 0.05, 0.2, 0.21, 0.6})
        EXPECT_NEAR(shown({animation}, "zPosition", after), 100 + 200 * spring.position(1, 4, after), 1e-9) << after;
    EXPECT_DOUBLE_EQ(animation.settlingDuration(), spring.settlingDuration(4));
    EXPECT_EQ(shown({animation}, "zPosition", animation.settlingDuration()), 300);

    // A given duration wins over the settling time, and the fill then holds the spring where it
    // was after 0.1 seconds, not at 300.
    animation.timing.duration = 0.1;
    EXPECT_NEAR(shown({animation}, "zPosition", 5), 100 + 200 * spring.position(1, 4, 0.1), 1e-9) << "cut short";
}

TEST(LayerMotion, keepsTheComponentsOfATransformApart)
{
    LayerValues model;
    model.set(CALayer::transformKey, CATransform3D::translation(7, 8).rotated(0.5).scaled(2, 3));
    const CAMediaTiming held{.duration = 1, .fillMode = FillMode::both, .removedOnCompletion = false};
    const CABasicAnimation shrink{.keyPath = "transform.scale", .toValue = 0, .timing = held};
    const CABasicAnimation turn{.keyPath = "transform.rotation.z", .toValue = 1.5, .timing = held};
    const CABasicAnimation grow{.keyPath = "transform.scale.x", .toValue = 4, .timing = held};

    const auto expect = [&](const std::vector<CAAnimation>& animations, const CATransform3D& expected) {
        const CATransform3D found = committed(animations, model).shown(start + 1).get(CALayer::transformKey);
        // Three points fix a flat map: the origin gives the translation, the other two show where
        // each axis goes.
        for (const CGPoint point : {CGPoint{0, 0}, {1, 0}, {0, 1}})
            EXPECT_NEAR(found.apply(point).distance(expected.apply(point)), 0, 1e-9);
    };
    expect({turn}, CATransform3D::translation(7, 8).rotated(1.5).scaled(2, 3));
    expect({grow}, CATransform3D::translation(7, 8).rotated(0.5).scaled(4, 3));
    // With a scale of 0 the rotation can no longer be read from the matrix. The components must
    // stay apart until the last animation is applied, so that x can grow to 4 again while y stays
    // 0 and the turn survives.
    expect({shrink, grow}, CATransform3D::translation(7, 8).rotated(0.5).scaled(4, 0));
    expect({shrink, turn, grow}, CATransform3D::translation(7, 8).rotated(1.5).scaled(4, 0));
}

TEST(LayerMotion, findsWhatLiesBetweenTwoValues)
{
    const auto between = [](const KeyPath& path, const LayerValue& from, const LayerValue& to, double part) {
        const CABasicAnimation animation{.keyPath = path, .fromValue = from, .toValue = to, .timing{.duration = 2}};
        return committed({animation}).shown(start + 2 * part).value(path);
    };
    const CGColor red = CGColor::rgb(1, 0, 0);
    EXPECT_EQ(between("backgroundColor", red, CGColor::rgb(0, 0, 1), 0.25), LayerValue(CGColor::rgb(0.75, 0, 0.25)));
    // Paths are blended point by point: a quarter of the way from y = 0 to 4 is 1.
    EXPECT_EQ(between(CAShapeLayer::pathKey, CGPath::line({0, 0}, {4, 0}), CGPath::line({0, 4}, {4, 4}), 0.25),
        LayerValue(CGPath::line({0, 1}, {4, 1})));
    // Half a turn about y on the way from 0 to a whole one would be flat by numbers; taken apart it turns.
    const auto turned = std::get<CATransform3D>(
        between("transform", CATransform3D(), CATransform3D::rotation(0.8 * pi, 0, 1, 0), 0.5));
    // Halfway the turn is 0.4 * pi, which puts x at about 0.309; the mean of both matrices would
    // put it at about 0.095.
    EXPECT_NEAR(turned.apply({1, 0}).x, std::cos(0.4 * pi), 1e-9);
}

TEST(LayerMotion, knowsWhenItsPictureChangesNext)
{
    const CAMediaTiming held{.duration = 2, .fillMode = FillMode::both, .removedOnCompletion = false};
    const struct {
        const char* what;
        std::vector<CAAnimation> animations;
        // `next` equal to `after` means that the picture is moving now, a later time that
        // something begins then, and infinity that it rests.
        double after, next;
    } cases[]{
        {"rest", {}, 0, infinity},
        {"running", {rise({.duration = 2})}, 1, 1},
        {"held", {rise(held)}, 2, infinity},
        {"waiting", {rise({.beginTime = start + 5, .duration = 2})}, 1, 5},
        {"frozen", {rise({.duration = 2, .speed = 0, .timeOffset = 1})}, 1, infinity},
        {"endless", {rise({.duration = 2, .repeatCount = CAMediaTiming::forever})}, 1000, 1000},
    };
    for (const auto& [what, animations, after, next] : cases)
        EXPECT_EQ(nextChange(committed(animations), start + after), start + next) << what;

    LayerNode parent = committed({});
    // The parent has no animations, so the time it reports can only come from its child.
    parent.children = {std::make_shared<const LayerNode>(committed({rise({.duration = 2})}))};
    EXPECT_EQ(nextChange(parent, start + 1), start + 1);
    parent.values.set(CALayer::opacityKey, 0.0);
    EXPECT_EQ(nextChange(parent, start + 1), infinity) << "nobody sees it move";
}
