/*
 * Measures how long the frames of slides take to paint, for the slides named or, without names,
 * for the whole deck. Each slide is built off screen, played step by step, and printed as one line
 * whose last number is the processor time spent on building it.
 */
#include "FrameTimes.h"
#include "OrvaneModel/Talk/StoryDeck.h"
#include "SlideArguments.h"

#include <thread>

/// Plays all steps of a slide, sixty frames for each second. Clips are read ahead while time passes, so it has to.
static void measure(const Orvane::Slide& slide, const SlideArguments& arguments)
{
    const CGSize size = arguments.size({1920, 1080});
    FrameTimes times(size);
    const double used = processorTime();
    Orvane::OffScreenSlide stage(slide, arguments.images(), size, 1);
    const double building = processorTime() - used;
    // At least one frame, so that print finds a series even with zero seconds.
    const int frames = std::max(1, int(arguments.number("seconds", 2) * 60));
    auto due = std::chrono::steady_clock::now();
    // The step that shows first is played before advance is asked for the next one.
    do {
        for (int i = 0; i < frames; ++i) {
            // Due times lie 16,666 microseconds apart and do not depend on when a frame ended, so
            // after a slow frame the next ones catch up without sleeping.
            if (stage.scene().needsRealTime())
                std::this_thread::sleep_until(due += std::chrono::microseconds(1'000'000 / 60));
            // Moving the slide's time on stands outside take and is not part of the measured
            // frame.
            stage.wait(1 / 60.0);
            times.take(slide.id, [&](QImage& target) { stage.paint(target); });
        }
    } while (stage.advance());
    times.print(slide.id, building);
}

void framesCommand(const QStringList& arguments)
{
    const SlideArguments read(arguments, {"size", "seconds"}, 0, 100);
    if (read.words().isEmpty()) {
        for (const Orvane::Slide& slide : Orvane::StoryDeck::slides())
            measure(slide, read);
    }
    for (const QString& id : read.words())
        measure(slideNamed(id), read);
}
