#pragma once

#include "OrvaneExport/Films/AnimationPlan.h"

/// Both writers work beside their file and put it in place only in `finish`, so a film that fails or is cancelled
/// leaves an older one as it was. They throw `writeFailed`, also for `append` and `finish` without a `begin`.
namespace Orvane {

/// A GIF that loops for ever.
class GIFAnimationWriter final : public AnimationFrameWriter {
public:
    static constexpr int maxFramesPerSecond = 50; ///< viewers slow down whatever is faster

    /// Frames wider than `pixelWidth` are scaled down to it.
    GIFAnimationWriter(const QString& path, int pixelWidth);
    ~GIFAnimationWriter() override;

    /// Throws `invalidTiming` for too many frames a second, or a width below 1.
    void begin(const AnimationPlan& plan) override;
    void append(const AnimationFrame& frame) override;
    void finish() override;
    void cancel() noexcept override;

    const QString& path() const { return m_path; }
    int pixelWidth() const { return m_pixelWidth; }
    /// Known from `begin` on.
    std::optional<QSize> pixelSize() const { return m_pixelSize; }
    /// Of the finished file.
    std::optional<qint64> byteCount() const { return m_byteCount; }

    /// How long a frame shows. Its ends are rounded, not its length, so that the film keeps time.
    static int delayHundredths(qint64 index, int framesPerSecond);

private:
    struct Run;
    QString m_path;
    int m_pixelWidth;
    std::optional<QSize> m_pixelSize;
    std::optional<qint64> m_byteCount;
    std::unique_ptr<Run> m_run;
};

/// H.264 in an MPEG-4 file. An odd width or height loses a pixel.
class MP4AnimationWriter final : public AnimationFrameWriter {
public:
    /// `bitRate` is an average in bits a second; without one the encoder chooses.
    explicit MP4AnimationWriter(const QString& path, std::optional<qint64> bitRate = {});
    ~MP4AnimationWriter() override;

    void begin(const AnimationPlan& plan) override;
    void append(const AnimationFrame& frame) override;
    void finish() override;
    void cancel() noexcept override;

    const QString& path() const { return m_path; }
    /// Known from `begin` on.
    std::optional<QSize> pixelSize() const { return m_pixelSize; }

private:
    struct Run;
    QString m_path;
    std::optional<qint64> m_bitRate;
    std::optional<QSize> m_pixelSize;
    std::unique_ptr<Run> m_run;
};

}
