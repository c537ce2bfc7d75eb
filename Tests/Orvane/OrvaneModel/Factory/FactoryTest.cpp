/*
 * Tests a model that sends a case, such as a border or a blur, along a line of stations. The
 * case's route decides its rating and, with the number of frames, the events of its schedule; the
 * schedule then answers for any time which form the part has and where the next stop is. Narration
 * puts a case at a station into words, and FrameBudget works out separately at which refresh a
 * frame is shown.
 */
#include "OrvaneModel/Factory/FrameBudget.h"
#include "OrvaneModel/Factory/Schedule.h"

#include <QStringList>
#include <gtest/gtest.h>

using namespace Orvane;
using namespace Orvane::FactoryModel;

namespace {

const Line& line()
{
    return Line::standard();
}
Schedule schedule(const char* id, int frames)
{
    return Schedule::make(Case::withID(id), line(), frames);
}

}

TEST(FactoryLine, findsStations)
{
    // The offscreen pass sits in the bay beside the line: it is found by id but has no index among
    // the stations.
    EXPECT_EQ(line().station(Line::ID::offscreenPass), &line().bay);
    EXPECT_FALSE(line().stationIndex(Line::ID::offscreenPass));
    EXPECT_EQ(line().stationIndex(Line::ID::walkTree), 6);
    EXPECT_EQ(line().station("nowhere"), nullptr);
    EXPECT_EQ(line().stationsInHall(Hall::app).size(), 6);
    EXPECT_EQ(line().stationsInHall(Hall::renderServer).size(), 3);
    // An unknown station and no station differ: the first gives the finished form, the second the
    // form at the start.
    EXPECT_EQ(formForStation("nowhere"), Form::rendered);
    EXPECT_EQ(formForStation({}), Form::instructions);
    EXPECT_FALSE(fromRawValue<Processor>("DISPLAY HARDWARE"));
}

TEST(FactoryCase, costsMoreTheMoreOftenItIsDone)
{
    // Joined into one string, so that the order of the cases is checked along with their ratings.
    QStringList ratings;
    int advised = 0;
    for (const Case& each : Case::all()) {
        ratings += each.id + ' ' + label(each.rating());
        advised += each.advice().has_value();
    }
    EXPECT_EQ(ratings.join(", "),
        "text GOOD, padding GOOD, image GOOD, custom-drawing GOOD, border GOOD, corner-radius GOOD, rounded-clip BAD, "
        "mask BAD, opacity GOOD, group-opacity BAD, blur BAD, shadow-no-path BAD, shadow-path WATCH, should-rasterize "
        "WATCH, transform GOOD, shape-layer WATCH, custom-animation WATCH");
    EXPECT_EQ(advised, 5);

    // Several costs at once: the reason given is the app's work in each frame, not the path or the
    // bay.
    const Route route{.rasterizesPath = true, .bay = Bay::firstFrameThenCached, .appEachFrame = true};
    EXPECT_EQ(Case{.route = route}.ratingReason(), "your code runs in every frame");
}

TEST(FactoryNarration, tellsACaseAtAStation)
{
    const auto told = [](const Case& subject, std::optional<QString> station) {
        return Narration::make(subject, station, Form::instructions, line());
    };
    const Case& group = Case::withID("group-opacity");
    // An unknown station is told as if none were given.
    EXPECT_EQ(told(group, "nowhere"), told(group, {}));
    EXPECT_EQ(told(group, Line::ID::offscreenPass).lines[2], "BAD: " + group.renderCost);
    EXPECT_EQ(
        told(group, Line::ID::walkTree).heading, "Walk the tree · NOT STATED · the render server, a separate process");
    // An empty case leaves the label with nothing after it.
    EXPECT_EQ(told({}, Line::ID::declare).lines[2], "You wrote: ");
    EXPECT_EQ(told({}, {}).lines[2], "This case begins with: ");
    // The times are 1000 / 60 and 1000 / 120, rounded to one decimal.
    EXPECT_TRUE(told(group, Line::ID::showFrame)
                    .lines[2]
                    .startsWith("Shown at the next VSYNC: 16.7 ms for a frame at 60 Hz, 8.3 ms at 120 Hz."));
    for (const Station& station : line().stations)
        EXPECT_EQ(told(group, station.id).lines.size(), 3);

    // Gives a capital and a full stop, but no second stop after one that is there, and leaves an
    // empty text empty.
    EXPECT_EQ(Narration::sentence("a part"), "A part.");
    EXPECT_EQ(Narration::sentence("Done."), "Done.");
    EXPECT_EQ(Narration::sentence(""), "");
    // One decimal, dropped when it is zero: 16.96 rounds to 17.0 and reads 17. Halves go away from
    // zero, so 8.25 gives 8.3 and not the even 8.2.
    const std::pair<double, const char*> numbers[] = {{16, "16"}, {16.96, "17"}, {8.25, "8.3"}, {-2.45, "-2.5"}};
    for (const auto& [value, text] : numbers)
        EXPECT_EQ(Narration::number(value), text);
}

TEST(FactorySchedule, leadsThePartAlongTheLine)
{
    // A count of -1 is treated as one frame. For opacity the second frame adds 24 - 17 = 7 events
    // and 4.41 - 3.29 = 1.12 to the duration, far less than the first, as it does not repeat the
    // whole way.
    const struct {
        const char* id;
        int frames;
        std::size_t events;
        double duration;
    } cases[] = {
        {"opacity", 1, 17, 3.29},
        {"opacity", -1, 17, 3.29},
        {"opacity", 2, 24, 4.41},
        {"group-opacity", 2, 28, 5.45},
        {"shadow-path", 2, 27, 4.93},
        {"shape-layer", 2, 26, 4.75},
        {"custom-animation", 2, 34, 6.33},
        {"text", 1, 19, 3.59},
    };
    for (const auto& [id, frames, events, duration] : cases) {
        EXPECT_EQ(schedule(id, frames).events.size(), events) << id << frames;
        EXPECT_NEAR(schedule(id, frames).duration, duration, 1e-9) << id << frames;
    }
    // A stop that the line does not have still yields a schedule with a duration.
    EXPECT_NEAR(Schedule::make({.route = {.appStops = {"nowhere"}}}, line(), 1).duration, 1.37, 1e-9);
    EXPECT_EQ(schedule("opacity", 1).passedStations(), (std::vector<QString>{Line::ID::display, Line::ID::prepare}));
}

TEST(FactorySchedule, answersForAnyTime)
{
    const Schedule opacity = schedule("opacity", 2);
    // Times that fall between changes of form, and one far past the end at 4.41, where the last
    // form stays.
    const std::pair<double, Form> forms[] = {
        {0, Form::instructions},
        {0.3, Form::instructions},
        {1.2, Form::wireframe},
        {2.0, Form::layerNode},
        {2.2, Form::layerNode}, // the first frame has begun
        {2.4, Form::plan},
        {99, Form::rendered},
    };
    for (const auto& [time, form] : forms)
        EXPECT_EQ(opacity.form(time), form) << time;
    EXPECT_EQ(schedule("custom-animation", 1).form(0.3), Form::instructions);

    // Counted from 1: declare has work for 1, but none for 0 or 2, although this schedule has two
    // frames.
    EXPECT_NEAR(*opacity.workMidpoint(Line::ID::declare, 1), 0.56, 1e-9);
    for (const int n : {0, 2})
        EXPECT_FALSE(opacity.workMidpoint(Line::ID::declare, n));

    EXPECT_EQ(opacity.previousStop(0), 0);
    EXPECT_NEAR(opacity.nextStop(0), 0.45, 1e-9);
    // The next stop after 0.5 is itself a stop, and asking for the one before it must give 0.45
    // rather than the same stop, or stepping back would never move.
    EXPECT_NEAR(opacity.previousStop(opacity.nextStop(0.5)), 0.45, 1e-9);
    // Past the end the last stop is the answer, as 0 is for a step back from the start.
    EXPECT_EQ(opacity.nextStop(99), opacity.stops().back());
}

TEST(FrameBudget, showsFramesAtTheNextRefresh)
{
    const FrameBudget& budget = FrameBudget::at60Hz;
    // Each entry holds the refresh at which the frame starts, its work and the refresh that shows
    // it. The second starts at 1 (16.7 ms), takes 20 ms and ends at 36.7 ms, so it is shown at 3
    // (50 ms). The third has no work and still waits for 4.
    EXPECT_EQ(budget.present({0.004, 0.02, 0}),
        (std::vector<FrameBudget::Presented>{{0, 0.004, 1}, {1, 0.02, 3}, {3, 0, 4}}));
    EXPECT_TRUE(budget.present({0.02})[0].isLate());
    // 50 ms are exactly three intervals, the first of which is the frame's own, so two are missed.
    // Work that ends right on a refresh counts as in time.
    EXPECT_EQ(budget.missedFrames(0.05), 2);
    EXPECT_EQ(budget.missedFrames(budget.interval()), 0);

    using enum FrameBudget::Verdict;
    // When both phases are too long, the commit is blamed first.
    EXPECT_EQ(budget.verdict(0.02, 0.02), commitHitch);
    EXPECT_EQ(budget.verdict(0.01, 0.02), renderHitch);
    EXPECT_EQ(budget.verdict(budget.interval(), budget.interval()), onTime);
}
