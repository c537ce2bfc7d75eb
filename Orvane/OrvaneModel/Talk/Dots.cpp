/*
 * Builds the chapter on dots: the entry slide for Period::dots, then what QuickDraw draws in 1984,
 * and then what it cannot do. The second slide begins with "But", so it has to stay right behind
 * the first.
 */
#include "OrvaneModel/Talk/Chapters.h"

namespace Orvane {

std::vector<Slide> Talk::dots()
{
    return {
        chapterEntry(Period::dots),
        {
            .id = "dots-1984",
            .kicker = "Problem one",
            .title = "The Mac draws in dots.",
            .subtitle = "QuickDraw, 1984: pixels, integers, little color.",
            .year = "1984",
            .image = {{"sp-system11.png", "Macintosh System 1.1"}},
            .demo = PlainDemo::macGreaterThanDOS,
        },
        {
            .id = "dots",
            .kicker = "Problem one",
            .title = "But QuickDraw cannot do what these programs need.",
            .subtitle = "The best graphics of the day are drawn with PostScript.",
            .demo = PlainDemo::appsStack,
        },
    };
}

}
