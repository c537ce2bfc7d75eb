#pragma once

#include "OrvaneModel/Period.h"

#include <vector>

namespace Orvane {

/// A dated event of the platform's graphics history.
struct HistoryMilestone {
    int year;
    std::optional<int> month = {};
    std::optional<int> day = {};
    QString text; // at its pin on the chart
    Period period;
    QString source;

    /// Its place on the year axis: every month is a twelfth of a year, and a year alone stands for its middle.
    double decimalYear() const;
    QString dateText() const; // "10 May 1999", "May 1998" or "1984"
    bool operator==(const HistoryMilestone&) const = default;
};

namespace HistoryTimeline {

inline constexpr int firstYear = 1984;
inline constexpr int lastYear = 2027;
inline constexpr double graphStart = Orvane::graphStart;

const std::vector<HistoryMilestone>& milestones(); // by date
std::vector<HistoryMilestone> milestonesInPeriod(Period period);

}

/// The decimal years that the chart shows.
struct HistoryWindow {
    double start;
    double end;

    HistoryWindow(double start, double end); // start < end
    static HistoryWindow whole();
    /// Positions 1 to 6 are the chapters with a little air around them; any other is the whole history.
    static HistoryWindow forPosition(int position);

    /// Where a year lies on an axis that begins at `origin`.
    double coordinate(double year, double origin, double length) const;
    bool contains(double year) const { return start <= year && year <= end; }
    bool operator==(const HistoryWindow&) const = default;
};

}
