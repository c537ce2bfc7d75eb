/*
 * Draws the outline of the chapter's name as if by a pen, then fades in its filling and the title
 * card. The outline and the filling share one path, so they match exactly.
 */
#include "OrvaneLayers/History/PeriodEntry/Opening.h"
#include "OrvaneLayers/History/PeriodEntry/PeriodEntry.h"
#include "OrvaneLayers/Kit/Pictures.h"

namespace Orvane {

DemoLayer PeriodEntry::makeCurves(const DemoContext& context)
{
    const Opening opening(Period::curves, context);
    const CGPath letters = TextOutlines::glyphPath(title(opening.period), Opening::font, opening.fontSize);
    // Glyph outlines needn't begin at the origin, so the path is moved by its bounding box to put
    // its lower left corner on `corner`.
    const CGPoint move = opening.corner - letters.boundingBox().origin;
    const CGPath word = letters.transformed(CGAffineTransform::translation(move.x, move.y));

    const auto fill = filled(word, context.palette.title);
    const auto line
        = stroked(word, context.palette.accent, {.width = opening.size.height / 240, .join = LineJoin::round});
    opening.root->addSublayer(fill);
    opening.root->addSublayer(line);
    const auto showTitle = opening.addTitleCard({.top = opening.corner.y - 0.03 * opening.size.height});
    return {
        .layer = opening.root,
        .start =
            [=] {
                changeFrom(*line, CAShapeLayer::strokeEndKey, 0,
                    {.duration = 2.4, .curve = CAMediaTimingFunction::easeInEaseOut()});
                // Begins 0.3 seconds before the outline is finished, so that the two overlap.
                changeFrom(*fill, CALayer::opacityKey, 0, {.duration = 0.7, .delay = 2.1});
                showTitle(2.4);
            },
    };
}

}
