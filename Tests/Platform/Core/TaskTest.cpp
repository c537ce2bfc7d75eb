#include "Core/Task.h"
#include "Core/MediaClock.h"
#include "Core/SteadyClock.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QTimer>
#include <gtest/gtest.h>

using namespace Platform;

namespace {

struct Diary {
    std::vector<std::string> lines;
    void write(const std::string& line) { lines.push_back(line + "@" + std::to_string(int(CACurrentMediaTime()))); }
};

Task tick(std::shared_ptr<Diary> diary, std::string name, int beats, double seconds)
{
    for (int beat = 0; beat < beats; ++beat) {
        if (!co_await sleep(seconds)) {
            diary->write(name + " stopped");
            co_return;
        }
        diary->write(name);
    }
}

class TaskTest : public testing::Test {
protected:
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(0);
    ClockScope scope{clock};
    std::shared_ptr<Diary> diary = std::make_shared<Diary>();
};

}

TEST_F(TaskTest, tasksAndDelaysRunInOrderAtTheirOwnTimes)
{
    std::vector<double> turns;
    clock->addTurnEnd([&] { turns.push_back(clock->now()); });
    tick(diary, "a", 3, 2);
    tick(diary, "b", 2, 3);
    after(6, [this] { diary->write("after"); });
    clock->advance(5);
    EXPECT_EQ(diary->lines, (std::vector<std::string>{"a@2", "b@3", "a@4"}));
    EXPECT_EQ(turns, (std::vector<double>{0, 2, 3, 4, 5}));
    clock->advance(10);
    EXPECT_EQ(diary->lines, (std::vector<std::string>{"a@2", "b@3", "a@4", "after@6", "b@6", "a@6"}));
}

TEST_F(TaskTest, cancellingWakesASleeperAndStopsAHeldTask)
{
    Task task = tick(diary, "a", 9, 100);
    clock->advance(1);
    task.cancel();
    EXPECT_FALSE(task.isDone());
    clock->advance(0);
    EXPECT_TRUE(task.isDone());
    EXPECT_EQ(diary->lines, std::vector<std::string>{"a stopped@1"});

    TaskHolder holder(tick(diary, "b", 9, 1));
    holder = after(1, [this] { diary->write("after"); });
    holder = {};
    clock->advance(3);
    EXPECT_EQ(diary->lines.back(), "b stopped@1");
}

TEST_F(TaskTest, aTaskMayReplaceItself)
{
    TaskHolder holder;
    holder = after(1, [&] { holder = after(1, [&] { diary->write("second"); }); });
    clock->advance(3);
    EXPECT_EQ(diary->lines, std::vector<std::string>{"second@2"});
    EXPECT_FALSE(holder.isRunning());
}

TEST_F(TaskTest, aClockTakesItsSleepersWithIt)
{
    {
        const ClockScope other(std::make_shared<HandClock>());
        tick(diary, "lost", 9, 1);
        EXPECT_EQ(diary.use_count(), 2);
    }
    EXPECT_EQ(diary.use_count(), 1);
    clock->advance(20);
    EXPECT_TRUE(diary->lines.empty());
}

TEST(SteadyClock, runsCallsThroughTheEventLoopAndEndsTurns)
{
    const auto clock = MediaClock::current();
    int turns = 0;
    const auto observer = clock->addTurnEnd([&] { ++turns; });
    std::string order;
    after(0.02, [&] { order += "b"; });
    after(0.001, [&] { order += "a"; });
    after(0, [&] { order += "x"; }).cancel();
    const QDeadlineTimer deadline(10000);
    while (order.size() < 2 && !deadline.hasExpired())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 100);
    clock->removeTurnEnd(observer);
    EXPECT_EQ(order, "ab");
    EXPECT_GE(turns, 2);
}

TEST(SteadyClock, endsTheTurnsOfEventsThoughNobodyWaitsForACall)
{
    const auto clock = std::make_shared<SteadyClock>();
    int turns = 0;
    clock->addTurnEnd([&] { ++turns; });
    QTimer::singleShot(1, qApp, [] {});
    QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    EXPECT_GE(turns, 1);
}
