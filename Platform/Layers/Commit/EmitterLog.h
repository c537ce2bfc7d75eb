#pragma once

#include "Layers/CAEmitterLayer.h"
#include "Layers/Frames/FrameBuilder.h"

namespace Platform {

/// What an emitter did until now, and does from now on unless it is changed: enough to say where each particle is at
/// any moment, without a step in between.
class EmitterLog {
public:
    /// From `time` on the emitter does as `node` says; what it did before stays.
    void follow(const LayerNode& node, double time);

    /// The particles of one cell, in the order of their births.
    struct Swarm {
        CGImage picture;
        std::vector<FrameBuilder::Particle> particles;
    };
    std::vector<Swarm> swarmsAt(double time) const;
    /// `time` while some live or are to be born, else infinity.
    double nextChange(double time, double lag) const;

private:
    /// Where particles are born.
    struct Source {
        EmitterShape shape;
        EmitterMode mode;
        CGPoint position;
        CGSize size;
    };
    /// The emitter at one moment. Between two of them its rate and place change evenly, after the last they stay.
    struct Sample {
        double time;
        double rate;
        double births; ///< the integral of the rate until then, which a cell multiplies with its own
        Source source;
    };
    /// A cell for as long as the emitter has it.
    struct Career {
        CAEmitterCell cell;
        std::uint64_t number;
        double firstBirths; ///< of the emitter, when it came and when it went
        double lastBirths;
        double end;
    };

    static Sample sampleOf(const LayerNode& node, double time);
    static std::optional<FrameBuilder::Particle> particleOf(
        const CAEmitterCell& cell, const Sample& birth, double time, std::uint64_t seed);
    void plan(const LayerNode& node, double time);
    void setCells(const std::vector<CAEmitterCell>& cells, double time);
    void forgetBefore(double time);
    Sample sampleAt(double time) const;
    Sample sampleAtBirth(double births) const;

    std::uint64_t m_seed = 0;
    std::uint64_t m_lastNumber = 0;
    std::vector<Sample> m_samples;
    std::vector<Career> m_careers; // in drawing order
};

}
