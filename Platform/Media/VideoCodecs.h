#pragma once

#include <QImage>
#include <memory>
#include <optional>
#include <vector>

class QIODevice;

namespace Platform {

/// The frames of a video file. For one thread at a time.
class VideoReader {
public:
    virtual ~VideoReader() = default;
    /// When each frame begins, in seconds from 0 on, and then when the last one ends.
    virtual std::vector<double> times() const = 0;
    /// RGB32 in square pixels, turned as the file says; null if it is damaged. The frame after the one before costs
    /// least.
    virtual QImage frame(int index) = 0;
    /// The last frame up to `index` that is decoded without those before it.
    virtual int keyFrame(int index) const = 0;
};

struct VideoSettings {
    QSize size; ///< even both ways
    int framesPerSecond = 30;
    std::optional<qint64> bitRate{}; ///< on average, in bits a second; without one, as many as a good picture takes
    bool isFrugal = false; ///< a larger file, for little work on a single core
};

/// Encodes H.264 (High profile, BT.709, a key frame at least every two seconds) into MPEG-4. What goes wrong is thrown
/// as `std::runtime_error`.
class VideoWriter {
public:
    virtual ~VideoWriter() = default;
    /// A picture of 32 bits a pixel, which is scaled to the video's size and shown at `index` / frames a second.
    virtual void append(const QImage& picture, qint64 index) = 0;
    /// Without this the file is of no use.
    virtual void finish() = 0;
};

/// FFmpeg brings a hundred libraries, which would slow down every start. So it lies in a module of its own,
/// `lib/orvane/orvane-ffmpeg.so` beside the program's `bin`, that is loaded when it is first asked for.
class VideoCodecs {
public:
    /// Null when the module cannot be loaded. Usable from any thread.
    static const VideoCodecs* shared();

    /// Null for a file that is missing, cut off, or neither MPEG-4 nor MOV.
    virtual std::unique_ptr<VideoReader> reader(const QString& path) const = 0;
    /// `file` is open, can seek, and outlives the writer.
    virtual std::unique_ptr<VideoWriter> writer(QIODevice& file, const VideoSettings& settings) const = 0;

protected:
    ~VideoCodecs() = default;
};

}

/// All that the module shows of itself.
extern "C" Q_DECL_EXPORT const Platform::VideoCodecs* orvaneVideoCodecs();
