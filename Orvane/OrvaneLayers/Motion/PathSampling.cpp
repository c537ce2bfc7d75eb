/*
 * Turns two outlines into a run of polygons that lead from one to the other. A path is flattened
 * into a chain of points, the chain is resampled to a fixed number of evenly spaced points, and
 * the two resulting polygons are mixed frame by frame. Both have the same number of corners, so
 * paths with quite different elements can still be paired.
 */
#include "OrvaneLayers/Motion/PathSampling.h"

#include "Core/Fatal.h"

#include <array>

namespace Orvane::PathSampling {

namespace {

/// The point at `t` of the line or curve that leads from `start` by `points`.
CGPoint pointAt(CGPoint start, std::span<const CGPoint> points, double t)
{
    std::array<CGPoint, 4> p{start};
    std::ranges::copy(points, p.begin() + 1);
    // De Casteljau's construction: neighbours are mixed until one point is left. With 0, 10 and 20
    // at t = 0.5, the first pass gives 5 and 15, the second 10. The array has room for the start
    // and three more points.
    for (std::size_t left = points.size(); left > 0; --left) {
        for (std::size_t i = 0; i < left; ++i)
            p[i] = p[i] * (1 - t) + p[i + 1] * t;
    }
    return p[0];
}

}

std::vector<CGPoint> flatten(const CGPath& path, int samplesPerCurve)
{
    std::vector<CGPoint> chain;
    CGPoint subpathStart;
    for (std::size_t index = 0; index < path.count(); ++index) {
        const auto [verb, points] = path.element(index);
        if (verb == CGPath::Verb::move)
            subpathStart = points.front();
        if (points.size() <= 1) {
            chain.push_back(points.empty() ? subpathStart : points.front());
            continue;
        }
        Platform::require(samplesPerCurve > 0, "A curve needs at least one sample.");
        const CGPoint start = chain.empty() ? CGPoint() : chain.back();
        // Counting starts at 1 because the start is already in the chain; the last sample has t =
        // 1 and lands on the curve's end.
        for (int i = 1; i <= samplesPerCurve; ++i)
            chain.push_back(pointAt(start, points, double(i) / samplesPerCurve));
    }
    return chain;
}

std::vector<CGPoint> resample(const std::vector<CGPoint>& chain, int count)
{
    if (chain.size() < 2 || count < 2)
        return std::vector(std::max(count, 0), chain.empty() ? CGPoint() : chain.front());

    std::vector<double> lengths{0};
    for (std::size_t i = 1; i < chain.size(); ++i)
        lengths.push_back(lengths.back() + chain[i].distance(chain[i - 1]));

    std::vector<CGPoint> points;
    // `end` only moves forward, since the distances grow. For the chain (0,0), (3,0), (3,4) the
    // lengths are 0, 3 and 7; with a count of 8, i = 5 asks for distance 5, which is half of the
    // second stretch: (3,2).
    std::size_t end = 1;
    for (int i = 0; i < count; ++i) {
        const double distance = i * lengths.back() / (count - 1);
        while (end + 1 < chain.size() && distance > lengths[end])
            ++end;
        const double stretch = lengths[end] - lengths[end - 1];
        // Points that coincide give a stretch of zero, which must not be divided by.
        const double part = stretch > 0 ? (distance - lengths[end - 1]) / stretch : 0;
        points.push_back(chain[end - 1] + (chain[end] - chain[end - 1]) * part);
    }
    return points;
}

std::vector<CGPath> morphFrames(const CGPath& from, const CGPath& to, int points, int frames)
{
    Platform::require(points >= 0 && frames >= 0, "A morph cannot have fewer than no points or frames.");
    const auto polygon = [points](const CGPath& path) {
        constexpr int samplesPerCurve = 14;
        return CGPath::lines(resample(flatten(path, samplesPerCurve), points), true);
    };
    const CGPath first = polygon(from);
    const CGPath last = polygon(to);
    std::vector<CGPath> blends;
    for (int i = 0; i < frames; ++i) {
        const double part = double(i) / std::max(frames - 1, 1);
        blends.push_back(CGPath::mixed(first, last, part * part * (3 - 2 * part)));
    }
    return blends;
}

}
