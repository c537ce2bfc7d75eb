#pragma once

#include "Graphics/CGPath.h"

namespace Platform {

/// The area that a line covers along `path`, from `start` to `end` of its length. Working that out costs more than
/// painting it, so it is kept while there is room.
CGPath strokedArea(const CGPath& path, const LineStyle& style, double start, double end);
/// The room grows until the strokes of a frame fit, and shrinks again over the frames that need less.
void beginFrameOfStrokes();

}
