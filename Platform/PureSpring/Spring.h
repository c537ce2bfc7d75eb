#pragma once

#include <QHashFunctions>
#include <optional>

namespace PureSpring {

/// Where a free spring is: its distance from rest, and how fast that changes.
struct SpringState {
    double displacement = 0;
    double velocity = 0;

    bool operator==(const SpringState&) const = default;
};

/// What time does to a free spring: displacement' = m11 · displacement + m12 · velocity, and velocity' likewise with
/// the second row.
struct SpringTransition {
    double m11 = 1;
    double m12 = 0;
    double m21 = 0;
    double m22 = 1;

    bool operator==(const SpringTransition&) const = default;
};

/// A mass on a damped spring. All answers are exact functions of time, in seconds and radians; a time that is not a
/// number gives answers that are none.
class Spring {
public:
    /// None unless mass and stiffness are above 0, damping is not below, and all of them and their quotients are
    /// finite.
    static std::optional<Spring> make(double mass, double stiffness, double damping);
    /// A mass of 1 that swings once in `duration` when nothing damps it. `bounce` 0 comes to rest without swinging
    /// over, 1 never rests, and below 0 it creeps. A duration that is none counts as a nanosecond.
    static Spring fromDuration(double duration, double bounce);

    double mass() const { return m_mass; }
    double stiffness() const { return m_stiffness; }
    double damping() const { return m_damping; }
    double naturalFrequency() const;
    /// Below 1 it swings, at 1 and above it does not.
    double dampingRatio() const;

    /// From the start to `time`; before the start nothing has changed.
    SpringTransition transition(double time) const;
    SpringState state(const SpringState& start, double time) const;

    /// The motion that starts at 0 with `initialVelocity` and comes to rest at `target`.
    double position(double target, double initialVelocity, double time) const;
    double velocity(double target, double initialVelocity, double time) const;

    /// When the motion from 0 to 1 stays within `tolerance` of its end, in place and speed. Without damping it never
    /// does: then four swings.
    double settlingDuration(double initialVelocity = 0, double tolerance = 0.0001) const;

    bool operator==(const Spring&) const = default;
    friend size_t qHash(const Spring& spring, size_t seed = 0) noexcept
    {
        return qHashMulti(seed, spring.m_mass, spring.m_stiffness, spring.m_damping);
    }

private:
    Spring(double mass, double stiffness, double damping)
        : m_mass(mass)
        , m_stiffness(stiffness)
        , m_damping(damping)
    {
    }
    double decayRate() const { return m_damping / (2 * m_mass); }

    double m_mass;
    double m_stiffness;
    double m_damping;
};

}
