/*
 * Computes what a node shows at a given time by laying its animations over its values, and when
 * that changes next. shown passes the values through apply for one animation after the other;
 * momentAt turns the time into a part of the duration, and the overload for the kind writes its
 * result back, so later animations build on earlier ones. A group calls apply again for its
 * children, in its own time. settled must have filled in begin and duration before, as the rest
 * reads them unchecked. nextChange looks for the soonest change among animations, mask and
 * sublayers, and gives infinity for none.
 */
#include "Graphics/PathSegment.h"
#include "Layers/CALayer.h"
#include "Layers/Commit/LayerNode.h"
#include "Layers/Commit/ValueMixing.h"
#include "PureSpring/Spring.h"

namespace Platform {

namespace {

constexpr double never = std::numeric_limits<double>::infinity();

/// Once there, and back again if it goes back.
double cycleLength(const CAMediaTiming& timing)
{
    return timing.duration * (timing.autoreverses ? 2 : 1);
}

// With a repeatDuration the cycle length must be above 0, which the callers check first. A
// duration of 2 that autoreverses, with a repeatDuration of 6, makes 6 / 4 = 1.5 cycles.
double cycleCount(const CAMediaTiming& timing)
{
    if (timing.repeatDuration > 0)
        return timing.repeatDuration / cycleLength(timing);
    return timing.repeatCount > 0 ? timing.repeatCount : 1;
}

double endOf(const CAMediaTiming& timing)
{
    if (timing.speed == 0)
        return never;
    // Without the test, an endless repeat of no length would give 0 · infinity, which is not a
    // number. Begin 10, a whole length of 6, offset 1 and speed 2 end at 12.5.
    const double length = cycleLength(timing) > 0 ? cycleLength(timing) * cycleCount(timing) : 0;
    return timing.beginTime + (length - timing.timeOffset) / timing.speed;
}

void settleDurations(CAAnimation& animation, double duration)
{
    const auto* spring = std::get_if<CASpringAnimation>(&animation);
    // The own duration is settled first, since children without one inherit it below.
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
    const CAMediaTiming& timing = animation.animation.timing();
    if (timing.speed == 0 || endOf(timing) + lag <= time)
        return never;
    // An animation that begins at 5 answers 5 when asked at 3; once begun it answers `time`, until
    // its end and the lag are over.
    return std::max(time, timing.beginTime);
}

/// Where in its own duration an animation stands.
struct Moment {
    double part; ///< 0…1, bent by the animation's curve
    bool isEnd = false; ///< held there, or just arrived in a group that is
};

bool fills(const CAMediaTiming& timing, FillMode side)
{
    return timing.fillMode == side || timing.fillMode == FillMode::both;
}

constexpr double tiny = 1e-9; // moments that should be equal may differ by rounding

/// None when the animation shows nothing at `time`. With `isEnd` the time is the last instant of a group that is held:
/// what ends just then still counts.
std::optional<Moment> momentAt(const CAMediaTiming& timing, double time, bool isEnd)
{
    const double length = cycleLength(timing);
    const double count = length > 0 ? cycleCount(timing) : 1;
    // Cycles passed since the begin. With speed 0 only timeOffset says where the animation stands;
    // without a length it is over as soon as it begins.
    double cycles = length > 0 ? ((time - timing.beginTime) * timing.speed + timing.timeOffset) / length : count;
    bool isOver = false;
    if (time < timing.beginTime && timing.speed != 0) {
        if (!fills(timing, FillMode::backwards))
            return {};
        cycles = length > 0 ? timing.timeOffset / length : 0;
    } else if (cycles >= count - tiny) {
        if (!fills(timing, FillMode::forwards) && !(isEnd && cycles <= count + tiny))
            return {};
        // Held where the count ends: 1.5 cycles stay at 0.5, while 2 would come out as 0 and are
        // set to 1 below. With autoreverses that 1 folds back to 0, the start.
        cycles = count;
        isOver = true;
    }
    double part = cycles - std::floor(cycles + tiny);
    if (isOver && part < tiny)
        part = 1;
    // Folds the cycle in the middle: 0.25 becomes 0.5 on the way there, 0.75 becomes 0.5 on the
    // way back.
    if (timing.autoreverses)
        part = part < 0.5 ? 2 * part : 2 - 2 * part;
    // The tiny in the floor can leave part just below 0.
    part = std::clamp(part, 0.0, 1.0);
    return Moment{timing.timingFunction ? timing.timingFunction->at(part) : part, isOver};
}

void apply(const CABasicAnimation& animation, Moment moment, LayerValues& values)
{
    LayerValue from = animation.fromValue;
    LayerValue to = animation.toValue;
    const LayerValue& by = animation.byValue;
    // `from` is settled before `to`, which may build on it. To 30 by 5 starts at 25, from 10 by 5
    // ends at 15; an end that is still missing is the value left by the animations before this
    // one.
    if (from.isNone())
        from = by.isNone() || to.isNone() ? values.value(animation.keyPath) : changedBy(to, by, -1);
    if (to.isNone())
        to = by.isNone() ? values.value(animation.keyPath) : changedBy(from, by, 1);
    values.setValue(animation.keyPath, mixed(from, to, moment.part));
}

void apply(const CASpringAnimation& animation, Moment moment, LayerValues& values)
{
    const auto spring = PureSpring::Spring::make(animation.mass, animation.stiffness, animation.damping);
    const PureSpring::SpringState start{1, -animation.initialVelocity}; // the way still to go
    const PureSpring::SpringState rest = spring->state(start, moment.part * animation.timing.duration);
    // Once settled it stands exactly at its end, so that text on it is sharp.
    constexpr double tolerance = 0.0001;
    // The displacement is also small whenever the spring swings through its end, so the velocity
    // has to be small as well. Until then the part may exceed 1, which is the overshoot.
    const bool isSettled
        = std::abs(rest.displacement) < tolerance && std::abs(rest.velocity) < tolerance * spring->naturalFrequency();
    apply(CABasicAnimation{animation.keyPath, animation.fromValue, animation.toValue},
        {isSettled ? 1 : 1 - rest.displacement}, values);
}

/// A place among the stops of a keyframe animation: `part` of the way from one to the next.
struct Place {
    std::size_t stop;
    double part;
};

Place placeAt(const CAKeyframeAnimation& animation, std::size_t stops, double time)
{
    const std::vector<double>& times = animation.keyTimes;
    const bool isDiscrete = animation.calculationMode == CalculationMode::discrete;
    const std::size_t last = stops - 1;
    Place place{0, 0};
    // keyTimes count only if there is one for each stop; otherwise the stops are spread evenly.
    if (times.size() == stops) {
        const auto next = std::upper_bound(times.begin(), times.end(), time + tiny); // the last of equal times
        if (next == times.begin())
            return place;
        place.stop = next - times.begin() - 1;
        // tiny may pick a stop that lies just ahead, which would give a part below 0.
        if (next != times.end())
            place.part = std::max(0.0, (time - times[place.stop]) / (*next - times[place.stop]));
    } else {
        // With 5 stops, time 0.6 makes 2.4 steps: 0.4 of the way from stop 2 to stop 3. Discrete
        // stops have 5 equal slots instead of 4 ways between them, so 0.6 shows stop 3.
        const double steps = std::clamp(time + tiny, 0.0, 1.0) * double(isDiscrete ? stops : last);
        place.stop = std::min(std::size_t(steps), last);
        place.part = place.stop == last ? 0 : steps - double(place.stop);
    }
    if (isDiscrete)
        place.part = 0;
    else if (place.stop < animation.timingFunctions.size())
        place.part = animation.timingFunctions[place.stop].at(place.part);
    return place;
}

std::vector<PathSegment> segmentsOf(const CGPath& path)
{
    std::vector<PathSegment> segments;
    CGPoint start;
    CGPoint current;
    for (std::size_t i = 0; i < path.count(); ++i) {
        const auto [verb, points] = path.element(i);
        if (verb == CGPath::Verb::move) {
            // A move makes no segment and so takes no interval: the animation jumps to the new
            // start.
            start = points.back();
        } else if (verb != CGPath::Verb::close) {
            PathSegment& segment = segments.emplace_back(PathSegment{int(points.size()) + 1, {current}});
            std::ranges::copy(points, &segment.points[1]);
        } else if (current != start) {
            segments.push_back({2, {current, start}});
        }
        current = verb == CGPath::Verb::close ? start : points.back();
    }
    return segments;
}

/// Each element takes one interval; one without length is a pause.
CGPath::Spot spotAt(const CAKeyframeAnimation& animation, double time)
{
    const std::vector<PathSegment> segments = segmentsOf(*animation.path);
    if (segments.empty())
        return {animation.path->currentPoint(), 0};
    Place place = placeAt(animation, segments.size() + 1, time);
    if (place.stop == segments.size())
        place = {place.stop - 1, 1};
    const CGPoint point = segments[place.stop].at(place.part);
    // A pause has no direction of its own, so it takes the one at the end of the segment before
    // it. The point has been read already and stays.
    while (place.stop > 0 && segments[place.stop].length() == 0)
        place = {place.stop - 1, 1};
    // Where a control point lies on the end of its curve, the direction shows only just beside it.
    const auto [back, ahead] = segments[place.stop].tangent(std::clamp(place.part, 0.0001, 0.9999));
    return {point, std::atan2(ahead.y - back.y, ahead.x - back.x)};
}

void apply(const CAKeyframeAnimation& animation, Moment moment, LayerValues& values)
{
    if (animation.path && !animation.path->isEmpty()) {
        const bool isPaced = animation.calculationMode == CalculationMode::paced;
        // Paced motion does not go through placeAt, so keyTimes and timingFunctions have no effect
        // on it.
        const CGPath::Spot spot = isPaced ? animation.path->spotAt(moment.part) : spotAt(animation, moment.part);
        values.setValue(animation.keyPath, spot.point);
        if (animation.rotatesAlong)
            values.setValue({CALayer::transformKey, KeyPath::Part::rotationZ}, spot.angle);
    } else if (!animation.values.empty()) {
        const auto [stop, part] = placeAt(animation, animation.values.size(), moment.part);
        const LayerValue& from = animation.values[stop];
        // At the last stop part is 0, and there is no value after it to mix with.
        values.setValue(animation.keyPath, part == 0 ? from : mixed(from, animation.values[stop + 1], part));
    }
}

void apply(const CATransition&, Moment, LayerValues&)
{
    // It blends pictures, not values.
}

void apply(const CAAnimation& animation, double time, bool isEnd, LayerValues& values);

void apply(const CAAnimationGroup& group, Moment moment, LayerValues& values)
{
    // The bent part of the group drives the children's time, so its curve, repeats and way back
    // act on all of them together. In a held group of 2 s, a child that ends at 2 still counts
    // because of isEnd.
    for (const CAAnimation& animation : group.animations)
        apply(animation, moment.part * group.timing.duration, moment.isEnd, values);
}

void apply(const CAAnimation& animation, double time, bool isEnd, LayerValues& values)
{
    if (const std::optional<Moment> moment = momentAt(animation.timing(), time, isEnd)) {
        std::visit(
            [&](const auto& kind) { apply(kind, *moment, values); }, static_cast<const CAAnimationChoice&>(animation));
    }
}

}

LayerValues LayerNode::shown(double time) const
{
    LayerValues result = values;
    for (const auto& animation : animations)
        apply(animation->animation, time, false, result);
    return result;
}

bool concerns(const CAAnimation& animation, const LayerPropertyInfo& property)
{
    if (const auto* group = std::get_if<CAAnimationGroup>(&animation)) {
        return std::ranges::any_of(
            group->animations, [&](const CAAnimation& child) { return concerns(child, property); });
    }
    if (const auto* keyframes = std::get_if<CAKeyframeAnimation>(&animation)) {
        // Properties are told apart by address, so each must exist only once. Turning along the
        // path writes the transform as well.
        return &keyframes->keyPath.property() == &property
            || (keyframes->rotatesAlong && &property == &CALayer::transformKey);
    }
    if (const auto* spring = std::get_if<CASpringAnimation>(&animation))
        return &spring->keyPath.property() == &property;
    const auto* basic = std::get_if<CABasicAnimation>(&animation);
    return basic && &basic->keyPath.property() == &property;
}

CAAnimation settled(CAAnimation animation, double time, double duration)
{
    CAMediaTiming& timing = animation.timing();
    // A begin of 0 stands for now. Only the outermost animation gets it; children of a group keep
    // theirs, which count in the group's time.
    if (timing.beginTime == 0)
        timing.beginTime = time;
    if (timing.removedOnCompletion) { // then nothing is held either
        const bool before = timing.fillMode == FillMode::backwards || timing.fillMode == FillMode::both;
        timing.fillMode = before ? FillMode::backwards : FillMode::removed;
    }
    settleDurations(animation, duration);
    return animation;
}

std::optional<double> partAt(const CAMediaTiming& timing, double time)
{
    const std::optional<Moment> moment = momentAt(timing, time, false);
    return moment ? std::optional(moment->part) : std::nullopt;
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
    // Nothing can come sooner, so the shown values need not be worked out.
    if (next <= time)
        return time;
    const LayerValues shown = node.shown(time);
    // An animation of this very layer may still bring it into view, so its next change counts even
    // now.
    if (shown.get(CALayer::hiddenKey) || shown.get(CALayer::opacityKey) <= 0)
        return next; // what moves in there does not show
    if (node.mask)
        next = std::min(next, nextChange(*node.mask, time, lag));
    // A kind with a nextChange of its own has to answer for the sublayers too, as they are not
    // asked here.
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

}
