/*
 * Drops the letters of the chapter's name into place one by one, each with a bounce. Every letter
 * is a layer of its own, laid out by hand from the glyph advances, since a single text layer
 * couldn't move its letters separately. `start` then staggers two springs per letter.
 */
#include "OrvaneLayers/History/PeriodEntry/Opening.h"
#include "OrvaneLayers/History/PeriodEntry/PeriodEntry.h"

namespace Orvane {

DemoLayer PeriodEntry::makeMotion(const DemoContext& context)
{
    const Opening opening(Period::motion, context);
    const Platform::Font font = Platform::fontNamed(Opening::font, opening.fontSize);
    std::vector<CALayerPtr> letters;
    double x = opening.corner.x;
    for (const QChar letter : title(opening.period)) {
        const double width = Platform::glyphAdvance(letter.unicode(), font);
        // The box is 6 points wider than the advance to give the glyph room, while `x` moves on by
        // the advance alone, so the spacing isn't affected.
        letters.push_back(opening.label(letter, Opening::font, opening.fontSize, context.palette.title,
            {x, opening.corner.y, width + 6, 1.25 * opening.fontSize}));
        opening.root->addSublayer(letters.back());
        x += width;
    }
    const auto showTitle = opening.addTitleCard();
    return {
        .layer = opening.root,
        .start =
            [=, height = 0.7 * opening.size.height] {
                double delay = 0;
                for (const CALayerPtr& letter : letters) {
                    // Adds `later` to the letter's own delay: the third letter falls at 0.24
                    // seconds and its stretch springs back from 0.49.
                    const auto swing = [&](const char* path, double from, double later) {
                        springFrom(*letter, path, from, {.stiffness = 170, .damping = 8, .delay = delay + later});
                    };
                    swing("transform.translation.y", height, 0);
                    swing("transform.scale.y", 1.35, 0.25);
                    delay += 0.12;
                }
                showTitle(1.4);
            },
    };
}

}
