/*
 * Builds the chapter on windows and filters: the entry slide for Period::glass, one slide on the
 * compositor, and two on Core Image. The list is made afresh on each call, and its order is the
 * order of the talk.
 */
#include "OrvaneModel/Talk/Chapters.h"

namespace Orvane {

std::vector<Slide> Talk::glass()
{
    // The three cards of "windows" are one argument, and their order matters: windows become
    // pictures, the graphics card stacks them, and what is inside still cannot move on its own.
    // That last card is the limit which the layers take up in the next period.
    return {
        chapterEntry(Period::glass),
        {
            .id = "windows",
            .kicker = "Problem three",
            .title = "Windows that overlap on one screen.",
            .subtitle = "Each window is a picture, and a picture can be see-through.",
            .year = "2002",
            .image = {{"sp-expose.png", "Exposé, Panther"}},
            .demo = PictureCardsDemo{{
                {"The compositor", "Every window draws into a picture of its own. The compositor stacks the pictures."},
                {"2002: Quartz Extreme",
                    "The graphics card does the stacking. Soon all the windows can fly apart: Exposé."},
                {"Whole windows only", "A window moves as one picture. What is inside cannot move on its own."},
            }},
        },
        {
            .id = "ci",
            .kicker = "Core Image",
            .title = "Filters on the graphics card.",
            .subtitle = "One picture, twelve filters.",
            .year = "2005",
            .demo = PlainDemo::filterGallery,
        },
        {
            .id = "ci-transitions",
            .kicker = "Core Image",
            .title = "Why Core Image: transitions.",
            .subtitle = "One picture becomes another. A filter makes the frames in between.",
            .demo = PlainDemo::imageTransitions,
        },
    };
}

}
