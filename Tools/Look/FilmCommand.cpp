/*
 * Renders one slide into a GIF or MP4 and counts the frames on standard error. The ending of the
 * path picks the writer, which goes to the exporter side by side with Progress. A crop to the demo
 * and the whole slide take separate ways, since they reckon size and scale differently. A failed
 * export leaves as a UsageError, like a wrong argument.
 */
#include "OrvaneExport/Films/FilmWriters.h"
#include "OrvaneExport/SlideExporter.h"
#include "SlideArguments.h"

#include <cstdio>

using namespace Orvane;

namespace {

constexpr CGSize slideSize{1280, 720};

class Progress final : public AnimationFrameWriter {
public:
    void begin(const AnimationPlan& plan) override { m_total = plan.frameCount(); }
    void append(const AnimationFrame& frame) override
    {
        // The index counts from zero, so the first of 90 frames reads "1 of 90". The carriage
        // return lets each count write over the last.
        std::fprintf(stderr, "\r%lld of %lld", frame.index + 1, m_total);
    }
    void finish() override { cancel(); }
    void cancel() noexcept override
    {
        // Taking the total and leaving zero ends the line once, even if cancel follows finish.
        // Without a begin, or with a plan of no frames, nothing is printed.
        if (std::exchange(m_total, 0) > 0)
            std::fprintf(stderr, "\n");
    }

private:
    qint64 m_total = 0;
};

std::shared_ptr<AnimationFrameWriter> writerFor(const QString& path, CGSize pixels)
{
    if (path.endsWith(".gif", Qt::CaseInsensitive))
        return std::make_shared<GIFAnimationWriter>(path, int(pixels.width));
    if (path.endsWith(".mp4", Qt::CaseInsensitive))
        return std::make_shared<MP4AnimationWriter>(path);
    throw UsageError("the name of a film ends in .gif or .mp4");
}

}

void filmCommand(const QStringList& arguments)
try {
    const SlideArguments read(arguments, {"fps", "seconds", "size", "crop"}, 2, 2);
    const Slide& slide = slideNamed(read.words()[0]);
    const AnimationTiming timing(int(read.number("fps", 30)), read.number("seconds", 3));
    const CGSize pixels = read.size(slideSize);
    const AnimationWriters writers{writerFor(read.words()[1], pixels), std::make_shared<Progress>()};

    if (const QString crop = read.text("crop"); crop == "demo") {
        AnimationView view = AnimationView::demo();
        view.pixelSize = pixels;
        view.fitsFrameToPart = true;
        SlideExporter(read.images(), slideSize, pixels.width / slideSize.width)
            .exportAnimation(slide, timing, view, writers);
    } else if (crop.isEmpty() || crop == "slide") {
        // At a width of 640 the scale is 0.5, and 640 x 360 pixels divided by it give the full
        // 1280 x 720 again. Only the width sets the scale, so another shape of film changes the
        // height of the slide's area.
        const double scale = pixels.width / slideSize.width; // a small film shows the same slide, only smaller
        SlideExporter(read.images(), pixels * (1 / scale), scale)
            .exportAnimation(slide, timing, AnimationView::slide(), writers);
    } else {
        throw UsageError("--crop is demo or slide");
    }
} catch (const SlideExporter::Failure& failure) {
    throw UsageError(QString::fromUtf8(failure.what()));
}
