/*
 * Tests how milestones become decimal years, how they sort into periods, and how a window of years
 * maps them to places on an axis. The decimal year is the shared measure of all three.
 */
#include "OrvaneModel/History/History.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(History, datesAndTheirPlacesOnTheAxis)
{
    const struct {
        // A missing day counts as the 15th: May 1998 is 1998 + (4 + 14/31) / 12. A year alone
        // stands at its middle. Months out of range run on into the next or previous year for the
        // position, while the text holds them to December or January.
        HistoryMilestone milestone;
        double year;
        const char* date;
    } cases[] = {
        {{2018, 6, 3}, graphStart, "3 Jun 2018"},
        {{1998, 5, {}}, 1998.3709677419354, "May 1998"},
        {{2002, {}, {}}, 2002.5, "2002"},
        {{2001, 13, {}}, 2002.0376344086021, "Dec 2001"},
        {{2001, 0, 5}, 2000.9274193548388, "5 Jan 2001"},
    };
    for (const auto& [milestone, year, date] : cases) {
        EXPECT_DOUBLE_EQ(milestone.decimalYear(), year);
        EXPECT_EQ(milestone.dateText(), date);
    }
}

TEST(History, milestonesStandByDateInTheirChapters)
{
    const auto& all = HistoryTimeline::milestones();
    EXPECT_EQ(all.size(), 24);
    const auto isEarlier = [](const auto& a, const auto& b) { return a.decimalYear() < b.decimalYear(); };
    // "Designing Fluid Interfaces" has no day, and stands in the middle of its month.
    EXPECT_TRUE(std::is_sorted(all.begin(), all.end(), isEarlier));
    for (const HistoryMilestone& milestone : all) {
        const PeriodSpan years = span(milestone.period);
        // The end is exclusive, so a date on the border of two periods belongs to the later one.
        EXPECT_TRUE(years.start <= milestone.decimalYear() && milestone.decimalYear() < years.end)
            << milestone.text.toStdString();
    }
    EXPECT_EQ(HistoryTimeline::milestonesInPeriod(Period::graph).size(), 5);
}

TEST(HistoryWindow, showsAChapterWithSomeAir)
{
    EXPECT_EQ(HistoryWindow::forPosition(7), HistoryWindow::whole());
    EXPECT_EQ(HistoryWindow::forPosition(-1), HistoryWindow::whole());
    // The chapter runs from 1984 to 1988, with 8% of its 4 years, 0.32, added on both sides. The
    // middle, 1986, therefore lies at 10 + 100 / 2 = 60.
    const HistoryWindow dots = HistoryWindow::forPosition(1);
    EXPECT_DOUBLE_EQ(dots.start, 1983.68);
    EXPECT_DOUBLE_EQ(dots.end, 1988.32);
    EXPECT_DOUBLE_EQ(dots.coordinate(1986, 10, 100), 60);
    EXPECT_FALSE(dots.contains(1988.4));
    // A window without width has no scale to place years on, so the constructor ends the process.
    EXPECT_DEATH(HistoryWindow(2000, 2000), "start before its end");
}
