#pragma once

#include <functional>

class QThreadPool;

namespace Platform {

/// The threads for our own work. Qt's global pool is left to Qt: converting or scaling a large picture waits for a free
/// thread there, so work that filled it and waited for such a picture would never end.
QThreadPool& workers();

/// Calls part(0) … part(count − 1) on all cores, in no order, and returns when all are done. Parts may do the same.
/// The caller works too, and is helped by those of the `workers` that are free: it never waits for other work.
void inParallel(int count, const std::function<void(int)>& part);

}
