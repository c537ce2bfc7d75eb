/*
 * Places dated events on a year axis and picks the stretch of years to show. A milestone turns its
 * date into a decimal year, and a window turns such a year into a position along an axis. The
 * windows of single chapters take their bounds from span.
 */
#include "OrvaneModel/History/History.h"

#include "Core/Fatal.h"

namespace Orvane {

double HistoryMilestone::decimalYear() const
{
    // A month without a day counts as its 15th, and each month as 31 days. 3 June 2018 gives 2018
    // + (2 / 31 + 5) / 12 = 2018.42204, which is graphStart.
    return month ? year + ((day.value_or(15) - 1) / 31.0 + (*month - 1)) / 12 : year + 0.5;
}

QString HistoryMilestone::dateText() const
{
    static constexpr const char* months[]
        = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    QString text = QString::number(year);
    if (month)
        text.prepend(QString(months[std::clamp(*month, 1, 12) - 1]) + ' ');
    if (month && day)
        text.prepend(QString::number(*day) + ' ');
    return text;
}

std::vector<HistoryMilestone> HistoryTimeline::milestonesInPeriod(Period period)
{
    auto kept = milestones();
    std::erase_if(kept, [=](const HistoryMilestone& milestone) { return milestone.period != period; });
    return kept;
}

HistoryWindow::HistoryWindow(double start, double end)
    : start(start)
    , end(end)
{
    // The order is strict because coordinate divides by end - start.
    Platform::require(start < end, "a history window needs a start before its end");
}

HistoryWindow HistoryWindow::whole()
{
    return {1983.4, 2027.2};
}

HistoryWindow HistoryWindow::forPosition(int position)
{
    if (position < 1 || position > 6)
        return whole();
    const PeriodSpan years = span(Period(position - 1));
    // The air is 8 percent of the span on either side: 1984 to 1988 gets 0.32 and becomes 1983.68
    // to 1988.32. The floor of 0.3 takes over for spans under 3.75 years.
    const double air = std::max(0.3, 0.08 * (years.end - years.start));
    return {years.start - air, years.end + air};
}

double HistoryWindow::coordinate(double year, double origin, double length) const
{
    return origin + length * (year - start) / (end - start);
}

}
