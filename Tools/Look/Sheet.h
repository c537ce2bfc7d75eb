#pragma once

#include "Graphics/CGImage.h"

#include <vector>

struct Picture {
    QString caption;
    CGImage image;
};

/// Reads seconds in rising order with commas between them, and asks `pictureAfter` for the picture of each. It is given
/// the seconds since the one before.
std::vector<Picture> picturesOfMoments(const QString& moments, const std::function<CGImage(double)>& pictureAfter);

/// Puts pictures of `size` on one sheet, the first at the top left, and that into a PNG file.
void saveSheet(const std::vector<Picture>& pictures, CGSize size, const QString& path);
