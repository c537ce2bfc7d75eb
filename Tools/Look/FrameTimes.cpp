/*
 * Collects frame times in named series and prints a summary line for one of them. Each take paints
 * into one image, copies it into a second that stands for the window, and adds to both the clock
 * times and the processor time. A series has to have a frame before it can be printed.
 */
#include "FrameTimes.h"

#include <chrono>
#include <cstdio>
#include <ctime>

double processorTime()
{
    return 1000.0 * double(std::clock()) / CLOCKS_PER_SEC;
}

FrameTimes::FrameTimes(CGSize size)
    : m_target(int(size.width), int(size.height), QImage::Format_RGB32)
    , m_window(m_target.copy())
{
}

void FrameTimes::take(const QString& name, const std::function<void(QImage&)>& paint)
{
    Series& series = m_series[name];
    const double used = processorTime();
    const auto start = std::chrono::steady_clock::now();
    paint(m_target);
    // The window began as a copy of the target, so both have the same count of bytes.
    std::copy_n(m_target.constBits(), m_target.sizeInBytes(), m_window.bits());
    series.times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    series.processorTime += processorTime() - used;
}

void FrameTimes::print(const QString& name, std::optional<double> more)
{
    // A name that was never taken throws here, which also keeps the divisions below from meeting
    // an empty series.
    auto& [times, used] = m_series.at(name);
    std::ranges::sort(times);
    // With 120 sorted times the median is at index 60 and the 95th percentile at 114.
    std::printf("%-30s %6.1f %6.1f %6.1f %6.1f", qPrintable(name), times[times.size() / 2],
        times[times.size() * 95 / 100], times.back(), used / double(times.size()));
    if (more)
        std::printf(" %6.1f", *more);
    std::printf("\n");
    std::fflush(stdout);
}
