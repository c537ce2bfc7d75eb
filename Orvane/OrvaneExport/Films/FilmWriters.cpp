/*
 * Encodes the frames of a film into GIF and MP4 files. `begin` opens a save file and an encoder,
 * held together in a `Run`, `append` feeds the encoder, and `finish` completes it and then puts
 * the file in place. Letting go of the `Run` before that discards the new file, which is all that
 * `cancel` has to do. Runtime errors along the way, a missing `Run` among them, become failures
 * that name the path.
 */
#include "OrvaneExport/Films/FilmWriters.h"

#include "Media/GIFEncoder.h"
#include "Media/VideoCodecs.h"
#include "OrvaneExport/SlideExporter.h"

#include <QFileInfo>
#include <QSaveFile>

namespace Orvane {

namespace {

using Failure = SlideExporter::Failure;

/// Turns the trouble of an encoder or its file into a failure of the exporter.
void writing(const QString& path, const std::function<void()>& work)
{
    try {
        work();
    } catch (const Failure&) {
        // Caught first so that a failure from within, such as that of a frame without an image,
        // keeps its own kind.
        throw;
    } catch (const std::runtime_error& error) {
        throw Failure(Failure::Kind::writeFailed,
            QStringLiteral("“%1” could not be written: %2.").arg(path, QString::fromUtf8(error.what())));
    }
}

/// Lies beside its place until it is kept.
class FilmFile : public QSaveFile {
public:
    explicit FilmFile(const QString& path)
        : QSaveFile(path)
    {
        check(open(WriteOnly));
    }
    /// `commit` alone overlooks bytes that found no room.
    void keep() { check(flush() && commit()); }

private:
    void check(bool done) const
    {
        if (!done)
            throw std::runtime_error(errorString().toStdString());
    }
};

template <class Run> Run& underWay(const std::unique_ptr<Run>& run)
{
    if (!run)
        throw std::runtime_error("no film was begun");
    return *run;
}

const Platform::VideoCodecs& codecs()
{
    if (!Platform::VideoCodecs::shared())
        throw std::runtime_error("the video encoder could not be loaded");
    return *Platform::VideoCodecs::shared();
}

}

struct GIFAnimationWriter::Run {
    Run(const QString& path, QSize size, int framesPerSecond)
        : file(path)
        , encoder(file, size)
        , framesPerSecond(framesPerSecond)
    {
    }
    // Declared before the encoder, which writes into it: it is made first and destroyed last.
    FilmFile file;
    Platform::GIFEncoder encoder;
    int framesPerSecond;
};

GIFAnimationWriter::GIFAnimationWriter(const QString& path, int pixelWidth)
    : m_path(path)
    , m_pixelWidth(pixelWidth)
{
}

GIFAnimationWriter::~GIFAnimationWriter() = default;

void GIFAnimationWriter::begin(const AnimationPlan& plan)
{
    if (m_pixelWidth < 1 || plan.timing.framesPerSecond() > maxFramesPerSecond) {
        throw Failure(Failure::Kind::invalidTiming,
            QStringLiteral("A GIF needs a width, and has at most %1 frames a second.").arg(maxFramesPerSecond));
    }
    const int width = std::min(plan.pixelWidth, m_pixelWidth);
    // The height follows the plan's proportions: 1920 by 1080 at a width of 640 gives 360. A very
    // flat film still keeps one row.
    const QSize size(width, std::max(1, qRound(double(width) * plan.pixelHeight / std::max(1, plan.pixelWidth))));
    writing(m_path, [&] { m_run = std::make_unique<Run>(m_path, size, plan.timing.framesPerSecond()); });
    m_pixelSize = size;
    // A count left from an earlier film would not be that of this one.
    m_byteCount.reset();
}

void GIFAnimationWriter::append(const AnimationFrame& frame)
{
    writing(m_path, [&] {
        Run& run = underWay(m_run);
        run.encoder.append(pixelsOf(frame), delayHundredths(frame.index, run.framesPerSecond));
    });
}

void GIFAnimationWriter::finish()
{
    writing(m_path, [&] {
        // Taken out of the member first, so that the run ends here even if the encoder or the file
        // throws. The unfinished file is then discarded, and a later `append` finds no film under
        // way.
        const auto run = std::move(m_run);
        underWay(run).encoder.finish();
        run->file.keep();
    });
    // Read only now, as the path holds this film only once the file is kept.
    m_byteCount = QFileInfo(m_path).size();
}

void GIFAnimationWriter::cancel() noexcept
{
    m_run.reset();
}

int GIFAnimationWriter::delayHundredths(qint64 index, int framesPerSecond)
{
    // Rounds 100 * frame / framesPerSecond to the nearest whole number in integers. At 30 frames a
    // second the first frames begin at 0, 3, 7 and 10 hundredths, so the delays are 3, 4 and 3,
    // and three frames take exactly a tenth of a second.
    const auto beginOf = [&](qint64 frame) { return (200 * frame + framesPerSecond) / (2 * framesPerSecond); };
    return int(beginOf(index + 1) - beginOf(index));
}

struct MP4AnimationWriter::Run {
    Run(const QString& path, const Platform::VideoSettings& settings)
        : file(path)
        , encoder(codecs().writer(file, settings))
    {
    }
    FilmFile file;
    std::unique_ptr<Platform::VideoWriter> encoder;
};

MP4AnimationWriter::MP4AnimationWriter(const QString& path, std::optional<qint64> bitRate)
    : m_path(path)
    , m_bitRate(bitRate)
{
}

MP4AnimationWriter::~MP4AnimationWriter() = default;

void MP4AnimationWriter::begin(const AnimationPlan& plan)
{
    // 853 becomes 852, and a length of 1 is raised to 2 instead of falling to 0.
    const auto even = [](int length) { return std::max(2, length - length % 2); };
    const Platform::VideoSettings settings{
        .size = {even(plan.pixelWidth), even(plan.pixelHeight)},
        .framesPerSecond = plan.timing.framesPerSecond(),
        .bitRate = m_bitRate,
    };
    writing(m_path, [&] { m_run = std::make_unique<Run>(m_path, settings); });
    m_pixelSize = settings.size;
}

void MP4AnimationWriter::append(const AnimationFrame& frame)
{
    writing(m_path, [&] { underWay(m_run).encoder->append(pixelsOf(frame), frame.index); });
}

void MP4AnimationWriter::finish()
{
    writing(m_path, [&] {
        // Taken out first for the same reason as in the GIF writer: a failure must not leave a
        // half finished run behind.
        const auto run = std::move(m_run);
        underWay(run).encoder->finish();
        run->file.keep();
    });
}

void MP4AnimationWriter::cancel() noexcept
{
    m_run.reset();
}

}
