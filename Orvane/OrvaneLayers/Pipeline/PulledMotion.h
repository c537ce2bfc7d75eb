#pragma once

#include <vector>

/// A motion that is asked for its state once a frame, by a thread that may be blocked for a while.
namespace Orvane::PulledMotion {

struct Pass {
    double time; ///< seconds from the start
    double progress; ///< eased, from 0 to 1

    bool operator==(const Pass&) const = default;
};

/// `rate` passes a second but none during the pause, and a last one exactly at the end. None at all without a duration
/// or a rate.
std::vector<Pass> passes(double duration, double rate, double pauseStart = 0, double pauseLength = 0);

}
