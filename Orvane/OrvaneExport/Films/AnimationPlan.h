#pragma once

#include "Graphics/CGImage.h"
#include "OrvaneExport/AnimationFraming.h"

#include <variant>

namespace Orvane {

/// What of a slide a film shows.
namespace AnimationCrop {
inline constexpr double defaultMargin = 0.03;
/// What its demonstration draws on.
struct Demo {
    double margin = defaultMargin; ///< on every side, as a fraction of the subject's longer side
    bool operator==(const Demo&) const = default;
};
struct Slide {
    bool operator==(const Slide&) const = default;
};
using Any = std::variant<Demo, Slide>;
}

struct AnimationView {
    AnimationCrop::Any crop;
    bool showsWords = true;
    // These two count only where a demonstration is cropped.
    std::optional<CGSize> pixelSize{}; ///< without one, that of the exporter's pictures
    bool fitsFrameToPart = false; ///< the frame shrinks to the subject's proportions

    static AnimationView slide() { return {AnimationCrop::Slide{}, true}; }
    static AnimationView demo() { return {AnimationCrop::Demo{}, false}; }
    bool operator==(const AnimationView&) const = default;
};

class AnimationTiming {
public:
    /// Throws `invalidTiming` unless both are above 0, and the frames of a step can be counted.
    AnimationTiming(int framesPerSecond, double stepSeconds);

    int framesPerSecond() const { return m_framesPerSecond; }
    double stepSeconds() const { return m_stepSeconds; }
    int framesPerStep() const { return std::max(1, int(std::lround(m_framesPerSecond * m_stepSeconds))); }
    bool operator==(const AnimationTiming&) const = default;

private:
    int m_framesPerSecond;
    double m_stepSeconds;
};

/// What a film will be; its writers are told before the first frame.
struct AnimationPlan {
    QString slideID;
    int steps;
    AnimationTiming timing;
    int pixelWidth;
    int pixelHeight;
    std::optional<AnimationFraming> framing{}; ///< none for the whole slide

    qint64 frameCount() const { return qint64(steps) * timing.framesPerStep(); }
    double duration() const { return double(frameCount()) / timing.framesPerSecond(); }
    bool operator==(const AnimationPlan&) const = default;
};

struct AnimationFrame {
    CGImage image;
    qint64 index; ///< from 0, through all steps
    int step;
};

/// Takes the frames of a film: `begin`, `append` for each in order, `finish`. These may throw.
class AnimationFrameWriter {
public:
    virtual ~AnimationFrameWriter() = default;
    virtual void begin(const AnimationPlan& plan) = 0;
    virtual void append(const AnimationFrame& frame) = 0;
    virtual void finish() { }
    /// Gives up what is under way. May come at any point, even before `begin` or after `finish`.
    virtual void cancel() noexcept { }

protected:
    /// Throws `imageUnavailable` for a frame without any.
    static const QImage& pixelsOf(const AnimationFrame& frame);
};

using AnimationWriters = std::vector<std::shared_ptr<AnimationFrameWriter>>;

}
