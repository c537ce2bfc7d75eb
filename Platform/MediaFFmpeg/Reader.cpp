#include "FFmpeg.h"

#include <QFileInfo>
#include <QThread>
#include <QTransform>
#include <algorithm>

extern "C" {
#include <libavutil/display.h>
}

namespace Platform::FFmpeg {

namespace {

/// By how many degrees the frames are to be turned, counter-clockwise.
double rotationOf(const AVStream& stream)
{
#if LIBAVFORMAT_VERSION_MAJOR < 61 // before FFmpeg 7
    const uint8_t* const matrix = av_stream_get_side_data(&stream, AV_PKT_DATA_DISPLAYMATRIX, nullptr);
#else
    const AVCodecParameters& codec = *stream.codecpar;
    const AVPacketSideData* const found
        = av_packet_side_data_get(codec.coded_side_data, codec.nb_coded_side_data, AV_PKT_DATA_DISPLAYMATRIX);
    const uint8_t* const matrix = found ? found->data : nullptr;
#endif
    return matrix ? av_display_rotation_get(reinterpret_cast<const int32_t*>(matrix)) : 0;
}

class Reader final : public VideoReader {
public:
    bool open(const QString& path) { return openFile(path) && openDecoder() && readStamps(); }
    std::vector<double> times() const override;
    QImage frame(int index) override;
    int keyFrame(int index) const override;

private:
    bool openFile(const QString& path);
    bool openDecoder();
    bool readStamps();
    int64_t keyStampFor(int64_t stamp) const;
    bool readPacket();
    bool decodeNext(int64_t wanted);
    QSize sizeInSquarePixels() const;
    QImage picture();

    Owned<AVFormatContext, avformat_close_input> m_file;
    AVStream* m_stream = nullptr;
    Codec m_decoder;
    const Packet m_packet{av_packet_alloc()};
    const Frame m_frame{av_frame_alloc()};
    Scaler m_scaler;

    // In the stream's own unit of time
    std::vector<int64_t> m_stamps; ///< of the frames, in the order in which they show
    std::vector<int64_t> m_keyStamps;
    int64_t m_end = 0;
    std::optional<int64_t> m_decoded; ///< the stamp of `m_frame`, while decoding can go on from there
};

/// Left to itself FFmpeg goes by what a file holds, and a text called "x.mp4" could make it open other files.
bool Reader::openFile(const QString& path)
{
    const QFileInfo info(path);
    if (!info.isFile())
        return false;
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", "file", 0);
    AVFormatContext* file = nullptr;
    const QByteArray address = "file:" + QFile::encodeName(info.absoluteFilePath());
    avformat_open_input(&file, address.constData(), av_find_input_format("mov"), &options);
    av_dict_free(&options);
    m_file.reset(file);
    return file;
}

bool Reader::openDecoder()
{
    const AVCodec* codec = nullptr;
    const int index = av_find_best_stream(m_file.get(), AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0);
    if (index < 0)
        return false;
    m_stream = m_file->streams[index];
    m_decoder.reset(avcodec_alloc_context3(codec));
    m_decoder->thread_count = std::min(QThread::idealThreadCount(), 8); // each holds frames of its own
    return avcodec_parameters_to_context(m_decoder.get(), m_stream->codecpar) >= 0
        && avcodec_open2(m_decoder.get(), codec, nullptr) >= 0;
}

bool Reader::readStamps()
{
    int packets = 0;
    for (; readPacket(); ++packets) {
        if (m_packet->flags & AV_PKT_FLAG_CORRUPT || m_packet->pts == AV_NOPTS_VALUE)
            return false;
        if (m_packet->flags & AV_PKT_FLAG_KEY)
            m_keyStamps.push_back(m_packet->pts);
        if (m_packet->flags & AV_PKT_FLAG_DISCARD) // trimmed away in an editor
            continue;
        m_stamps.push_back(m_packet->pts);
        m_end = std::max(m_end, m_packet->pts + std::max<int64_t>(m_packet->duration, 1));
    }
    std::ranges::sort(m_stamps);
    std::ranges::sort(m_keyStamps);
    const bool isWhole = packets >= avformat_index_get_entries_count(m_stream);
    return isWhole && !m_stamps.empty() && !m_keyStamps.empty();
}

std::vector<double> Reader::times() const
{
    const auto seconds = [this](int64_t stamp) { return (stamp - m_stamps.front()) * av_q2d(m_stream->time_base); };
    std::vector<double> times;
    std::ranges::transform(m_stamps, std::back_inserter(times), seconds);
    times.push_back(seconds(m_end));
    return times;
}

QImage Reader::frame(int index)
{
    const int64_t wanted = m_stamps[index];
    const int64_t key = keyStampFor(wanted);
    const bool isOnTheWay
        = m_decoded && *m_decoded <= wanted && (*m_decoded >= key || (index > 0 && *m_decoded == m_stamps[index - 1]));
    if (!isOnTheWay) {
        m_decoded.reset();
        avcodec_flush_buffers(m_decoder.get());
        if (av_seek_frame(m_file.get(), m_stream->index, key, AVSEEK_FLAG_BACKWARD) < 0)
            return {};
    }
    while (!m_decoded || *m_decoded < wanted) {
        m_decoded = decodeNext(wanted) ? std::optional(m_frame->best_effort_timestamp) : std::nullopt;
        if (!m_decoded)
            return {};
    }
    return picture();
}

int Reader::keyFrame(int index) const
{
    return std::min(index, int(std::ranges::lower_bound(m_stamps, keyStampFor(m_stamps[index])) - m_stamps.begin()));
}

int64_t Reader::keyStampFor(int64_t stamp) const
{
    return *(std::ranges::upper_bound(m_keyStamps.begin() + 1, m_keyStamps.end(), stamp) - 1);
}

/// The next one of the video; sound is passed over.
bool Reader::readPacket()
{
    do {
        av_packet_unref(m_packet.get());
        if (av_read_frame(m_file.get(), m_packet.get()) < 0)
            return false;
    } while (m_packet->stream_index != m_stream->index);
    return true;
}

/// Frames before `wanted` are left out unless others build on them, which only H.264 tells for certain.
bool Reader::decodeNext(int64_t wanted)
{
    int result = 0;
    while ((result = avcodec_receive_frame(m_decoder.get(), m_frame.get())) == AVERROR(EAGAIN)) {
        const AVPacket* const packet = readPacket() ? m_packet.get() : nullptr;
        const bool maySkip = packet && packet->pts < wanted && m_decoder->codec_id == AV_CODEC_ID_H264;
        m_decoder->skip_frame = maySkip ? AVDISCARD_NONREF : AVDISCARD_DEFAULT;
        avcodec_send_packet(m_decoder.get(), packet); // a damaged one is left out
    }
    return result >= 0;
}

/// Before it is turned. One side grows, so that no detail is lost.
QSize Reader::sizeInSquarePixels() const
{
    constexpr double most = 4; // a file may claim anything
    const AVRational shape = av_guess_sample_aspect_ratio(m_file.get(), m_stream, m_frame.get());
    const double ratio = shape.num > 0 ? std::clamp(av_q2d(shape), 1 / most, most) : 1;
    return {qRound(m_frame->width * std::max(ratio, 1.0)), qRound(m_frame->height / std::min(ratio, 1.0))};
}

QImage Reader::picture()
{
    // The scaler writes past the ends of rows, so the pixels are FFmpeg's, and go when the picture does.
    Frame rgb = makeFrame(sizeInSquarePixels(), AV_PIX_FMT_RGB32);
    if (!rgb || !m_scaler.convert(*m_frame, *rgb, *m_frame))
        return {};
    AVFrame* const pixels = rgb.release();
    const auto release = [](void* frame) { Frame(static_cast<AVFrame*>(frame)).reset(); };
    QImage picture(
        pixels->data[0], pixels->width, pixels->height, pixels->linesize[0], QImage::Format_RGB32, release, pixels);

    const double degrees = rotationOf(*m_stream);
    if (std::abs(degrees) > 45)
        return picture.transformed(QTransform().rotate(-90 * std::round(degrees / 90)));
    return picture;
}

}

std::unique_ptr<VideoReader> openReader(const QString& path)
{
    auto reader = std::make_unique<Reader>();
    return reader->open(path) ? std::move(reader) : nullptr;
}

}
