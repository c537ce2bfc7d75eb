/*
 * Checks that work runs on another thread, that its result returns to the thread that started it,
 * and that replaced, cancelled or dropped work delivers nothing.
 */
#include "Core/BackgroundWork.h"
#include "Core/Parallel.h"

#include <QThread>
#include <QThreadPool>
#include <gtest/gtest.h>

using namespace Platform;

TEST(BackgroundWork, bringsItsResultBackUnlessCancelled)
{
    QThread* const main = QThread::currentThread();
    std::vector<int> results;
    // Either half turns the number into 0 if it runs on the wrong thread.
    const auto start = [&](int number) {
        return BackgroundWork([=] { return QThread::currentThread() == main ? 0 : number; },
            [&](int result) { results.push_back(QThread::currentThread() == main ? result : 0); });
    };
    BackgroundWork replaced = start(1);
    BackgroundWork cancelled = start(2);
    workers().waitForDone(); // both results are on their way
    replaced = start(3);
    cancelled.cancel();
    // The returned object is dropped at once, which cancels the work, so 4 never arrives.
    start(4);
    EXPECT_TRUE(replaced.isRunning());
    BackgroundWork::finishAll();
    EXPECT_EQ(results, std::vector{3});
    EXPECT_FALSE(replaced.isRunning());
}
