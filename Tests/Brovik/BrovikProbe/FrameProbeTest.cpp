/*
 * Checks a frame recorder from its switch to its written reports. Samples go into a Recorder by
 * label; finishRun and flush turn them into named texts, which a writer passed in by the fixture
 * keeps in a map instead of on disk. A fixed clock makes the expected tables exact to the last
 * digit. The rules for file names and the statistics behind the summary are then tried on their
 * own.
 */
#include "BrovikProbe/Recorder.h"
#include "BrovikProbe/Report.h"

#include <gmock/gmock.h>
#include <map>
#include <numeric>
#include <stdexcept>

using namespace BrovikKit::FrameProbe;
using testing::ElementsAre;

namespace {

TEST(FrameProbe, isSwitchedOnByAnArgumentOrTheEnvironment)
{
    // Case does not matter and only the first launchArgument counts, so "no" followed by "yes"
    // stays off. A "no" does not veto the environment, and "on" is not a word for yes.
    const struct {
        QStringList arguments;
        QHash<QString, QString> environment;
        bool isOn;
    } cases[]{
        {{"program", launchArgument, "YES"}, {}, true},
        {{"program", launchArgument}, {}, false},
        {{"program", launchArgument, "no"}, {{environmentKey, "True"}}, true},
        {{"program", launchArgument, "no", launchArgument, "yes"}, {}, false},
        {{"program"}, {{environmentKey, "on"}}, false},
    };
    for (const auto& [arguments, environment, isOn] : cases)
        EXPECT_EQ(isEnabled(arguments, environment), isOn) << arguments.join(' ').toStdString();
}

struct Recording : testing::Test {
    Recorder recorderOf(int capacity, bool isEnabled = true)
    {
        // The clock stands at 0.5 s. The writer holds the fixture by pointer, so a Recorder must
        // not outlive its test.
        return Recorder(
            isEnabled, capacity, [] { return 0.5; },
            [this](const QString& text, const QString& name) {
                if (name == refused)
                    throw std::runtime_error("disk full");
                files[name] = text;
            });
    }
    static void recordAt(Recorder& recorder, const QString& label, std::vector<double> milliseconds)
    {
        // Converts to seconds and sets the second time 8 ms after the first: 16.7 gives 0.0167 and
        // 0.0247.
        for (const double time : milliseconds)
            recorder.record(label, time / 1000, time / 1000 + 0.008, 0.008, {60, 120, {}});
    }
    QStringList names() const
    {
        QStringList names;
        for (const auto& [name, text] : files)
            names << name;
        return names;
    }

    std::map<QString, QString> files;
    QString refused;
};

TEST_F(Recording, keepsTheNewestSamples)
{
    Recorder recorder = recorderOf(3);
    recordAt(recorder, "a", {1000, 2000, 3000, 4000});
    std::vector<double> times;
    for (const Sample& sample : recorder.chronologicalSamples())
        times.push_back(sample.timestamp);
    EXPECT_THAT(times, ElementsAre(2, 3, 4));
    EXPECT_EQ(recorder.storageCapacity(), 3);
}

TEST_F(Recording, writesATableForEachLabelAndASummary)
{
    Recorder recorder = recorderOf(100);
    recordAt(recorder, "a", {0, 16.7});
    // Ends run 0, so the sample at 20 ms opens run 1 without an interval: three frames, two runs,
    // but one interval.
    recorder.finishRun("a");
    recordAt(recorder, "a", {20});
    recorder.flush();
    // Skips the heading line. The ninth column is the clock less the timestamp in ms: 500 - 16.7 =
    // 483.3.
    EXPECT_EQ(files.at("frame-probe-a.csv").section('\n', 1),
        "a,0,0.000000000,0.008000000,0.008000000,0.500000000,,8.000000,500.000000,60.0,120.0,\n"
        "a,0,0.016700000,0.024700000,0.008000000,0.500000000,16.700000,8.000000,483.300000,60.0,120.0,\n"
        "a,1,0.020000000,0.028000000,0.008000000,0.500000000,,8.000000,480.000000,60.0,120.0,\n");
    EXPECT_EQ(files.at(Report::summaryFileName).section('\n', 6), R"(
[a]
frames: 3
runs: 2
intervals: 1
interval median ms: 16.700000
interval p95 ms: 16.700000
interval max ms: 16.700000
lead median ms: 8.000000
share below 9 ms: 0.000000
share above 12 ms: 1.000000
preferred frame rates: 60.0 to 120.0, preferred none
)");
}

TEST_F(Recording, losesNoLabelToAnother)
{
    Recorder recorder = recorderOf(100);
    // The first three all become "x-1", so the later two get -2 and -3. "x-1-2" then finds its own
    // name taken and becomes "x-1-2-2".
    for (const char* label : {"x 1", "x-1", "x/1", "x-1-2", "say \"a, b\""})
        recordAt(recorder, label, {0});
    recorder.flush();
    // In map order, where '-' sorts before '.', "x-1-2-2.csv" comes ahead of "x-1-2.csv".
    EXPECT_EQ(names(),
        (QStringList{"frame-probe-say--a--b-.csv", "frame-probe-summary.txt", "frame-probe-x-1-2-2.csv",
            "frame-probe-x-1-2.csv", "frame-probe-x-1-3.csv", "frame-probe-x-1.csv"}));
    EXPECT_TRUE(files.at("frame-probe-say--a--b-.csv").contains("\n\"say \"\"a, b\"\"\",0,"));
}

TEST_F(Recording, handsOnWhatWentWrong)
{
    Recorder recorder = recorderOf(100);
    recordAt(recorder, "a", {0});
    recordAt(recorder, "b", {0});
    refused = "frame-probe-b.csv";
    // The writer's exception reaches the caller, yet the table of "a" is written all the same.
    EXPECT_THROW(recorder.finishRun("b"), std::runtime_error);
    EXPECT_EQ(names(), QStringList{"frame-probe-a.csv"});

    Recorder off = recorderOf(100, false);
    recordAt(off, "a", {0});
    EXPECT_EQ(off.storageCapacity(), 0);
    // The name of "b" is still refused here, so a recorder that is off must not try to write it.
    EXPECT_NO_THROW(off.finishRun("b"));
}

TEST(Report, namesFilesAfterLabels)
{
    // A dash stands for a character as a reader sees it, not for a byte: "äöü" gives three, "\r\n"
    // only one.
    const std::pair<const char*, const char*> cases[]{
        {"Scroll list 1/2", "Scroll-list-1-2"}, {"a_b-C", "a_b-C"}, {"", "unnamed"}, {"äöü", "---"}, {"\r\n", "-"}};
    for (const auto& [label, name] : cases)
        EXPECT_EQ(Report::fileName(label), QString("frame-probe-%1.csv").arg(name));
}

TEST(Statistics, countsStrictlyAndByNearestRank)
{
    const std::vector<double> intervals{14, 8, 12, 10};
    // Sorted these are 8, 10, 12, 14, so the median is (10 + 12) / 2. The 12 itself is not above
    // 12, which leaves one of four.
    EXPECT_EQ(Statistics::median(intervals), 11);
    EXPECT_EQ(Statistics::percentile95(intervals), 14);
    EXPECT_EQ(Statistics::shareBelow(intervals, 9), 0.25);
    EXPECT_EQ(Statistics::shareAbove(intervals, 12), 0.25);
    std::vector<double> twenty(20);
    std::iota(twenty.begin(), twenty.end(), 1);
    // 0.95 * 20 is exactly rank 19; rounding up from a hair above it would give 20.
    EXPECT_EQ(Statistics::percentile95(twenty), 19);
    EXPECT_EQ(Statistics::median({}), std::nullopt);
}

}
