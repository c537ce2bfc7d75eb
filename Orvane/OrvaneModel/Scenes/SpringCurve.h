#pragma once

namespace Orvane {

/// The motion of a spring over a distance of 1, for a scene that draws it and times it.
class SpringCurve {
public:
    /// Mass and stiffness are above 0, damping is not below. `initialVelocity` is in distances per second, toward the
    /// end.
    SpringCurve(double mass, double stiffness, double damping, double initialVelocity);

    /// How much of the way is left. Not a number when no spring can have these values.
    double value(double time) const;
    /// The first moment of a grid, from 0 to `limit` in steps of `step` seconds, from which on the rest of the way
    /// stays within `epsilon`.
    double settleTime(double epsilon, double step, double limit) const;

    double mass() const { return m_mass; }
    double stiffness() const { return m_stiffness; }
    double damping() const { return m_damping; }
    double initialVelocity() const { return m_initialVelocity; }
    bool operator==(const SpringCurve&) const = default;

private:
    double m_mass;
    double m_stiffness;
    double m_damping;
    double m_initialVelocity;
};

}
