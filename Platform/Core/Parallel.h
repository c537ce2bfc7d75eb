#pragma once

#include <functional>

namespace Platform {

/// Calls part(0) … part(count − 1) on all cores, in no order, and returns when all are done. Parts may do the same.
/// They run in Qt's global thread pool: from outside it, QPainter hands its fills to the pool one by one.
void inParallel(int count, const std::function<void(int)>& part);

}
