#include "Core/Parallel.h"

#include <QCoreApplication>
#include <QSemaphore>
#include <QThreadPool>
#include <atomic>
#include <memory>

namespace Platform {

namespace {

/// Shared with threads that may start so late that nothing is left to do, and the caller gone.
struct Parts {
    int count;
    const std::function<void(int)>* part;
    std::atomic<int> next = 0;
    std::atomic<int> finished = 0;
    QSemaphore done{}; ///< released once: each release would wake the caller

    void work()
    {
        for (int i = next++; i < count; i = next++) {
            (*part)(i);
            if (++finished == count)
                done.release();
        }
    }
};

}

QThreadPool& workers()
{
    static QThreadPool pool;
    // Work may use the fonts and whatever else goes with the application.
    [[maybe_unused]] static const bool endsInTime = (qAddPostRoutine([] { pool.waitForDone(); }), true);
    return pool;
}

void inParallel(int count, const std::function<void(int)>& part)
{
    const auto parts = std::make_shared<Parts>(count, &part);
    const auto work = [parts] { parts->work(); };
    const int threads = std::min(count, workers().maxThreadCount());
    for (int i = 1; i < threads && workers().tryStart(work); ++i) { }
    work();
    if (count > 0)
        parts->done.acquire();
}

}
