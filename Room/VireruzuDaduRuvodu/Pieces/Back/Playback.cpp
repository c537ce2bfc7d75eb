/*
 * Computes how far each style of animation has come. `playbackSamples` folds even times with
 * `outAndBack` before easing them, so the way back mirrors the way out.
 */
#include "VireruzuDaduRuvodu/Pieces/Back/Playback.h"

#include <cmath>

namespace VireruzuDaduRuvodu::Pieces {

double playbackEasing(Playback playback, double part)
{
    switch (playback) {
    case Playback::web:
        return std::floor(8 * part) / 8;
    case Playback::coreAnimation:
        return part * part * (3 - 2 * part);
    case Playback::mine:
        break;
    }
    // Peaks at about 1.16 near part 0.23 and has settled on 1 at the end.
    return 1 - std::exp(-7 * part) * std::cos(11 * part);
}

PlaybackSamples playbackSamples(int intervals, Playback playback)
{
    PlaybackSamples samples;
    for (int i = 0; i <= intervals; ++i) {
        const double time = double(i) / intervals;
        samples.keyTimes.push_back(time);
        samples.values.push_back(playbackEasing(playback, outAndBack(time)));
    }
    return samples;
}

double outAndBack(double time)
{
    return 2 * std::min(time, 1 - time);
}

}
