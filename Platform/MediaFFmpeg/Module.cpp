/*
 * Lets the reader and the writer share one way to convert and allocate frames, and hands the
 * program the single object through which both are opened. That object is reached through the
 * exported C function and passes each request on to openReader or openWriter. A Scaler keeps its
 * context from call to call and builds a new one only when the sizes, formats or colour tags
 * change.
 */
#include "FFmpeg.h"

namespace Platform::FFmpeg {

bool Scaler::convert(const AVFrame& from, AVFrame& to, const AVFrame& yuv)
{
    const std::array<int, 8> task{
        from.width, from.height, from.format, to.width, to.height, to.format, yuv.colorspace, yuv.color_range};
    // The task is stored even if no context comes of it, so one that cannot be done fails again
    // without another attempt.
    if (std::exchange(m_madeFor, task) != task) {
        m_context.reset(sws_getContext(from.width, from.height, AVPixelFormat(from.format), to.width, to.height,
            AVPixelFormat(to.format), SWS_BICUBIC, nullptr, nullptr, nullptr));
        // An untagged frame of 576 rows gets the BT.601 matrix, one of 720 rows that of BT.709.
        const int guess = yuv.height > 576 ? SWS_CS_ITU709 : SWS_CS_ITU601; // as players do
        const int* const matrix = sws_getCoefficients(yuv.colorspace == AVCOL_SPC_UNSPECIFIED ? guess : yuv.colorspace);
        const bool isFull = yuv.color_range == AVCOL_RANGE_JPEG;
        constexpr int unchanged = 1 << 16; // contrast and saturation
        if (m_context)
            sws_setColorspaceDetails(m_context.get(), matrix, isFull, matrix, isFull, 0, unchanged, unchanged);
    }
    return m_context && sws_scale(m_context.get(), from.data, from.linesize, 0, from.height, to.data, to.linesize) > 0;
}

Frame makeFrame(QSize size, AVPixelFormat format)
{
    Frame frame(av_frame_alloc());
    frame->width = size.width();
    frame->height = size.height();
    frame->format = format;
    return av_frame_get_buffer(frame.get(), 0) < 0 ? nullptr : std::move(frame);
}

namespace {

class Codecs final : public VideoCodecs {
public:
    Codecs() { av_log_set_level(AV_LOG_QUIET); }

    std::unique_ptr<VideoReader> reader(const QString& path) const override { return openReader(path); }
    std::unique_ptr<VideoWriter> writer(QIODevice& file, const VideoSettings& settings) const override
    {
        return openWriter(file, settings);
    }
};

}

}

const Platform::VideoCodecs* orvaneVideoCodecs()
{
    // Made at the first call, which C++ guards against several threads; that also silences
    // FFmpeg's log for the whole process.
    static const Platform::FFmpeg::Codecs codecs;
    return &codecs;
}
