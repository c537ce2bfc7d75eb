/*
 * Plays a slide on an off-screen stage, takes pictures of it and encodes pictures as PNG, JPEG or
 * PDF files. Each picture method builds a stage of its own from the exporter's images, size and
 * scale, so no call inherits the step or the time another has reached. Within a call the order is
 * to wait, take the picture and then advance.
 */
#include "OrvaneExport/SlideExporter.h"

#include "Core/Files.h"
#include "Graphics/PDFDocument.h"
#include "OrvaneExport/OffScreenSlide.h"

#include <map>

namespace Orvane {

namespace {

/// Turns the trouble with a file into a failure of the exporter.
void write(const std::function<void()>& work)
{
    // Only a `FileError` is translated; any other exception leaves `work` unchanged.
    try {
        work();
    } catch (const Platform::FileError& error) {
        throw SlideExporter::Failure(SlideExporter::Failure::Kind::writeFailed, error.sentence());
    }
}

}

SlideExporter::SlideExporter(std::shared_ptr<const ImageLoading> images, CGSize size, double scale)
    : m_images(std::move(images))
    , m_size(size)
    , m_scale(scale)
{
    // The test is negated as a whole so that NaN, for which each comparison is false, is refused
    // too.
    if (!(size.width > 0 && size.height > 0 && scale > 0))
        throw Failure(
            Failure::Kind::invalidSize, QStringLiteral("A picture needs a width, a height and a scale above 0."));
}

std::vector<CGImage> SlideExporter::stepPictures(const Slide& slide, double offset) const
{
    OffScreenSlide stage(slide, m_images, m_size, m_scale);
    std::vector<CGImage> pictures;
    do {
        stage.wait(offset);
        pictures.push_back(stage.picture());
    } while (stage.advance());
    return pictures;
}

CGImage SlideExporter::finalPicture(const Slide& slide, double offset) const
{
    OffScreenSlide stage(slide, m_images, m_size, m_scale);
    // Earlier steps get the same wait as the page step. The loop stops at the page step, or sooner
    // if the stage can't advance.
    do {
        stage.wait(offset);
    } while (stage.scene().currentStep() < stage.scene().pageStep() && stage.advance());
    return stage.picture();
}

std::vector<CGImage> SlideExporter::timedPictures(const Slide& slide, const std::vector<double>& times) const
{
    // The map sorts the times and merges equal ones, so the stage plays through once. For {2, 0.5,
    // 2} it waits 0.5 and then 1.5 seconds, and the result holds three pictures, the first and
    // last alike.
    std::map<double, CGImage> pictures;
    for (const double time : times)
        pictures[time];
    OffScreenSlide stage(slide, m_images, m_size, m_scale);
    double now = 0;
    for (auto& [time, picture] : pictures) {
        stage.wait(time - now);
        now = time;
        picture = stage.picture();
    }
    std::vector<CGImage> result;
    for (const double time : times)
        result.push_back(pictures[time]);
    return result;
}

void SlideExporter::writePNG(const CGImage& image, const QString& path)
{
    write([&] { Platform::writeFile(path, image.png()); });
}

void SlideExporter::writeJPEG(const CGImage& image, const QString& path, double quality)
{
    write([&] { Platform::writeFile(path, image.jpeg(quality)); });
}

void SlideExporter::writePDF(const std::vector<CGImage>& images, const QString& path, CGSize pageSize)
{
    write([&] {
        Platform::PDFDocument document(path, {});
        for (const CGImage& image : images)
            document.addPage(pageSize, [&](CGContext& context) { context.draw(image, {{}, pageSize}); });
        document.finish();
    });
}

}
