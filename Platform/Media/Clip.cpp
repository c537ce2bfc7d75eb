/*
 * Decodes a looping video on a thread of its own and gives out its pictures by time. A caller
 * turns the time into a frame, moves `m_shown` there and wakes the worker, which reads the first
 * wanted frame that `m_frames` lacks. The mutex guards what both sides change, but is free while a
 * frame is decoded. `m_changed` wakes callers and worker alike, so each waits with a condition of
 * its own.
 */
#include "Media/Clip.h"

#include "Core/Parallel.h"

#include <QThreadPool>
#include <algorithm>

namespace Platform {

static constexpr int framesAhead = 12;

std::shared_ptr<Clip> Clip::open(const QString& path, Pace pace)
{
    const VideoCodecs* const codecs = VideoCodecs::shared();
    auto reader = codecs ? codecs->reader(path) : nullptr;
    return reader ? open(std::move(reader), pace) : nullptr;
}

std::shared_ptr<Clip> Clip::open(std::unique_ptr<VideoReader> reader, Pace pace)
{
    // Its end has to wait for the frame that is being read.
    const auto endInBackground = [](Clip* clip) { workers().start([clip] { delete clip; }); };
    const std::shared_ptr<Clip> clip(new Clip(std::move(reader)), endInBackground);
    return clip->beginsDamaged(pace) ? nullptr : clip;
}

// The thread starts at once, which is why `m_worker` is the last member: all that `read` uses
// exists by then.
Clip::Clip(std::unique_ptr<VideoReader> reader)
    : m_reader(std::move(reader))
    , m_times(m_reader->times())
    , m_worker(&Clip::read, this)
{
}

Clip::~Clip()
{
    {
        // Without the lock the worker could miss the call between its check and its sleep, and
        // `join` would wait for ever.
        const std::lock_guard lock(m_mutex);
        m_ends = true;
    }
    m_changed.notify_all();
    m_worker.join();
}

bool Clip::beginsDamaged(Pace pace)
{
    if (pace == Pace::exact)
        return !pictureAt(0);
    std::unique_lock lock(m_mutex);
    const bool isRead = m_changed.wait_for(lock, std::chrono::milliseconds(100), [&] { return m_frames.contains(0); });
    // A frame that is not read in time counts as sound.
    return isRead && !m_frames[0];
}

Clip::Place Clip::placeOf(double time) const
{
    constexpr double rounding = 1e-6; // a clock that was moved by a frame's length may fall just short of the next
    const double moment = std::max(time, 0.0) + rounding;
    const double inLoop = std::fmod(moment, duration());
    // The last entry is the end, not a frame. With times 0, 0.04 and 0.08, the time 0.13 lies 0.05
    // into the loop that begins at 0.08, in frame 1.
    return {moment - inLoop, int(std::ranges::upper_bound(m_times, inLoop) - m_times.begin()) - 1};
}

CGImage Clip::pictureAt(double time)
{
    const int frame = placeOf(time).frame;
    std::unique_lock lock(m_mutex);
    moveTo(frame, true);
    m_changed.wait(lock, [&] { return m_frames.contains(frame); });
    return m_frames[frame];
}

Clip::Newest Clip::newestAt(double time)
{
    const int frame = placeOf(time).frame;
    const std::lock_guard lock(m_mutex);
    moveTo(frame, false);
    // A paused clip is not behind, since nobody is going to read the frame.
    return {m_newest, m_isPlaying && !m_frames.contains(frame)};
}

double Clip::nextChange(double time) const
{
    const auto [loopBegin, frame] = placeOf(time);
    return loopBegin + m_times[frame + 1];
}

void Clip::setPlaying(bool isPlaying)
{
    const std::lock_guard lock(m_mutex);
    m_isPlaying = isPlaying;
    dropUnwanted();
}

/// Counted around the end, so that the loop does not stall there.
int Clip::aheadOfShown(int frame) const
{
    // Of 100 frames with 98 shown, frame 2 is 4 ahead, and frame 97, just passed, is 99 ahead.
    return (frame - m_shown + frameCount()) % frameCount();
}

bool Clip::isWanted(int frame) const
{
    return aheadOfShown(frame) <= (m_isPlaying ? framesAhead : 0);
}

void Clip::moveTo(int frame, bool waits)
{
    // The frames passed on the way leave their latest picture in `m_newest`. This has to come
    // before `m_shown` changes and they are dropped.
    for (int i = 0; i <= std::min(aheadOfShown(frame), framesAhead); ++i) {
        if (const auto passed = m_frames.find((m_shown + i) % frameCount()); passed != m_frames.end())
            m_newest = passed->second;
    }
    m_shown = frame;
    m_isAwaited = waits;
    dropUnwanted();
    m_changed.notify_all();
}

std::optional<int> Clip::firstMissing() const
{
    if (!m_isPlaying && !m_isAwaited)
        return {};
    for (int i = 0; i <= framesAhead; ++i) {
        if (const int frame = (m_shown + i) % frameCount(); isWanted(frame) && !m_frames.contains(frame))
            return frame;
    }
    return {};
}

/// The next frame of a reader that has fallen behind. It goes on in short strides, so that the clip keeps moving, and
/// leaps only to a key frame that the clock has passed.
int Clip::towards(int frame, int lastRead) const
{
    constexpr int stride = 3;
    const int key = m_reader->keyFrame(frame);
    // After frame 10 and on the way to 20, it reads 13 if the key frame is 0, but 16 if that is
    // the key frame. Once the loop has begun again, it starts from the key frame.
    return lastRead < frame ? std::clamp(lastRead + stride, key, frame) : key;
}

void Clip::dropUnwanted()
{
    std::erase_if(m_frames, [this](const auto& entry) { return !isWanted(entry.first); });
}

void Clip::read()
{
    std::unique_lock lock(m_mutex);
    for (int frame = 0;;) {
        m_changed.wait(lock, [this] { return m_ends || firstMissing(); });
        if (m_ends)
            return;
        const int missing = *firstMissing();
        // An awaited frame is read itself, as `pictureAt` waits for that very one.
        frame = missing == m_shown && !m_isAwaited ? towards(missing, frame) : missing;
        lock.unlock();
        const CGImage picture(m_reader->frame(frame));
        lock.lock();
        // The clock may have moved on during the decoding. A frame that comes too late can still
        // be the newest picture.
        if (isWanted(frame))
            m_frames[frame] = picture;
        else if (m_isPlaying)
            m_newest = picture;
        m_changed.notify_all();
    }
}

}
