#include "Core/Parallel.h"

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

void inParallel(int count, const std::function<void(int)>& part)
{
    QThreadPool& pool = *QThreadPool::globalInstance();
    const auto parts = std::make_shared<Parts>(count, &part);
    const auto work = [parts] { parts->work(); };
    const int threads = std::min(count, pool.maxThreadCount());
    if (pool.contains(QThread::currentThread())) {
        // A full pool may consist of callers like this one, so nobody waits for a free thread.
        for (int i = 1; i < threads && pool.tryStart(work); ++i) { }
        work();
    } else {
        for (int i = 0; i < threads; ++i)
            pool.start(work);
    }
    if (count > 0)
        parts->done.acquire();
}

}
