#include "FrameTimes.h"

#include <chrono>
#include <cstdio>

FrameTimes::FrameTimes(CGSize size)
    : m_target(int(size.width), int(size.height), QImage::Format_RGB32)
    , m_window(m_target.copy())
{
}

void FrameTimes::take(const std::function<void(QImage&)>& paint)
{
    const auto start = std::chrono::steady_clock::now();
    paint(m_target);
    std::copy_n(m_target.constBits(), m_target.sizeInBytes(), m_window.bits());
    m_times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
}

void FrameTimes::print(const QString& name)
{
    std::ranges::sort(m_times);
    std::printf("%-30s %6.1f %6.1f %6.1f\n", qPrintable(name), m_times[m_times.size() / 2],
        m_times[m_times.size() * 95 / 100], m_times.back());
    std::fflush(stdout);
}
