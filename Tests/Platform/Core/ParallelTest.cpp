/*
 * Occupies the workers with waiting work and checks that other work still gets done. The latch
 * opens once as many works have started as there are cores, and only then does the step under test
 * begin.
 */
#include "Core/Parallel.h"
#include "Core/BackgroundWork.h"

#include <QSemaphore>
#include <QThread>
#include <future>
#include <gtest/gtest.h>
#include <latch>

using namespace Platform;

namespace {

/// Only so that a deadlock fails the test instead of stopping it.
constexpr std::chrono::seconds patience(20);

}

TEST(Parallel, workOnAllCoresMayWaitForAPictureThatQtConverts)
{
    const int cores = QThread::idealThreadCount();
    std::latch allAreBusy(cores);
    // Has a thread of its own, outside the workers. Qt may split the conversion of a large picture
    // over a thread pool, which must not be the one that is blocked here.
    const std::shared_future<QImage> picture = std::async(std::launch::async, [&] {
        QImage large(1024, 1024, QImage::Format_ARGB32);
        large.fill(Qt::red);
        allAreBusy.wait();
        large.convertTo(QImage::Format_ARGB32_Premultiplied);
        return large;
    });
    std::vector<BackgroundWork> works;
    for (int i = 0; i < cores; ++i) {
        const auto wait = [&, picture] {
            allAreBusy.count_down();
            return picture.wait_for(patience);
        };
        works.emplace_back(wait, [](std::future_status status) { EXPECT_EQ(status, std::future_status::ready); });
    }
    BackgroundWork::finishAll();
}

TEST(Parallel, partsDoNotWaitForOtherWork)
{
    const int cores = QThread::idealThreadCount();
    std::latch allAreBusy(cores);
    QSemaphore slowDisk;
    std::vector<BackgroundWork> searches;
    for (int i = 0; i < cores; ++i) {
        const auto search = [&] {
            allAreBusy.count_down();
            return slowDisk.try_acquire_for(patience);
        };
        searches.emplace_back(search, [](bool wasStillWaiting) { EXPECT_TRUE(wasStillWaiting); });
    }
    allAreBusy.wait();
    std::atomic<int> sum = 0;
    // Each number from 0 to 99 is added once, which makes 4950. The inner calls have to finish
    // without a free worker as well.
    inParallel(10, [&](int tens) { inParallel(10, [&](int ones) { sum += 10 * tens + ones; }); });
    EXPECT_EQ(sum, 4950);
    // Comes after the sum on purpose: had the parts waited for the searches, these would have run
    // out of patience and returned false.
    slowDisk.release(cores);
    BackgroundWork::finishAll();
}
