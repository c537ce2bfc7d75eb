#include "FrameTimes.h"
#include "OrvaneModel/Talk/StoryDeck.h"
#include "SlideArguments.h"

/// Plays all steps of a slide, sixty frames for each second.
static void measure(const Orvane::Slide& slide, const SlideArguments& arguments)
{
    const CGSize size = arguments.size({1920, 1080});
    FrameTimes times(size);
    const double used = processorTime();
    Orvane::OffScreenSlide stage(slide, arguments.images(), size, 1);
    const double building = processorTime() - used;
    const int frames = std::max(1, int(arguments.number("seconds", 2) * 60));
    do {
        for (int i = 0; i < frames; ++i) {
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
