/*
 * Steps through the chapters on one shared chart, each with its arrival but no enlarged card, and
 * ends on the whole. With six chapters, steps 0 to 5 arrive and step 6 shows everything.
 */
#include "OrvaneLayers/History/Chart/HistoryOverview.h"

#include "OrvaneLayers/History/Chart/HistoryChartLayers.h"

namespace Orvane {

DemoLayer HistoryOverview::makeDemo(const DemoContext& context)
{
    constexpr int chapters = allCases<Period>().size();
    const auto chart = std::make_shared<HistoryChartLayers>(context);
    const auto show = [chart](int step) {
        if (step < chapters)
            chart->arrive(Period(step), false);
        else
            chart->reveal(0, false);
    };
    return {
        .layer = chart->root(),
        .start = [show] { show(0); },
        .steps = chapters + 1,
        .go =
            [=](int step, bool) {
                // Both branches of show begin with a jump, which this fade covers.
                chart->root()->add(CATransition{.timing = {.duration = 0.6}}, "fade");
                show(step);
            },
    };
}

}
