#pragma once

#include <vector>

namespace VireruzuDaduRuvodu::Pieces {

/// The three ways of timing an animation that the screens compare: in coarse steps, eased, and on a spring.
enum class Playback { web, coreAnimation, mine };

/// How far `playback` has come at `part` (0…1) of its time. The spring overshoots.
double playbackEasing(Playback playback, double part);

/// One trip out and back.
struct PlaybackSamples {
    std::vector<double> values;
    std::vector<double> keyTimes;
};
/// At even times, both ends included.
PlaybackSamples playbackSamples(int intervals, Playback playback);

/// Rises evenly from 0 to 1 in the first half of `time` (0…1), and falls again in the second.
double outAndBack(double time);

}
