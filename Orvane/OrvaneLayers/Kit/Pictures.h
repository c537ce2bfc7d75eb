#pragma once

#include "Filters/ImageFilter.h"
#include "Layers/CALayer.h"

#include <functional>

namespace Orvane {

/// `count` pictures of `picture` through a filter. `set` gives the inputs at a part of the way from 0 to 1. Each
/// picture is made only when a frame first shows it. Empty when there is no such filter, or no picture.
std::vector<CGImage> filteredFrames(const CGImage& picture, const QString& filter, int count,
    const std::function<void(Platform::ImageFilter& filter, double part)>& set);

/// Plays pictures one after another on a layer, without blending.
CAKeyframeAnimation pictureSequence(const std::vector<CGImage>& frames, const CAMediaTiming& timing);

namespace SlideEffects {

/// The frames of a transition from one picture to another; the first shows `from`, the last `to`.
std::vector<CGImage> transitionFrames(const CGImage& from, const CGImage& to, const QString& filter, int count);
/// Lets a layer's picture come from coarse blocks to sharp, from `beginTime` on.
void addSharpenAnimation(CALayer& layer, const CGImage& picture, double beginTime);

}

namespace SamplePicture {

/// A landscape with a word in its sky, for scenes without a picture of their own.
CGImage landscape(int width, int height, const QString& label, double variation);

}

namespace TextOutlines {

/// The letters of a word as one path: its baseline on y = 0, starting at x = 0.
CGPath glyphPath(const QString& text, const QString& fontName, double fontSize);

}

/// A drag that goes clearly sideways.
namespace Swipe {

enum class Direction { forward, backward };
std::optional<Direction> direction(CGPoint start, CGPoint end, double minimumDistance);

}

}
