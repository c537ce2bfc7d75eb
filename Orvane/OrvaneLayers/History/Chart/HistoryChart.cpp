/*
 * Gives the timeline chart as a demo, still and whole, or waiting one position before a chapter
 * until start sets off the arrival. The returned functions share the chart and keep it alive.
 */
#include "OrvaneLayers/History/Chart/HistoryChart.h"

#include "OrvaneLayers/History/Chart/HistoryChartLayers.h"

namespace Orvane {

DemoLayer HistoryChart::makeDemo(const DemoContext& context, std::optional<Period> period)
{
    const auto chart = std::make_shared<HistoryChartLayers>(context);
    chart->reveal(period ? int(*period) : 0, false);
    if (!period)
        return {.layer = chart->root()};
    return {
        .layer = chart->root(),
        .start = [=] { chart->arrive(*period, true); },
        .fill = [=](const CGRect& area, double duration) { chart->fill(*period, area, duration); },
        .isSettled = [=] { return chart->isSettled(); },
    };
}

}
