#pragma once

#include "OrvaneExport/SlideExporter.h"

#include <map>

namespace Orvane {

/// Small pictures of a deck's slides for the presenter's own notes. Each slide is drawn once, when they are first
/// needed.
class SlideSnapshots {
public:
    SlideSnapshots(std::vector<Slide> slides, std::shared_ptr<const ImageLoading> images);

    /// A picture of each step as JPEG. None for a slide that is not there, nor, unless `mayRender`, for one that was
    /// not drawn yet; drawing takes a while.
    std::vector<QByteArray> pictures(int slideIndex, bool mayRender);

    /// At most 1024 pixels wide.
    static QByteArray recompress(const CGImage& picture);

private:
    std::vector<Slide> m_slides;
    SlideExporter m_exporter;
    std::map<int, std::vector<QByteArray>> m_cache;
};

}
