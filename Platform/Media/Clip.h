#pragma once

#include "Graphics/CGImage.h"
#include "Media/VideoCodecs.h"

#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

namespace Platform {

/// A silent video that repeats for ever. Its picture follows from the time alone, so moments may be asked for in any
/// order; a thread of its own decodes a few frames ahead of the last one. Times are seconds from its beginning.
class Clip {
public:
    /// Null for a file that is missing, cut off or no video, and where videos cannot be played at all.
    static std::shared_ptr<Clip> open(const QString& path);
    explicit Clip(std::unique_ptr<VideoReader> reader);
    ~Clip();

    double duration() const { return m_times.back(); }
    /// Waits for the frame if it has to. None if that frame is damaged.
    CGImage pictureAt(double time);
    /// When the frame after that of `time` begins.
    double nextChange(double time) const;
    /// Lets go of the frames read ahead, and from now on reads only what is asked for.
    void stopReadingAhead();

private:
    struct Place {
        double loopBegin;
        int frame;
    };
    int frameCount() const { return int(m_times.size()) - 1; }
    Place placeOf(double time) const;
    bool isWanted(int frame) const;
    std::optional<int> firstMissing() const;
    void dropUnwanted();
    void read();

    const std::unique_ptr<VideoReader> m_reader; ///< the worker's
    const std::vector<double> m_times;

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::map<int, CGImage> m_frames;
    int m_shown = 0; ///< the frame last asked for
    int m_ahead = 12;
    bool m_ends = false;
    std::thread m_worker;
};

}
