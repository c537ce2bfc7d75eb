#pragma once

#include "Core/Task.h"
#include "OrvaneExport/Films/AnimationPlan.h"
#include "OrvaneLayers/ImageLoading.h"
#include "OrvaneModel/Slide.h"

#include <memory>
#include <stdexcept>
#include <vector>

namespace Orvane {

/// Makes still pictures and films of slides without showing them.
class SlideExporter {
public:
    class Failure : public std::runtime_error {
    public:
        enum class Kind { writeFailed, invalidSize, imageUnavailable, invalidTiming, cancelled };
        Failure(Kind kind, const QString& sentence)
            : std::runtime_error(sentence.toStdString())
            , m_kind(kind)
        {
        }
        Kind kind() const { return m_kind; }

    private:
        Kind m_kind;
    };

    /// Slides of `size` points at `scale` pixels a point; throws `invalidSize` unless all are above 0.
    SlideExporter(std::shared_ptr<const ImageLoading> images, CGSize size, double scale);

    /// A picture of each step, `offset` seconds after the step began.
    std::vector<CGImage> stepPictures(const Slide& slide, double offset) const;
    /// The picture of the slide's page step alone, as a rule its last; the steps before it are gone through, but not
    /// painted.
    CGImage finalPicture(const Slide& slide, double offset) const;
    /// Pictures of the first step at several moments after the entrance began, in any order.
    std::vector<CGImage> timedPictures(const Slide& slide, const std::vector<double>& times) const;

    /// Plays the slide's entrance and all its steps, and hands each frame to each writer. When one of them throws, all
    /// are cancelled and its error is passed on.
    AnimationPlan exportAnimation(const Slide& slide, const AnimationTiming& timing, const AnimationView& view,
        const AnimationWriters& writers) const;
    /// The same film, made by a task that lets everybody else work between its frames. Cancelling the task cancels the
    /// writers and reports `cancelled`. It needs this exporter no more.
    using AnimationOutcome = std::variant<std::exception_ptr, AnimationPlan>;
    Platform::Task exportAnimationInRealTime(const Slide& slide, const AnimationTiming& timing,
        const AnimationView& view, const AnimationWriters& writers,
        std::function<void(const AnimationOutcome&)> report) const;
    /// Whether the slide moves by tasks or clips, and not by animations alone. Either way of filming it shows them.
    bool needsRealTime(const Slide& slide) const;

    // Each of these throws `writeFailed` and then leaves an older file as it was.
    static void writePNG(const CGImage& image, const QString& path);
    static void writeJPEG(const CGImage& image, const QString& path, double quality);
    /// A page for each picture, filled by it.
    static void writePDF(const std::vector<CGImage>& images, const QString& path, CGSize pageSize);

private:
    std::shared_ptr<const ImageLoading> m_images;
    CGSize m_size;
    double m_scale;
};

}
