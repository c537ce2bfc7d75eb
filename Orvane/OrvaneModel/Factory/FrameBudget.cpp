/*
 * Counts in whole display refreshes: a cost is rounded up to ticks, and frames queue so that each
 * starts when the one before is shown.
 */
#include "OrvaneModel/Factory/FrameBudget.h"

#include <cmath>

namespace Orvane::FactoryModel {

FrameBudget::Verdict FrameBudget::verdict(double app, double render) const
{
    // The app is checked first, so a frame late on both sides counts as a commit hitch.
    if (app > interval())
        return Verdict::commitHitch;
    return render > interval() ? Verdict::renderHitch : Verdict::onTime;
}

int FrameBudget::missedFrames(double cost) const
{
    return ticks(cost) - 1;
}

std::vector<FrameBudget::Presented> FrameBudget::present(const std::vector<double>& costs) const
{
    std::vector<Presented> frames;
    int tick = 0;
    for (const double cost : costs) {
        frames.push_back({tick, cost, tick + ticks(cost)});
        tick = frames.back().shownTick;
    }
    return frames;
}

int FrameBudget::ticks(double cost) const
{
    const double ticks = std::ceil(cost / interval());
    // This must come before the cast, which is undefined for values outside int.
    Platform::require(std::abs(ticks) < 1e9, "a frame that never ends");
    return std::max(1, int(ticks));
}

}
