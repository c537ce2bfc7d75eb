#include "Media/Clip.h"

#include <algorithm>

namespace Platform {

std::shared_ptr<Clip> Clip::open(const QString& path)
{
    const VideoCodecs* const codecs = VideoCodecs::shared();
    auto reader = codecs ? codecs->reader(path) : nullptr;
    const auto clip = reader ? std::make_shared<Clip>(std::move(reader)) : nullptr;
    return clip && clip->pictureAt(0) ? clip : nullptr;
}

Clip::Clip(std::unique_ptr<VideoReader> reader)
    : m_reader(std::move(reader))
    , m_times(m_reader->times())
    , m_worker(&Clip::read, this)
{
}

Clip::~Clip()
{
    {
        const std::lock_guard lock(m_mutex);
        m_ends = true;
    }
    m_changed.notify_all();
    m_worker.join();
}

Clip::Place Clip::placeOf(double time) const
{
    constexpr double rounding = 1e-6; // a clock that was moved by a frame's length may fall just short of the next
    const double moment = std::max(time, 0.0) + rounding;
    const double inLoop = std::fmod(moment, duration());
    return {moment - inLoop, int(std::ranges::upper_bound(m_times, inLoop) - m_times.begin()) - 1};
}

CGImage Clip::pictureAt(double time)
{
    const int frame = placeOf(time).frame;
    std::unique_lock lock(m_mutex);
    m_shown = frame;
    dropUnwanted();
    m_changed.notify_all();
    m_changed.wait(lock, [&] { return m_frames.contains(frame); });
    return m_frames[frame];
}

double Clip::nextChange(double time) const
{
    const auto [loopBegin, frame] = placeOf(time);
    return loopBegin + m_times[frame + 1];
}

void Clip::stopReadingAhead()
{
    const std::lock_guard lock(m_mutex);
    m_ahead = 0;
    dropUnwanted();
}

/// Counted around the end, so that the loop does not stall there.
bool Clip::isWanted(int frame) const
{
    return (frame - m_shown + frameCount()) % frameCount() <= m_ahead;
}

std::optional<int> Clip::firstMissing() const
{
    for (int i = 0; i <= m_ahead; ++i) {
        if (const int frame = (m_shown + i) % frameCount(); !m_frames.contains(frame))
            return frame;
    }
    return {};
}

void Clip::dropUnwanted()
{
    std::erase_if(m_frames, [this](const auto& entry) { return !isWanted(entry.first); });
}

void Clip::read()
{
    std::unique_lock lock(m_mutex);
    while (true) {
        m_changed.wait(lock, [this] { return m_ends || firstMissing(); });
        if (m_ends)
            return;
        const int frame = *firstMissing();
        lock.unlock();
        const CGImage picture(m_reader->frame(frame));
        lock.lock();
        if (isWanted(frame))
            m_frames[frame] = picture;
        m_changed.notify_all();
    }
}

}
