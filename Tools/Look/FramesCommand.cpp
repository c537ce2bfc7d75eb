#include "OrvaneModel/Talk/StoryDeck.h"
#include "SlideArguments.h"

#include <chrono>
#include <cstdio>

/// Plays all steps of a slide, sixty frames for each second, and takes the time of every frame as a window has it: the
/// walk through the layers, the painting, and the copy to the window.
static void measure(const Orvane::Slide& slide, const SlideArguments& arguments)
{
    const CGSize size = arguments.size({1920, 1080});
    Orvane::OffScreenSlide stage(slide, arguments.images(), size, 1);
    QImage target(int(size.width), int(size.height), QImage::Format_RGB32);
    QImage window = target.copy();
    std::vector<double> times;
    const int frames = std::max(1, int(arguments.number("seconds", 2) * 60));
    do {
        for (int i = 0; i < frames; ++i) {
            stage.wait(1 / 60.0);
            const auto start = std::chrono::steady_clock::now();
            stage.paint(target);
            std::copy_n(target.constBits(), target.sizeInBytes(), window.bits());
            times.push_back(
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        }
    } while (stage.advance());
    std::ranges::sort(times);
    std::printf("%-30s %6.1f %6.1f %6.1f\n", qPrintable(slide.id), times[times.size() / 2],
        times[times.size() * 95 / 100], times.back());
    std::fflush(stdout);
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
