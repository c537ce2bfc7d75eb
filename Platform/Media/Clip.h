#pragma once

#include "Graphics/CGImage.h"
#include "Layers/Frames/Frame.h"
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
    /// For a window it gives the first frame only a moment to show that it is sound.
    static std::shared_ptr<Clip> open(const QString& path, Pace pace = Pace::exact);
    static std::shared_ptr<Clip> open(std::unique_ptr<VideoReader> reader, Pace pace);

    double duration() const { return m_times.back(); }
    /// Waits for the frame if it has to. None if that frame is damaged.
    CGImage pictureAt(double time);
    struct Newest {
        CGImage picture;
        bool isBehind; ///< a newer one is on its way
    };
    /// Never waits: the frame of `time` if it is ready, else the last one before it that is.
    Newest newestAt(double time);
    /// When the frame after that of `time` begins.
    double nextChange(double time) const;
    /// While it does not play, it lets go of the frames read ahead, and reads only what somebody waits for.
    void setPlaying(bool isPlaying);

private:
    explicit Clip(std::unique_ptr<VideoReader> reader);
    ~Clip();

    struct Place {
        double loopBegin;
        int frame;
    };
    bool beginsDamaged(Pace pace);
    int frameCount() const { return int(m_times.size()) - 1; }
    Place placeOf(double time) const;
    int aheadOfShown(int frame) const;
    bool isWanted(int frame) const;
    void moveTo(int frame, bool waits);
    std::optional<int> firstMissing() const;
    int towards(int frame, int lastRead) const;
    void dropUnwanted();
    void read();

    const std::unique_ptr<VideoReader> m_reader; ///< the worker's
    const std::vector<double> m_times;

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::map<int, CGImage> m_frames;
    CGImage m_newest; ///< of the frames up to `m_shown`
    int m_shown = 0; ///< the frame last asked for
    bool m_isAwaited = true;
    bool m_isPlaying = true;
    bool m_ends = false;
    std::thread m_worker;
};

}
