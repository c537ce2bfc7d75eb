#pragma once

#include "Graphics/CGPath.h"

/// A naive morph, which pairs points by their place in a list alone. It tangles, and is meant to.
namespace Orvane::PathSampling {

/// A path as one chain of points, in which nothing marks where a subpath ends. Each curve gives `samplesPerCurve`.
std::vector<CGPoint> flatten(const CGPath& path, int samplesPerCurve);

/// `count` points at even distances along a chain, from its first point to its last.
std::vector<CGPoint> resample(const std::vector<CGPoint>& chain, int count);

/// Closed polygons of `points` corners that turn `from` into `to`, slowly at both ends. A single frame shows `from`.
std::vector<CGPath> morphFrames(const CGPath& from, const CGPath& to, int points, int frames);

}
