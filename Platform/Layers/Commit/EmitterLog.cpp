/*
 * Works out where an emitter's particles are at a given moment from a record of its rate and
 * place, without moving them step by step. follow writes the record: plan samples the node from
 * now on, setCells notes at which count of births cells came and went, and forgetBefore drops what
 * can no longer show. swarmsAt reads it: from a time to a range of births, from a birth to its
 * moment, from there to the particle. Chance comes from seeds alone, so a particle keeps its
 * traits from frame to frame. follow has to run before the queries, which need at least one
 * sample.
 */
#include "Layers/Commit/EmitterLog.h"

#include <numbers>

namespace Platform {

namespace {

using std::numbers::pi;
constexpr double never = std::numeric_limits<double>::infinity();
constexpr double kept = 10; // seconds for which late copies may still show the past

/// Numbers from 0 to 1 that depend on the seed alone.
class Dice {
public:
    explicit Dice(std::uint64_t seed)
        : m_state(seed)
    {
    }
    double roll()
    {
        // This is SplitMix64: the state moves by a fixed step and is then scrambled. The top 53
        // bits fit a double exactly, so the result can be 0 but never 1.
        std::uint64_t z = m_state += 0x9E3779B97F4A7C15;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return double((z ^ (z >> 31)) >> 11) * 0x1p-53;
    }
    double around(double middle, double range) { return middle + (roll() - 0.5) * range; }

private:
    std::uint64_t m_state;
};

// The upper bound of what particleOf can roll: lifetime 3 with a range of 2 gives 4. A negative
// range spreads just as far, hence abs.
double longestLife(const CAEmitterCell& cell)
{
    return cell.lifetime + std::abs(cell.lifetimeRange) / 2;
}

/// A place on the edge of a box around 0, all parts of the edge being equally likely.
CGPoint onEdge(CGSize size, Dice& dice)
{
    // Width and height count once, as side picks between opposite edges. In a box of 30 × 10, a
    // way of 20 lands at x = 5 on y = ±5, and 35 at y = 0 on x = ±15.
    const double way = dice.roll() * (size.width + size.height);
    const double side = dice.roll() < 0.5 ? -0.5 : 0.5;
    if (way < size.width)
        return {way - size.width / 2, side * size.height};
    return {side * size.width, way - size.width - size.height / 2};
}

CGPoint offsetOf(EmitterShape shape, EmitterMode mode, CGSize size, Dice& dice)
{
    switch (shape) {
    case EmitterShape::point:
        return {};
    case EmitterShape::line:
        return {dice.around(0, size.width), 0};
    case EmitterShape::rectangle:
        if (mode == EmitterMode::outline)
            return onEdge(size, dice);
        return {dice.around(0, size.width), dice.around(0, size.height)};
    case EmitterShape::circle:
        break;
    }
    const double angle = dice.roll() * 2 * pi;
    // The root spreads births evenly over the disc: a roll of 0.25 gives half the radius, within
    // which lies a quarter of the area.
    const double part = mode == EmitterMode::outline ? 1 : std::sqrt(dice.roll());
    return CGPoint{std::cos(angle), std::sin(angle)} * (part * std::min(size.width, size.height) / 2);
}

bool movesBirths(const CAAnimation& animation)
{
    return concerns(animation, CAEmitterLayer::birthRateKey) || concerns(animation, CAEmitterLayer::emitterPositionKey)
        || concerns(animation, CAEmitterLayer::emitterSizeKey);
}

}

void EmitterLog::follow(const LayerNode& node, double time)
{
    m_seed = node.seed;
    // The order matters: setCells reads the births at `time`, which plan has just brought up to
    // date, and forgetBefore looks at the careers setCells has ended.
    plan(node, time);
    const auto cells = node.values.get(CAEmitterLayer::emitterCellsKey);
    setCells(cells ? *static_cast<const std::vector<CAEmitterCell>*>(cells.get()) : std::vector<CAEmitterCell>(), time);
    forgetBefore(time - kept);
}

EmitterLog::Sample EmitterLog::sampleOf(const LayerNode& node, double time)
{
    using Emitter = CAEmitterLayer;
    const LayerValues shown = node.shown(time);
    const Source source{shown.get(Emitter::emitterShapeKey), shown.get(Emitter::emitterModeKey),
        shown.get(Emitter::emitterPositionKey), shown.get(Emitter::emitterSizeKey)};
    // A negative rate would let births fall, but sampleAtBirth searches them as a sorted row. They
    // are summed later, in plan.
    return {time, std::max(0.0, shown.get(Emitter::birthRateKey)), 0, source};
}

/// Replaces what was to come after `time` by what `node` makes of it.
void EmitterLog::plan(const LayerNode& node, double time)
{
    constexpr double step = 1 / 60.0;
    constexpr double farthest = 120; // an endless animation of the rate is followed for this long
    std::vector<double> turns{time};
    for (const auto& animation : node.animations) {
        if (!movesBirths(animation->animation))
            continue;
        const double begin = animation->animation.timing().beginTime;
        // At time 7, an endless animation begun at 5 is followed up to 127; from there on the last
        // sample stands.
        for (const double turn : {begin, std::min(endOf(*animation), std::max(begin, time) + farthest)}) {
            if (turn > time)
                turns.push_back(turn);
        }
    }
    std::ranges::sort(turns);

    if (!m_samples.empty()) {
        // Taken before the later samples go, since it is interpolated towards the next one. It
        // ends the old course at `time`; the new course starts with a second sample at the same
        // time, so a jump stays a jump.
        const Sample last = sampleAt(time);
        std::erase_if(m_samples, [time](const Sample& sample) { return sample.time > time; });
        if (m_samples.back().time < time)
            m_samples.push_back(last);
    }
    const auto add = [&](Sample sample, double at) {
        sample.time = at;
        if (!m_samples.empty()) {
            const Sample& last = m_samples.back();
            // The area under a straight line: a rate going from 2 to 4 within 0.5 s adds 1.5
            // births.
            sample.births = last.births + (at - last.time) * (last.rate + sample.rate) / 2;
        }
        m_samples.push_back(sample);
    };
    for (std::size_t i = 0; i + 1 < turns.size(); ++i) {
        const double length = turns[i + 1] - turns[i];
        // A stretch of 0.04 s makes 2.4 steps, rounded up to 3 of equal length. Two turns at the
        // same time make none.
        const int steps = int(std::ceil(length / step));
        for (int k = 0; k < steps; ++k)
            add(sampleOf(node, turns[i] + length * k / steps), turns[i] + length * k / steps);
        if (steps > 0) // just before the turn, where the rate may jump
            add(sampleOf(node, turns[i + 1] - 1e-6), turns[i + 1]);
    }
    add(sampleOf(node, turns.back()), turns.back());
}

void EmitterLog::setCells(const std::vector<CAEmitterCell>& cells, double time)
{
    const double births = sampleAt(time).births;
    std::vector<Career> present;
    for (const CAEmitterCell& cell : cells) {
        // An equal cell keeps its career, and with it the number and first births that its
        // particles are computed from. It is taken out at once, so that a second equal cell cannot
        // claim the same career.
        const auto known = std::ranges::find_if(
            m_careers, [&](const Career& career) { return career.end == never && career.cell == cell; });
        if (known != m_careers.end()) {
            present.push_back(*known);
            m_careers.erase(known);
        } else {
            present.push_back({cell, ++m_lastNumber, births, never, never});
        }
    }
    for (Career& gone : m_careers) {
        if (gone.end == never) {
            gone.end = time;
            gone.lastBirths = births;
        }
    }
    m_careers.insert(m_careers.end(), present.begin(), present.end());
}

void EmitterLog::forgetBefore(double time)
{
    std::erase_if(m_careers, [time](const Career& career) { return career.end + longestLife(career.cell) < time; });
    double longest = 0;
    for (const Career& career : m_careers)
        longest = std::max(longest, longestLife(career.cell));
    // The last sample at or before the limit has to stay, as sampleAt starts from it. With `time`
    // 90 and a longest life of 4, that is the last one up to 86.
    const auto needed = std::ranges::upper_bound(m_samples, time - longest, {}, &Sample::time);
    if (needed - m_samples.begin() > 1)
        m_samples.erase(m_samples.begin(), needed - 1);
}

EmitterLog::Sample EmitterLog::sampleAt(double time) const
{
    const auto next = std::ranges::upper_bound(m_samples, time, {}, &Sample::time);
    if (next == m_samples.begin())
        return m_samples.front();
    Sample sample = next[-1];
    const double since = time - sample.time;
    const double before = sample.rate;
    if (next != m_samples.end()) {
        const double part = since / (next->time - sample.time);
        sample.rate = std::lerp(sample.rate, next->rate, part);
        sample.source.position = sample.source.position + (next->source.position - sample.source.position) * part;
        sample.source.size.width = std::lerp(sample.source.size.width, next->source.size.width, part);
        sample.source.size.height = std::lerp(sample.source.size.height, next->source.size.height, part);
    }
    sample.time = time;
    sample.births += since * (before + sample.rate) / 2;
    return sample;
}

EmitterLog::Sample EmitterLog::sampleAtBirth(double births) const
{
    // During a pause births stand still, and of samples with equal births the last is taken, where
    // they resume. `births` must not lie below those of the first sample, or there is no next[-1].
    const auto next = std::ranges::upper_bound(m_samples, births, {}, &Sample::births);
    const Sample& last = next[-1];
    const double rest = births - last.births;
    if (rest <= 0)
        return last;
    const double slope = next == m_samples.end() ? 0 : (next->rate - last.rate) / (next->time - last.time);
    // rate · t + slope · t² / 2 = rest, solved so that a slope of 0 is no special case
    const double root = std::sqrt(std::max(0.0, last.rate * last.rate + 2 * slope * rest));
    // With rate 2, slope 4 and a rest of 1.5 the root is 4 and the time 3 / 6 = 0.5 s.
    return sampleAt(last.time + 2 * rest / (last.rate + root));
}

std::optional<FrameBuilder::Particle> EmitterLog::particleOf(
    const CAEmitterCell& cell, const Sample& birth, double time, std::uint64_t seed)
{
    // The rolls below come in a fixed order. Moving one, or adding one in between, changes the
    // look of particles already on show.
    Dice dice(seed);
    const double age = time - birth.time;
    const double life = dice.around(cell.lifetime, cell.lifetimeRange);
    const double scale = dice.around(cell.scale, cell.scaleRange) + cell.scaleSpeed * age;
    const double alpha = cell.color.alpha + cell.alphaSpeed * age;
    if (age < 0 || age >= life || scale <= 0 || alpha <= 0)
        return {};

    // This is the source at the moment of birth, so an emitter that moves on leaves its particles
    // behind.
    const auto [shape, mode, position, size] = birth.source;
    const double fromAxis = shape == EmitterShape::line ? -pi / 2 : 0;
    const double direction = dice.around(cell.emissionLongitude, cell.emissionRange) + fromAxis;
    const double way = dice.around(cell.velocity, cell.velocityRange) * age;
    const double spin = dice.around(cell.spin, cell.spinRange);
    const CGPoint start = position + offsetOf(shape, mode, size, dice);
    const auto part = [age](double first, double speed) { return std::clamp(first + speed * age, 0.0, 1.0); };
    return FrameBuilder::Particle{
        .center{
            start.x + way * std::cos(direction) + cell.xAcceleration * age * age / 2,
            start.y + way * std::sin(direction) + cell.yAcceleration * age * age / 2,
        },
        .scale = scale,
        .angle = spin * age,
        .color = CGColor::rgb(part(cell.color.red, cell.redSpeed), part(cell.color.green, cell.greenSpeed),
            part(cell.color.blue, cell.blueSpeed), std::min(alpha, 1.0)),
    };
}

std::vector<EmitterLog::Swarm> EmitterLog::swarmsAt(double time) const
{
    std::vector<Swarm> swarms;
    const double births = sampleAt(time).births;
    for (const Career& career : m_careers) {
        const CAEmitterCell& cell = career.cell;
        const double last = std::min(births, career.lastBirths);
        const double first = std::max(sampleAt(time - longestLife(cell)).births, career.firstBirths);
        if (!cell.contents || cell.birthRate <= 0 || first > last)
            continue;
        // With a birthRate of 10, firstBirths 2, first 2.5 and last 3, the indices run from 5 to
        // 10. Index 10 is born at 3 or later and is skipped below: rounding down makes the range
        // slightly too wide at its ends.
        const auto indexAt = [&](double count) { return std::uint64_t((count - career.firstBirths) * cell.birthRate); };
        Swarm& swarm = swarms.emplace_back(Swarm{cell.contents, {}});
        for (std::uint64_t index = indexAt(first); index <= indexAt(last); ++index) {
            // Made of emitter, career and index but not of the time; overflow just wraps around.
            // The inverted seed gives the moment of birth a roll apart from those in particleOf.
            const std::uint64_t seed = (m_seed * 0xD1342543DE82EF95 + career.number) * 0xAF251AF3B0F025B5 + index;
            // Each has its turn, but not on the beat.
            const double born = career.firstBirths + (double(index) + Dice(~seed).roll()) / cell.birthRate;
            if (born < first || born >= last)
                continue;
            if (const auto particle = particleOf(cell, sampleAtBirth(born), time, seed))
                swarm.particles.push_back(*particle);
        }
    }
    return swarms;
}

double EmitterLog::nextChange(double time, double lag) const
{
    const Sample& plan = m_samples.back();
    const bool moves = std::ranges::any_of(m_careers, [&](const Career& career) {
        const CAEmitterCell& cell = career.cell;
        if (cell.birthRate <= 0 || !cell.contents)
            return false;
        if (career.end == never && plan.rate > 0)
            return true;
        const bool any = std::min(career.lastBirths, plan.births) > career.firstBirths;
        // With a plan that ends at 8, a life of 2 and a lag of 1, the last particle may show until
        // 11.
        return any && time < std::min(career.end, plan.time) + longestLife(cell) + lag;
    });
    return moves ? time : never;
}

}
