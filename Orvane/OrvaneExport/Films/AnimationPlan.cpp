/*
 * Checks a film's timing and hands writers the pixels of a frame, throwing the exporter's
 * failures.
 */
#include "OrvaneExport/Films/AnimationPlan.h"

#include "OrvaneExport/SlideExporter.h"

namespace Orvane {

using Failure = SlideExporter::Failure;

AnimationTiming::AnimationTiming(int framesPerSecond, double stepSeconds)
    : m_framesPerSecond(framesPerSecond)
    , m_stepSeconds(stepSeconds)
{
    // Negated as a whole so that a NaN length fails too. The last bound keeps `framesPerStep`
    // within an int.
    if (!(framesPerSecond >= 1 && stepSeconds > 0 && framesPerSecond * stepSeconds < std::numeric_limits<int>::max()))
        throw Failure(
            Failure::Kind::invalidTiming, "A film needs at least one frame a second, and steps of some length.");
}

const QImage& AnimationFrameWriter::pixelsOf(const AnimationFrame& frame)
{
    if (!frame.image)
        throw Failure(Failure::Kind::imageUnavailable, "A frame of the film could not be drawn.");
    return frame.image.pixels();
}

}
