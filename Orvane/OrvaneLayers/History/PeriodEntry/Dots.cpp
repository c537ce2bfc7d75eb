/*
 * Shows the chapter's name in coarse blocks that sharpen into the finished picture. The filtered
 * frames are prepared with the slide, so `start` only has to play them.
 */
#include "OrvaneLayers/History/PeriodEntry/Opening.h"
#include "OrvaneLayers/History/PeriodEntry/PeriodEntry.h"
#include "OrvaneLayers/Kit/Pictures.h"

namespace Orvane {

DemoLayer PeriodEntry::makeDots(const DemoContext& context)
{
    const Opening opening(Period::dots, context);
    const auto word = opening.wordPicture(context.palette.title);
    word->setFilters(ContentsFilter::nearest, ContentsFilter::linear);
    opening.root->addSublayer(word);
    const auto showTitle = opening.addTitleCard();
    const double coarsest = 0.38 * opening.fontSize * context.scale; // pixels a block
    // Goes from the coarsest block down to one pixel: with a font size of 100 at scale 2, from 76
    // pixels over 38.5 halfway to 1.
    const std::vector<CGImage> frames = filteredFrames(word->contents(), "CIPixellate", 36,
        [=](Platform::ImageFilter& frame, double part) { frame.set("inputScale", coarsest + (1 - coarsest) * part); });
    return {
        .layer = opening.root,
        .start =
            [=] {
                word->add(pictureSequence(frames, {.duration = 2.2}), "sharpen");
                showTitle(2);
            },
    };
}

}
