/*
 * Turns pictures into H.264 inside an MPEG-4 file that is written through a QIODevice. The
 * constructor opens the encoder, the output and the container and writes the header. Then append
 * copies each picture into an RGB frame, converts it to YUV and gives it to encode, which moves
 * the packets that are ready into the container. A last call of finish empties the encoder and
 * writes the trailer. FFmpeg's error codes turn into exceptions in check.
 */
#include "FFmpeg.h"

#include <QFileDevice>
#include <stdexcept>

extern "C" {
#include <libavutil/opt.h>
}

namespace Platform::FFmpeg {

namespace {

void check(int result)
{
    if (result < 0) {
        char reason[AV_ERROR_MAX_STRING_SIZE];
        throw std::runtime_error(av_make_error_string(reason, sizeof reason, result));
    }
}

// FFmpeg may have replaced the buffer it was given, and freeing the context does not free it. So
// the buffer is taken from the context, and goes first.
void releaseOutput(AVIOContext* output)
{
    av_freep(&output->buffer);
    avio_context_free(&output);
}

/// A file that takes only some of the bytes has run out of room, but does not say so yet.
int troubleOf(const QIODevice& device)
{
    const auto* const file = qobject_cast<const QFileDevice*>(&device);
    // NoError counts as full because a short write may leave no error behind. A device that is not
    // a file gives EIO.
    const bool isFull = file && (file->error() == QFileDevice::ResourceError || file->error() == QFileDevice::NoError);
    return AVERROR(isFull ? ENOSPC : EIO);
}

AVIOContext* outputTo(QIODevice& file)
{
    constexpr int bufferSize = 1 << 16;
    const auto write = [](void* file, auto* bytes, int count) { // const from FFmpeg 7 on
        auto& device = *static_cast<QIODevice*>(file);
        return device.write(reinterpret_cast<const char*>(bytes), count) == count ? count : troubleOf(device);
    };
    const auto seek = [](void* file, int64_t offset, int whence) -> int64_t {
        auto& device = *static_cast<QIODevice*>(file);
        // Only absolute positions are served, so FFmpeg's question for the size gets EINVAL as
        // well. Seeking itself is needed: the MPEG-4 muxer goes back to fill in the length of the
        // media data at the end.
        return whence != SEEK_SET ? AVERROR(EINVAL) : device.seek(offset) ? offset : troubleOf(device);
    };
    return avio_alloc_context(
        static_cast<uint8_t*>(av_malloc(bufferSize)), bufferSize, true, &file, nullptr, write, seek);
}

Codec openEncoder(const VideoSettings& settings)
{
    const AVCodec* const codec = avcodec_find_encoder_by_name("libx264");
    check(codec ? 0 : AVERROR_ENCODER_NOT_FOUND);
    Codec encoder(avcodec_alloc_context3(codec));
    encoder->width = settings.size.width();
    encoder->height = settings.size.height();
    encoder->pix_fmt = AV_PIX_FMT_YUV420P;
    encoder->time_base = {1, settings.framesPerSecond};
    encoder->framerate = {settings.framesPerSecond, 1};
    // Two seconds of frames, so 60 at 30 a second; the limit keeps the doubling within an int.
    encoder->gop_size = 2 * std::min(settings.framesPerSecond, INT_MAX / 2);
    encoder->color_primaries = AVCOL_PRI_BT709;
    encoder->color_trc = AVCOL_TRC_BT709;
    encoder->colorspace = AVCOL_SPC_BT709;
    encoder->color_range = AVCOL_RANGE_MPEG;
    // MPEG-4 keeps the parameter sets once, in its header. The encoder therefore has them ready
    // when it is opened, before the constructor of Writer copies them to the stream.
    encoder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    if (settings.isFrugal) {
        encoder->thread_count = 1;
        encoder->max_b_frames = 0;
    }
    // The one preset that is faster still would fall back to the Baseline profile.
    av_opt_set(encoder->priv_data, "preset", settings.isFrugal ? "superfast" : "fast", 0);
    av_opt_set(encoder->priv_data, "profile", "high", 0);
    if (settings.bitRate)
        encoder->bit_rate = *settings.bitRate;
    else
        av_opt_set(encoder->priv_data, "crf", "18", 0);
    check(avcodec_open2(encoder.get(), codec, nullptr));
    return encoder;
}

class Writer final : public VideoWriter {
public:
    Writer(QIODevice& file, const VideoSettings& settings);
    void append(const QImage& picture, qint64 index) override;
    void finish() override;

private:
    void encode(const AVFrame* frame);

    // The order matters: m_yuv takes its format from m_encoder, and m_file, which points to
    // m_output, is destroyed before it.
    const Codec m_encoder;
    const Owned<AVIOContext, releaseOutput> m_output;
    Owned<AVFormatContext, avformat_free_context> m_file;
    AVStream* m_stream = nullptr;
    const Packet m_packet{av_packet_alloc()};
    Frame m_rgb; ///< a copy of the picture with room to spare, for the scaler reads past the ends of rows
    const Frame m_yuv;
    Scaler m_scaler;
};

Writer::Writer(QIODevice& file, const VideoSettings& settings)
    : m_encoder(openEncoder(settings))
    , m_output(outputTo(file))
    , m_yuv(makeFrame(settings.size, m_encoder->pix_fmt))
{
    AVFormatContext* context = nullptr;
    check(avformat_alloc_output_context2(&context, nullptr, "mp4", nullptr));
    m_file.reset(context);
    m_file->pb = m_output.get();
    m_stream = avformat_new_stream(context, nullptr);
    m_stream->time_base = m_encoder->time_base;
    check(avcodec_parameters_from_context(m_stream->codecpar, m_encoder.get()));
    // The muxer may choose another time base for the stream here, which is why encode rescales. If
    // it takes 1/15360 at 30 frames a second, a duration of 1 becomes 512.
    check(avformat_write_header(context, nullptr));
}

void Writer::append(const QImage& picture, qint64 index)
{
    if (!m_rgb || QSize(m_rgb->width, m_rgb->height) != picture.size())
        m_rgb = makeFrame(picture.size(), AV_PIX_FMT_RGB32);
    // The encoder may still refer to the pixels of the frame before; then this gives m_yuv a
    // buffer of its own, so that converting does not alter a waiting frame. A frame that could not
    // be allocated also comes to light here.
    check(m_rgb && m_yuv ? av_frame_make_writable(m_yuv.get()) : AVERROR(ENOMEM));
    // Row by row, because the two may pad their rows differently.
    for (int y = 0; y < picture.height(); ++y)
        std::copy_n(picture.constScanLine(y), 4 * picture.width(), m_rgb->data[0] + y * m_rgb->linesize[0]);
    m_yuv->colorspace = m_encoder->colorspace;
    m_yuv->color_range = m_encoder->color_range;
    m_yuv->pts = index;
    check(m_scaler.convert(*m_rgb, *m_yuv, *m_yuv) ? 0 : AVERROR(EINVAL));
    encode(m_yuv.get());
}

void Writer::finish()
{
    encode(nullptr);
    check(av_write_trailer(m_file.get()));
}

/// Null asks for all that the encoder has held back.
void Writer::encode(const AVFrame* frame)
{
    check(avcodec_send_frame(m_encoder.get(), frame));
    int result = 0;
    // One frame may yield no packet or several. Taking them until none is left keeps
    // avcodec_send_frame from refusing the next frame with EAGAIN.
    while ((result = avcodec_receive_packet(m_encoder.get(), m_packet.get())) >= 0) {
        m_packet->duration = 1; // or the last frame would last no time
        av_packet_rescale_ts(m_packet.get(), m_encoder->time_base, m_stream->time_base);
        check(av_interleaved_write_frame(m_file.get(), m_packet.get()));
    }
    // EAGAIN means that the encoder wants more frames, AVERROR_EOF that it has been emptied.
    if (result != AVERROR(EAGAIN) && result != AVERROR_EOF)
        check(result);
}

}

std::unique_ptr<VideoWriter> openWriter(QIODevice& file, const VideoSettings& settings)
{
    return std::make_unique<Writer>(file, settings);
}

}
