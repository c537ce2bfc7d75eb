/*
 * Draws the icon in code: a dark rounded card with six coloured discs joined by lines. `draw`
 * works in a unit square, and `applicationIcon` runs it anew for each side length instead of
 * shrinking one large picture.
 */
#include "OrvaneHost/About/ApplicationIcon.h"

#include "Graphics/CGContext.h"
#include "OrvaneLayers/Palette.h"

namespace Orvane {

namespace {

void draw(CGContext& context)
{
    context.scale(context.size().width, context.size().width);
    const CGPath card = CGPath::roundedRect({0.04, 0.04, 0.92, 0.92}, 0.21);
    // The clip is for the gradient alone; restoring lifts it before the lines and discs are drawn.
    context.save();
    context.clip(card);
    const CGGradient dusk{{CGColor::hex(0x343b4d), CGColor::hex(0x14161d)}};
    context.drawLinearGradient(dusk, {0, 1}, {0, 0});
    context.restore();

    constexpr Period periods[]{
        Period::dots, Period::curves, Period::glass, Period::layers, Period::motion, Period::graph};
    CGPoint places[6];
    for (int i = 0; i < 6; ++i) {
        // The angles run 150, 90, 30, -30, -90 and -150 degrees, so disc 1 lies at (0.5, 0.77).
        const double angle = M_PI * (150 - 60 * i) / 180;
        places[i] = {0.5 + 0.27 * std::cos(angle), 0.5 + 0.27 * std::sin(angle)};
    }
    context.setLine({.width = 0.022, .cap = LineCap::round});
    context.setStroke(CGColor::white(0.55));
    // Six edges form the ring and the last three join discs 1, 3 and 5. They are drawn first, so
    // the discs cover their ends.
    constexpr std::pair<int, int> edges[]{{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}, {5, 0}, {1, 3}, {3, 5}, {5, 1}};
    for (const auto& [from, to] : edges)
        context.strokeLine(places[from], places[to]);
    for (int i = 0; i < 6; ++i) {
        context.setFill(periodColor(periods[i]));
        context.fill(CGPath::circle(places[i], 0.075));
    }
}

}

QIcon applicationIcon()
{
    QIcon icon;
    for (const int side : {16, 24, 32, 48, 64, 128, 256})
        icon.addPixmap(QPixmap::fromImage(CGContext::picture({double(side), double(side)}, 1, draw).pixels()));
    return icon;
}

}
