#pragma once

#include "Media/VideoCodecs.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

namespace Platform::FFmpeg {

/// Owns one of FFmpeg's objects; `release` takes it, or the place where it is kept.
template <auto release> struct Release {
    template <class T> void operator()(T* object) const
    {
        if constexpr (std::is_invocable_v<decltype(release), T**>)
            release(&object);
        else
            release(object);
    }
};
template <class T, auto release> using Owned = std::unique_ptr<T, Release<release>>;

using Codec = Owned<AVCodecContext, avcodec_free_context>;
using Frame = Owned<AVFrame, av_frame_free>;
using Packet = Owned<AVPacket, av_packet_free>;

/// Converts frames of one size and format into another. Tags on a frame convert nothing, so it is told the matrix.
class Scaler {
public:
    /// `yuv` is the one of the two that is not RGB. False if it cannot be done.
    bool convert(const AVFrame& from, AVFrame& to, const AVFrame& yuv);

private:
    Owned<SwsContext, sws_freeContext> m_context;
    std::array<int, 8> m_madeFor{};
};

/// A frame with room for its pixels, or null.
Frame makeFrame(QSize size, AVPixelFormat format);

std::unique_ptr<VideoReader> openReader(const QString& path);
std::unique_ptr<VideoWriter> openWriter(QIODevice& file, const VideoSettings& settings);

}
