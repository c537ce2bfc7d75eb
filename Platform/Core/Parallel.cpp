#include "Core/Parallel.h"

#include <QSemaphore>
#include <QThreadPool>
#include <atomic>
#include <malloc.h>

namespace Platform {

/// Large pictures come and go with every frame. The C library would hand their memory back to the system each time, and
/// getting it anew can take longer than the work on them.
[[maybe_unused]] static const bool keepsMemory = [] {
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 512 << 20);
    return true;
}();

void inParallel(int count, const std::function<void(int)>& part)
{
    QThreadPool& pool = *QThreadPool::globalInstance();
    std::atomic<int> next = 0;
    const auto work = [&] {
        for (int i = next++; i < count; i = next++)
            part(i);
    };
    QSemaphore done;
    const auto workAndTell = [&] {
        work();
        done.release();
    };
    int helpers = std::min(count, pool.maxThreadCount());
    if (pool.contains(QThread::currentThread())) {
        // A full pool may consist of callers like this one, so nobody waits for a free thread.
        int started = 0;
        while (started < helpers - 1 && pool.tryStart(workAndTell))
            ++started;
        helpers = started;
        work();
    } else {
        for (int i = 0; i < helpers; ++i)
            pool.start(workAndTell);
    }
    done.acquire(helpers);
}

}
