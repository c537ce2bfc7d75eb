#include "FrameTimes.h"

#include <chrono>
#include <cstdio>

FrameTimes::FrameTimes(CGSize size)
    : m_target(int(size.width), int(size.height), QImage::Format_RGB32)
    , m_window(m_target.copy())
{
}

void FrameTimes::take(const QString& name, const std::function<void(QImage&)>& paint)
{
    const auto start = std::chrono::steady_clock::now();
    paint(m_target);
    std::copy_n(m_target.constBits(), m_target.sizeInBytes(), m_window.bits());
    m_series[name].push_back(
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
}

void FrameTimes::print(const QString& name)
{
    std::vector<double>& times = m_series.at(name);
    std::ranges::sort(times);
    std::printf("%-30s %6.1f %6.1f %6.1f\n", qPrintable(name), times[times.size() / 2], times[times.size() * 95 / 100],
        times.back());
    std::fflush(stdout);
}
