#pragma once

#include "BrovikProbe/Sample.h"

#include <vector>

namespace BrovikKit::FrameProbe {

/// How regularly the frames of one label came. Times are milliseconds; what cannot be told from the frames is none.
struct Summary {
    QString label;
    int frames = 0;
    int runs = 0;
    int intervals = 0;
    std::optional<double> medianInterval{}, percentile95Interval{}, maximumInterval{};
    std::optional<double> medianLead{}; ///< from the beginning of a frame until it is to be seen
    std::optional<double> shareFast{}, shareSlow{}; ///< of the intervals, from 0 to 1
    std::vector<Rates> frameRates{}; ///< each once, in the order in which they came

    bool operator==(const Summary&) const = default;
};

namespace Statistics {

inline constexpr double fastThreshold = 9; ///< milliseconds: shorter ones belong to a display of 120 frames a second
inline constexpr double slowThreshold = 12;

/// From one frame to the next of the same run. The samples are those of one label.
std::vector<double> intervals(const std::vector<Sample>& samples);
std::optional<double> median(std::vector<double> values);
/// By nearest rank: one of the values, not a number between two.
std::optional<double> percentile95(std::vector<double> values);
/// How many lie strictly below or above, from 0 to 1.
std::optional<double> shareBelow(const std::vector<double>& values, double threshold);
std::optional<double> shareAbove(const std::vector<double>& values, double threshold);

Summary summary(const QString& label, const std::vector<Sample>& samples);

}

}
