/*
 * Prints the index, id and count of steps for each slide of the deck, building each one off screen
 * because its scene holds the count.
 */
#include "OrvaneModel/Talk/StoryDeck.h"
#include "SlideArguments.h"

#include <cstdio>

void listCommand(const QStringList& arguments)
{
    const SlideArguments read(arguments, {}, 0, 0);
    const std::vector<Orvane::Slide>& slides = Orvane::StoryDeck::slides();
    for (std::size_t i = 0; i < slides.size(); ++i) {
        const Orvane::OffScreenSlide slide(slides[i], read.images(), {1280, 720}, 1);
        std::printf("%2zu %-30s %d\n", i, qPrintable(slides[i].id), slide.scene().stepCount());
    }
}
