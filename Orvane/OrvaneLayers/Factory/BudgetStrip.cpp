/*
 * Draws a strip with a line for each VSYNC, a bar for the work of each frame and a note below the
 * bar. The constructor does it all: FrameBudget turns the costs into start and shown ticks, and
 * these give the places along the strip.
 */
#include "OrvaneLayers/Factory/BudgetStrip.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneModel/Factory/Case.h"
#include "OrvaneModel/Factory/FrameBudget.h"

namespace Orvane::FactoryLayers {

using FactoryModel::FrameBudget;
using FactoryModel::Narration;

BudgetStrip::BudgetStrip(const std::vector<double>& costs, const Palette& palette, double refreshRate,
    const CGRect& frame, double scale, double textScale)
{
    constexpr double margin = 20;
    const Labels label{scale};
    const double type = std::min(1.25, textScale);
    const double width = frame.width() - 2 * margin;
    setFrame(frame);
    setBackgroundColor(palette.hall);
    setCornerRadius(14);

    const FrameBudget budget(refreshRate);
    const QString heading = QString("%1 Hz: %2 ms a frame; a frame not ready at its VSYNC is dropped")
                                .arg(int(refreshRate))
                                .arg(Narration::number(budget.milliseconds()));
    const double headingSize = fittingLineSize(heading, Face::helveticaBold, 14 * type, {width, frame.height()});
    addSublayer(label.hanging(heading, Face::helveticaBold, headingSize, palette.ink, {margin, frame.height() - 10}));

    const std::vector<FrameBudget::Presented> frames = budget.present(costs);
    // One interval is left after the last frame shown. With no frames there are 2, so that spacing
    // still has a divisor.
    const int ticks = frames.empty() ? 2 : frames.back().shownTick + 1;
    const double spacing = width / ticks;
    const auto x = [&](int tick) { return margin + tick * spacing; };
    for (int tick = 0; tick <= ticks; ++tick)
        addSublayer(plainLayer({x(tick) - 0.5, 12, 1, 66}, palette.belt));

    const auto addNote = [&](int tick, const QString& text, const QString& font, const CGColor& color) {
        addSublayer(fittedLabel(
            label, text, font, 13 * type, color, {x(tick) + 4, 12, spacing - 6, 20}, Platform::TextAlignment::left));
    };
    for (const FrameBudget::Presented& shown : frames) {
        constexpr double shortestBar = 2;
        // The cost in refreshes, but not past the tick where the frame is shown: 6 ms at 60 Hz is
        // 0.36 of the spacing.
        const double length = spacing * std::min<double>(shown.shownTick - shown.startTick, shown.cost * refreshRate);
        const CGColor color = shown.isLate() ? palette.warning : palette.good;
        // Two points stay free at both ends, and a very short frame still gets a bar 2 points
        // wide.
        addSublayer(
            plainLayer({x(shown.startTick) + 2, 36, std::max(shortestBar, length - 4), 38}, color.withAlpha(0.85), 6));
        addNote(shown.startTick, Narration::number(1000 * shown.cost) + " ms", Face::helvetica, palette.ink);
        // These are the ticks missed in between: a frame started at tick 2 and shown at tick 4
        // marks tick 3.
        for (int tick = shown.startTick + 1; tick < shown.shownTick; ++tick)
            addNote(tick, "dropped", Face::helveticaBold, palette.warning);
    }
}

}
