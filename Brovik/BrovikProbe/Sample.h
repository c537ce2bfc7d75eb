#pragma once

#include <QString>
#include <optional>

namespace BrovikKit::FrameProbe {

/// How many frames a second an animation asked for.
struct Rates {
    float minimum = 0;
    float maximum = 0;
    std::optional<float> preferred{};

    bool operator==(const Rates&) const = default;
};

/// One frame. Times are seconds of the media clock.
struct Sample {
    QString label; ///< what is being measured
    int run = 0; ///< counted for each label; frames of different runs are never compared
    double timestamp = 0; ///< when the frame began
    double targetTimestamp = 0; ///< when it is to be seen
    double duration = 0;
    double arrival = 0; ///< when it was recorded
    Rates frameRates{};

    bool operator==(const Sample&) const = default;
};

}
