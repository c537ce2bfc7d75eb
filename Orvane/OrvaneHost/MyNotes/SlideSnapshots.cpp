/*
 * Draws the steps of a slide as small JPEGs and keeps them by slide index, so that a later request
 * is answered from the cache, even one that may not render.
 */
#include "OrvaneHost/MyNotes/SlideSnapshots.h"

namespace Orvane {

namespace {
constexpr CGSize slideSize{1280, 720};
constexpr double settleTime = 7; // seconds into each step
constexpr int largestWidth = 1024;
constexpr double quality = 0.82;
}

SlideSnapshots::SlideSnapshots(std::vector<Slide> slides, std::shared_ptr<const ImageLoading> images)
    : m_slides(std::move(slides))
    , m_exporter(std::move(images), slideSize, 1)
{
}

std::vector<QByteArray> SlideSnapshots::pictures(int slideIndex, bool mayRender)
{
    const auto cached = m_cache.find(slideIndex);
    if (cached != m_cache.end())
        return cached->second;
    if (!mayRender || slideIndex < 0 || slideIndex >= std::ssize(m_slides))
        return {};
    // The entry made here is what later calls find; a reference into a map stays valid while
    // others are added.
    std::vector<QByteArray>& pictures = m_cache[slideIndex];
    for (const CGImage& picture : m_exporter.stepPictures(m_slides[slideIndex], settleTime))
        pictures.push_back(recompress(picture));
    return pictures;
}

QByteArray SlideSnapshots::recompress(const CGImage& picture)
{
    const int width = std::min(picture.width(), largestWidth);
    // Keeps the proportions: 2560 x 1440 becomes 1024 x 576, while 800 x 450 keeps its size.
    const int height = int(std::lround(double(picture.height()) * width / picture.width()));
    return CGImage(picture.pixels().scaled(width, height, Qt::IgnoreAspectRatio, Qt::SmoothTransformation))
        .jpeg(quality);
}

}
