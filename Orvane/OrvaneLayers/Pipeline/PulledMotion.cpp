/*
 * Samples an eased curve at frame / rate, so a pause drops passes without delaying later ones, and
 * progress leaps to where time has it.
 */
#include "OrvaneLayers/Pipeline/PulledMotion.h"

namespace Orvane::PulledMotion {

std::vector<Pass> passes(double duration, double rate, double pauseStart, double pauseLength)
{
    // Negated so that NaN is turned away too.
    if (!(duration > 0 && rate > 0))
        return {};
    std::vector<Pass> made;
    for (long frame = 0; frame / rate < duration; ++frame) {
        const double time = frame / rate;
        const double part = time / duration;
        if (time < pauseStart || time >= pauseStart + pauseLength)
            made.push_back({time, part * part * (3 - 2 * part)});
    }
    made.push_back({duration, 1});
    return made;
}

}
