#pragma once

#include "Graphics/CGImage.h"

namespace Platform {

// Pictures made from others when somebody first looks at them, and kept while there is room for them.

/// `picture` at half its size, for drawing it strongly reduced. None for a picture that has no half.
CGImage halved(const CGImage& picture);
/// `picture` with `frameWidth` transparent pixels around it, so that its edges are smooth wherever it is drawn.
CGImage framed(const CGImage& picture);
constexpr int frameWidth = 4;

void forgetOldDerivedPictures();

}
