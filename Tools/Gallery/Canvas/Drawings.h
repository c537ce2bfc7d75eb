#pragma once

#include "CACanvas/Scene.h"
#include "Graphics/CGImage.h"

#include <QString>

/// Documents to try the canvas with.
namespace Gallery {

struct Drawing {
    CGSize size; ///< of its page
    std::vector<CAControls::Canvas::Item> items{};
    std::map<CAControls::Canvas::ID, QString> names{}; ///< for screen readers
};

/// One of each kind of item.
Drawing sampleDrawing();
/// So many shapes, each filled and stroked, all over a page of 1920 × 1080.
Drawing crowdedDrawing(int count);
/// The picture of the sample's bitmap.
CGImage samplePicture(std::uint64_t key, double scale);

}
