/*
 * Checks which particles an emitter shows at a given time, without rendering anything. A Trial
 * commits the layer's values and animations to an EmitterLog, which can then be asked for any
 * moment, in any order. Later commits change the births from then on, while particles already born
 * live out their time. The tests compare counts, places, sizes and colours with values worked out
 * from rate, lifetime and age.
 */
#include "Layers/CAEmitterLayer.h"
#include "Layers/Commit/EmitterLog.h"

#include <gtest/gtest.h>
#include <numbers>

using namespace Platform;

namespace {

constexpr double pi = std::numbers::pi;
constexpr double infinity = std::numeric_limits<double>::infinity();

// A cell with a plain white picture; a test sets only those other properties that it is about.
CAEmitterCell dot(double rate, double lifetime)
{
    QImage picture(4, 4, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::white);
    return {.contents = CGImage(picture), .birthRate = rate, .lifetime = lifetime};
}

/// An emitter and its log, without a tree.
struct Trial {
    std::shared_ptr<CAEmitterLayer> layer = std::make_shared<CAEmitterLayer>();
    EmitterLog log;

    explicit Trial(std::vector<CAEmitterCell> cells) { layer->setCells(std::move(cells)); }

    // Hands the layer's present values to the log, as of the given time. A test that changes the
    // layer has to call this again before the log knows of it. The animations given here start at
    // that time.
    void commit(double time, const std::vector<CAAnimation>& animations = {})
    {
        LayerNode node;
        node.kind = &layer->kind();
        node.values = layer->values();
        // The same seed in each commit makes chance repeat itself, so particles of different
        // commits and trials can be compared.
        node.seed = 5;
        for (const CAAnimation& animation : animations) {
            node.animations.push_back(std::make_shared<const CommittedAnimation>(
                CommittedAnimation{.animation = settled(animation, time, 0.25), .added = time}));
        }
        log.follow(node, time);
    }
    // Joins the particles of all swarms into one list. Asking does not change the log.
    std::vector<FrameBuilder::Particle> particlesAt(double time) const
    {
        std::vector<FrameBuilder::Particle> all;
        for (const EmitterLog::Swarm& swarm : log.swarmsAt(time))
            all.insert(all.end(), swarm.particles.begin(), swarm.particles.end());
        return all;
    }
    std::size_t countAt(double time) const { return particlesAt(time).size(); }
};

// Flattens each particle to five numbers, so that whole moments can be compared with one ==.
std::vector<double> placesOf(const std::vector<FrameBuilder::Particle>& particles)
{
    std::vector<double> places;
    for (const auto& [center, scale, angle, color] : particles)
        places.insert(places.end(), {center.x, center.y, scale, angle, color.alpha});
    return places;
}

}

TEST(Emitter, showsEachMomentTheSameAtEveryVisit)
{
    CAEmitterCell cell = dot(40, 2);
    cell.velocity = 30;
    cell.velocityRange = 10;
    cell.emissionRange = 2 * pi;
    cell.lifetimeRange = 1;
    cell.spinRange = 3;
    Trial trial({cell});
    trial.layer->setEmitter(EmitterShape::rectangle, {50, 50}, {20, 20});
    trial.commit(10);
    const std::vector<double> seen = placesOf(trial.particlesAt(13));
    // 40 births a second living about two seconds give around 80 particles; more than 60 is enough
    // to make the comparison worth something.
    EXPECT_GT(seen.size(), 5 * 60u);
    // Looks far ahead and then back, to show that an answer does not depend on what was asked
    // before.
    trial.particlesAt(40);
    EXPECT_EQ(placesOf(trial.particlesAt(13)), seen);

    trial.layer->setBirthRate(0);
    trial.commit(13);
    EXPECT_EQ(placesOf(trial.particlesAt(13)), seen) << "the living go on";
    CAEmitterCell other = cell;
    other.birthRate = 7;
    trial.layer->setBirthRate(1);
    // The new cell goes in front of the old one, so the old particles have to be matched by their
    // cell and not by its place in the list.
    trial.layer->setCells({other, cell});
    trial.commit(13);
    EXPECT_EQ(placesOf(trial.particlesAt(13)), seen) << "a cell keeps its particles when others join";

    Trial again({cell});
    again.layer->setEmitter(EmitterShape::rectangle, {50, 50}, {20, 20});
    again.commit(500);
    const std::vector<double> later = placesOf(again.particlesAt(503));
    ASSERT_EQ(later.size(), seen.size());
    // Started at 500 and not at 10, the emitter must look the same after three seconds; the
    // tolerance allows for the digits lost in larger times.
    for (std::size_t i = 0; i < seen.size(); ++i)
        EXPECT_NEAR(later[i], seen[i], 1e-6) << "nothing but the time since the beginning counts";
}

TEST(Emitter, countsBirthsByTheIntegralOfTheRates)
{
    // Keeps the last value after the end, so the burst stays at zero. The constant animation lacks
    // this, and the layer's own rate of 0 returns after three seconds.
    const CAMediaTiming held{.duration = 2, .fillMode = FillMode::both, .removedOnCompletion = false};
    // Full rate for one second, then a fall to zero over the next: 100 births and then 50. At 1.5
    // seconds the falling half has given 37.5, which makes 137.5.
    const CAKeyframeAnimation burst{
        .keyPath = CAEmitterLayer::birthRateKey, .values{1, 1, 0}, .keyTimes{0, 0.5, 1}, .timing = held};
    const CABasicAnimation constant{
        .keyPath = CAEmitterLayer::birthRateKey, .fromValue = 1, .toValue = 1, .timing{.duration = 3}};
    const struct {
        const char* what;
        double rate;
        std::vector<CAAnimation> animations;
        std::vector<std::pair<double, double>> moments; ///< seconds since the commit, number of births until then
    } cases[]{
        {"steady", 1, {}, {{-1, 0}, {0, 0}, {1, 100}, {2.5, 250}}},
        {"silent", 0, {}, {{5, 0}}},
        {"burst", 0, {burst}, {{0.5, 50}, {1, 100}, {1.5, 137.5}, {9, 150}}},
        {"as long as an animation lasts", 0, {constant}, {{1, 100}, {3, 300}, {9, 300}}},
    };
    for (const auto& [what, rate, animations, moments] : cases) {
        // With a lifetime of 1000 seconds none dies during the test, so the number alive is the
        // number of births.
        Trial trial({dot(100, 1000)});
        trial.layer->setBirthRate(rate);
        trial.commit(10, animations);
        for (const auto& [after, births] : moments)
            EXPECT_NEAR(double(trial.countAt(10 + after)), births, 1.01) << what << ", " << after;
    }

    Trial trial({dot(100, 1)});
    trial.commit(0);
    trial.layer->setBirthRate(0);
    trial.commit(5);
    EXPECT_NEAR(double(trial.countAt(5)), 100, 1.01);
    // Births stopped at 5 and each lives one second, so at 5.75 only those born after 4.75 are
    // left, a quarter of 100.
    EXPECT_NEAR(double(trial.countAt(5.75)), 25, 1.01) << "the living run out";
    // While something is moving the next change is right now; once the last particle is gone there
    // is none.
    EXPECT_EQ(trial.log.nextChange(5.75, 0), 5.75);
    EXPECT_EQ(trial.countAt(6), 0u);
    EXPECT_EQ(trial.log.nextChange(6, 0), infinity);
    // The second argument is how far copies lag behind: at 6.5 one that is a second late still
    // shows 5.5, when particles were alive.
    EXPECT_EQ(trial.log.nextChange(6.5, 1), 6.5) << "late copies still show some";
}

TEST(Emitter, startsParticlesWhereItWasAtTheirBirth)
{
    const CABasicAnimation across{.keyPath = CAEmitterLayer::emitterPositionKey,
        .fromValue = CGPoint{0, 0},
        .toValue = CGPoint{100, 0},
        .timing{.duration = 10}};
    Trial trial({dot(50, 4)});
    trial.commit(0, {across});
    // The emitter moves 10 a second and particles live for four, so those seen at 8 were born
    // between 4 and 8, at x from 40 to 80. The oldest come first.
    for (const auto& particle : trial.particlesAt(8)) {
        EXPECT_GE(particle.center.x, 40 - 0.01);
        EXPECT_LE(particle.center.x, 80 + 0.01);
    }
    EXPECT_LT(trial.particlesAt(8).front().center.x, 45);
    EXPECT_GT(trial.particlesAt(8).back().center.x, 75);
}

TEST(Emitter, spreadsOverItsShape)
{
    // Without a velocity each particle stays where it was born, so its centre tells its place in
    // the shape.
    CAEmitterCell still = dot(500, 1);
    const struct {
        EmitterShape shape;
        EmitterMode mode;
        bool (*holds)(CGPoint);
    } cases[]{
        {EmitterShape::point, EmitterMode::volume, [](CGPoint p) { return p == CGPoint(); }},
        {EmitterShape::line, EmitterMode::volume, [](CGPoint p) { return std::abs(p.x) <= 50 && p.y == 0; }},
        {EmitterShape::rectangle, EmitterMode::volume,
            [](CGPoint p) { return std::abs(p.x) <= 50 && std::abs(p.y) <= 20; }},
        {EmitterShape::rectangle, EmitterMode::outline,
            [](CGPoint p) {
                // The distances to the nearest upright and level side; on the outline the smaller
                // one has to be zero, and neither may be negative.
                const double x = 50 - std::abs(p.x);
                const double y = 20 - std::abs(p.y);
                return x >= -1e-9 && y >= -1e-9 && std::min(x, y) < 1e-9;
            }},
        {EmitterShape::circle, EmitterMode::volume, [](CGPoint p) { return std::hypot(p.x, p.y) <= 20; }},
        {EmitterShape::circle, EmitterMode::outline,
            [](CGPoint p) { return std::abs(std::hypot(p.x, p.y) - 20) < 1e-9; }},
    };
    for (const auto& [shape, mode, holds] : cases) {
        Trial trial({still});
        // In a size of 100 × 40 the line reaches 50 to either side, while the circle has a radius
        // of 20.
        trial.layer->setEmitter(shape, {0, 0}, {100, 40}, mode);
        trial.commit(0);
        for (const auto& particle : trial.particlesAt(1))
            ASSERT_TRUE(holds(particle.center))
                << int(shape) << ' ' << int(mode) << ": " << particle.center.x << ", " << particle.center.y;
    }
}

TEST(Emitter, fliesAndFadesByAge)
{
    CAEmitterCell cell = dot(1, 4);
    cell.velocity = 10;
    // Over a time t this adds half of -2 × t², the -age² in the check of y below.
    cell.yAcceleration = -2;
    cell.scale = 1;
    cell.scaleSpeed = -0.1;
    cell.spin = 0.5;
    cell.color = CGColor::rgb(1, 0.5, 0, 0.8);
    cell.greenSpeed = -0.2;
    cell.alphaSpeed = -0.1;
    const struct {
        EmitterShape shape;
        double longitude;
        CGPoint direction;
    } cases[]{
        {EmitterShape::point, 0, {1, 0}},
        {EmitterShape::point, pi / 2, {0, 1}},
        {EmitterShape::line, 0, {0, -1}},
        {EmitterShape::line, pi, {0, 1}},
    };
    // For a point, longitude 0 means +x and a quarter turn +y. A line sends its particles across
    // itself, toward -y at longitude 0 and toward +y at half a turn.
    for (const auto& [shape, longitude, direction] : cases) {
        cell.emissionLongitude = longitude;
        Trial trial({cell});
        trial.layer->setEmitter(shape, {0, 0});
        trial.commit(0);
        const FrameBuilder::Particle particle = trial.particlesAt(3).front();
        // The angle grows by 0.5 a second from zero, so it gives the exact age without knowing the
        // moment of birth.
        const double age = particle.angle / 0.5;
        EXPECT_GT(age, 2);
        EXPECT_NEAR(particle.center.x, 10 * age * direction.x, 1e-9);
        EXPECT_NEAR(particle.center.y, 10 * age * direction.y - age * age, 1e-9);
        EXPECT_NEAR(particle.scale, 1 - 0.1 * age, 1e-9);
        // Green would drop below zero after 2.5 seconds and has to stop there, while alpha is
        // still about 0.5 at an age of three.
        EXPECT_NEAR(particle.color.green, std::max(0.0, 0.5 - 0.2 * age), 1e-9);
        EXPECT_NEAR(particle.color.alpha, 0.8 - 0.1 * age, 1e-9);
    }
}
